import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { explain } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { recordsIn } from '../../core/records';
import { Button, buttonClasses } from '../../core/ui/Button';
import { ChoiceButtons } from '../../core/ui/ChoiceButtons';
import { FieldTable } from '../../core/ui/FieldTable';
import { ScreenLink } from '../../core/ui/ScreenLink';
import { Toaster, toasted } from '../../core/ui/toasts';
import { adminClient } from '../kit/adminClient';
import type { Saves } from '../kit/createSaves';
import { useAdminAction } from '../kit/useAdminAction';
import { tellFailedLoad, useFailedLoad } from '../kit/useFailedLoad';
import { PackageArchive, usePackageUpload, type ZipEntry } from './PackageArchive';
import { basicFields, bodyOf, descriptionFields, type PackageDraft, serviceFields } from './packageDraft';
import { createPackage, packageKey, packagesPage } from './packages';

const tabs = [
  ['basic', '基本信息'],
  ['description', '描述信息'],
  ['service', '服务内容'],
  ['archive', 'ZIP 文件'],
] as const;

type Tab = (typeof tabs)[number][0];

export interface PackageFormProps {
  /** A package that doesn't exist yet has none. */
  id?: string;
  initial: PackageDraft;
  tab: Tab;
  onTab: (tab: Tab) => void;
  saves: Saves;
}

/** All fields of a package are one form, whichever tab shows. */
export function PackageForm({ id, initial, tab, onTab, saves }: PackageFormProps) {
  const navigate = useNavigate();
  const [typed, setTyped] = useState(initial);
  const change = (changes: Partial<PackageDraft>) => setTyped((now) => ({ ...now, ...changes }));
  // Once the package exists, its file has the name that the server gives it.
  const draft = id === undefined ? typed : { ...typed, zipName: initial.zipName };

  const save = useAdminAction(
    async () => {
      const body = bodyOf(draft);
      if (id === undefined) return saves.follow(createPackage(body));
      await saves.follow(adminClient.put(path`/agent-skills-store/${id}`, body));
      return id;
    },
    {
      ...toasted,
      success: id === undefined ? '创建成功' : '保存成功',
      failure: explain('保存失败'),
      done(created) {
        if (id === undefined)
          navigate(created ? packagesPage + path`/${created}` : packagesPage, { replace: true });
      },
    },
  );

  const files = useQuery({
    queryKey: packageKey(id ?? '', 'files'),
    enabled: id !== undefined && tab === 'archive',
    async queryFn() {
      const { data } = await adminClient.get<{ files?: ZipEntry[] } | null>(
        path`/agent-skills-store/${id ?? ''}/zip-contents`,
      );
      return recordsIn<ZipEntry>(data?.files);
    },
  });
  useFailedLoad(files.error, (cause) => tellFailedLoad(cause, '加载 ZIP 预览失败'));
  const upload = usePackageUpload(id, draft.zipName);

  const fields = {
    basic: basicFields(id === undefined),
    description: descriptionFields,
    service: serviceFields,
  };

  return (
    <form
      className="flex flex-col gap-5 rounded-2xl border border-kv-line bg-white p-4 sm:p-5"
      onSubmit={(event) => {
        event.preventDefault();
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
          onChange={change}
          // The new package's own page takes over, without what would be typed meanwhile.
          disabled={id === undefined && save.busy}
        />
      )}
      <div className="flex flex-wrap justify-end gap-3 border-t border-kv-line pt-4">
        <ScreenLink to={packagesPage} className={buttonClasses('outline')}>
          取消
        </ScreenLink>
        <Button type="submit" disabled={save.busy}>
          {save.busy ? '保存中...' : id === undefined ? '创建' : '保存'}
        </Button>
      </div>
    </form>
  );
}
