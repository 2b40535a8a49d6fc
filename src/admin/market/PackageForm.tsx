/*
 * Creates or edits a package on one page with four tabs. One form state holds all the fields, and
 * the tab only selects which of them are drawn, so switching tabs loses no input. Saving goes from
 * the submit handler through useAdminAction to the form's own save, which ends in send. The ZIP
 * archive takes a separate path: its contents are queried when its tab is open, and an upload is
 * sent at once, without waiting for the form to be saved.
 */
import { useQuery } from '@tanstack/react-query';
import { useNavigate } from 'react-router';
import { explain } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { recordsIn } from '../../core/records';
import { Button, buttonClasses } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { FieldTable } from '../../core/ui/controls/FieldTable';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { notify } from '../../core/ui/dialogs/notify';
import { Toaster } from '../../core/ui/dialogs/toasts';
import { AdminPage } from '../kit/AdminPage';
import { adminClient } from '../kit/adminClient';
import { ConsoleUnsavedNote } from '../kit/ConsoleUnsavedNote';
import { FailedLoad } from '../kit/FailedLoad';
import { useAdminAction } from '../kit/useAdminAction';
import { tellFailedLoad, useFailedLoad } from '../kit/useFailedLoad';
import { useLoadedForm } from '../kit/useLoadedForm';
import { WaitingPage } from '../kit/WaitingPage';
import { PackageArchive, usePackageUpload, type ZipEntry } from './PackageArchive';
import { basicFields, bodyOf, descriptionFields, draftOf, newPackage, serviceFields } from './packageDraft';
import { createPackage, loadPackage, packageFilesKey, packagesPage } from './packages';

/**
 * Each pair is a key and its label. "as const" keeps the keys literal, so Tab below is a union of
 * exactly these four, and a new tab other than the archive also needs an entry in fields.
 */
const tabs = [
  ['basic', '基本信息'],
  ['description', '描述信息'],
  ['service', '服务内容'],
  ['archive', 'ZIP 文件'],
] as const;

type Tab = (typeof tabs)[number][0];

export interface PackageFormProps {
  /** A package that doesn't exist yet has none. */
  id: string | undefined;
  tab: Tab;
  onTab: (tab: Tab) => void;
}

/**
 * All fields of a package are one form, whichever tab shows. What is stored is never replaced by the values of a new
 * package: without it there is no form.
 */
export function PackageForm({ id, tab, onTab }: PackageFormProps) {
  const navigate = useNavigate();
  const isNew = id === undefined;
  const form = useLoadedForm({
    place: `package ${id ?? 'to create'}`,
    // A new package starts from the defaults without a request. An existing one is loaded and
    // turned into a draft, the form's editing shape; bodyOf converts it back for sending.
    load: async () => (isNew ? newPackage : draftOf(await loadPackage(id))),
    defaults: newPackage,
    // Both branches return an id if they have one: creation passes on the result of createPackage,
    // which done uses below to find the new page.
    async send(draft) {
      if (isNew) return createPackage(bodyOf(draft));
      await adminClient.put(path`/agent-skills-store/${id}`, bodyOf(draft));
      return id;
    },
  });
  useFailedLoad(form.error, (cause) => tellFailedLoad(cause, '加载详情失败'));
  const draft = form.values;

  const save = useAdminAction(form.save, {
    report: notify,
    success: isNew ? '创建成功' : '保存成功',
    failure: explain('保存失败'),
    done(created) {
      // Replacing the history entry keeps the Back button from returning to the creation form. If
      // creation gave no id, the list opens instead. An existing package stays where it is.
      if (isNew) navigate(created ? packagesPage + path`/${created}` : packagesPage, { replace: true });
    },
  });

  // Runs only for an existing package with the archive tab open, so other tabs cost no request.
  // The empty id in the path merely satisfies the types, as the query is disabled without one.
  const files = useQuery({
    queryKey: packageFilesKey(id),
    enabled: !isNew && tab === 'archive',
    async queryFn() {
      const { data } = await adminClient.get<{ files?: ZipEntry[] } | null>(
        path`/agent-skills-store/${id ?? ''}/zip-contents`,
      );
      // The answer may be null or lack files; recordsIn gets whatever is there.
      return recordsIn<ZipEntry>(data?.files);
    },
  });
  useFailedLoad(files.error, (cause) => tellFailedLoad(cause, '加载 ZIP 预览失败'));
  // Held here and not in the archive tab, which unmounts on a tab switch. A file name sent back by
  // the server goes into the draft through form.change.
  const upload = usePackageUpload(id, draft.zipName, (zipName) => form.change({ zipName }));

  // The archive has no entry here because it draws its own component; the check for it below must
  // come before fields[tab].
  const fields = {
    basic: basicFields(isNew),
    description: descriptionFields,
    service: serviceFields,
  };

  if (form.opening) return <WaitingPage />;
  return (
    <AdminPage
      title={isNew ? '🤖 创建 Agent Skills' : '🤖 编辑 Agent Skills'}
      actions={
        <ScreenLink to={packagesPage} className={buttonClasses('outline', 'sm')}>
          返回列表
        </ScreenLink>
      }
    >
      <ConsoleUnsavedNote of={form} />
      {form.ready ? (
        <form
          className="flex flex-col gap-5 rounded-2xl border border-kv-line bg-white p-4 sm:p-5"
          onSubmit={(event) => {
            // Without this the browser would submit the form itself and reload the page.
            event.preventDefault();
            // The name is checked here because it may lie on a tab that isn't showing. Only an
            // empty one is refused.
            if (draft.name) void save.run();
            else Toaster.error('名称不能为空');
          }}
        >
          <ChoiceButtons look="tabs" options={tabs} value={tab} onChange={onTab} />
          {tab === 'archive' ? (
            <PackageArchive id={id} zipName={draft.zipName} files={files} upload={upload} />
          ) : (
            <FieldTable
              fields={fields[tab]}
              values={draft}
              onChange={form.change}
              // The new package's own page takes over, without what would be typed meanwhile.
              disabled={isNew && save.busy}
            />
          )}
          <div className="flex flex-wrap justify-end gap-3 border-t border-kv-line pt-4">
            <ScreenLink to={packagesPage} className={buttonClasses('outline')} onClick={form.forget}>
              取消
            </ScreenLink>
            <Button type="submit" disabled={save.busy}>
              {save.busy ? '保存中...' : isNew ? '创建' : '保存'}
            </Button>
          </div>
        </form>
      ) : (
        <FailedLoad of={form} missing="Agent Skills 不存在" />
      )}
    </AdminPage>
  );
}
