import { useQuery } from '@tanstack/react-query';
import { useEffect, useId, useState } from 'react';
import { useNavigate } from 'react-router';
import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { recordsIn } from '../../core/records';
import { Button, buttonClasses } from '../../core/ui/Button';
import { ChoiceButtons } from '../../core/ui/ChoiceButtons';
import { FieldTable } from '../../core/ui/FieldTable';
import { ScreenLink } from '../../core/ui/ScreenLink';
import { notify } from '../../core/ui/toasts';
import { adminClient } from '../kit/adminClient';
import type { Saves } from '../kit/createSaves';
import { useAdminAction } from '../kit/useAdminAction';
import { PackageArchive, usePackageUpload, type ZipEntry } from './PackageArchive';
import { basicFields, bodyOf, descriptionFields, type PackageDraft, serviceFields } from './packageDraft';
import { packagesPage } from './packages';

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
  const [draft, setDraft] = useState(initial);
  const change = (changes: Partial<PackageDraft>) => setDraft((now) => ({ ...now, ...changes }));

  const save = useAdminAction(
    () => {
      const body = bodyOf(draft);
      return saves.follow(
        id === undefined
          ? adminClient.post<{ id?: string | number } | null>('/agent-skills-store', body)
          : adminClient.put<null>(path`/agent-skills-store/${id}`, body),
      );
    },
    {
      report: notify,
      success: id === undefined ? '创建成功' : '保存成功',
      failure: (error) => reason(error, '保存失败'),
      done({ data }) {
        if (id === undefined)
          navigate(data?.id ? packagesPage + path`/${data.id}` : packagesPage, { replace: true });
      },
    },
  );

  const files = useQuery({
    queryKey: ['console package files', useId()],
    enabled: id !== undefined && tab === 'archive',
    async queryFn() {
      const { data } = await adminClient.get<{ files?: ZipEntry[] } | null>(
        path`/agent-skills-store/${id ?? ''}/zip-contents`,
      );
      return recordsIn<ZipEntry>(data?.files);
    },
  });
  useEffect(() => {
    if (files.error) notify('加载 ZIP 预览失败');
  }, [files.error]);
  const upload = usePackageUpload({
    id,
    zipName: draft.zipName,
    onNamed: (zipName) => change({ zipName }),
    done: () => void files.refetch(),
  });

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
        else notify('名称不能为空');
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
