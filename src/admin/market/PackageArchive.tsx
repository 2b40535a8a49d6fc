import { explain } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { buttonClasses } from '../../core/ui/controls/Button';
import { FilePicker } from '../../core/ui/controls/FilePicker';
import { notify } from '../../core/ui/dialogs/notify';
import { Toaster } from '../../core/ui/dialogs/toasts';
import { adminClient } from '../kit/adminClient';
import { useAdminAction } from '../kit/useAdminAction';
import { WaitingLine } from '../kit/WaitingLine';
import { DownloadButton } from './DownloadButton';
import { packageFilesKey } from './packages';

export interface ZipEntry {
  path?: string;
  type?: string;
  /** In bytes. */
  size?: number;
}

interface PackageArchiveProps {
  /** A file can be uploaded once the package exists. */
  id: string | undefined;
  zipName: string;
  files: { data: ZipEntry[] | undefined; isFetching: boolean };
  upload: ReturnType<typeof usePackageUpload>;
}

/** Belongs to the form: an upload goes on while another tab shows, and a later visit hears of it, too. */
export const usePackageUpload = (id = '', zipName: string, onNamed: (zipName: string) => void) =>
  useAdminAction(
    async (file: File) => {
      const form = new FormData();
      form.append('zip', file);
      if (zipName) form.append('zipName', zipName);
      const { data } = await adminClient.act<{ zipName?: string } | null>(
        path`/agent-skills-store/${id}/upload-zip`,
        form,
      );
      // The server has its own word on what the file is called. The record may not know it before the next save.
      if (data?.zipName) onNamed(data.zipName);
    },
    {
      report: notify,
      success: 'ZIP 上传成功',
      failure: explain('上传失败'),
      reloads: [packageFilesKey(id)],
    },
  );

/** The ZIP file of a package: what lies in it, another one in its place, and a copy. */
export function PackageArchive({ id, zipName, files, upload }: PackageArchiveProps) {
  function pick(file: File) {
    if (file.name.endsWith('.zip')) void upload.run(file);
    else Toaster.error('请上传 ZIP 文件');
  }

  return (
    <div className="flex flex-col gap-5 text-sm">
      <div className="flex flex-wrap items-center justify-between gap-3">
        <p className="min-w-0 wrap-anywhere">
          <span className="mr-3 text-kv-muted">ZIP 文件名</span>
          {zipName || '未设置'}
        </p>
        <DownloadButton id={id} zipName={zipName} />
      </div>
      <div className="flex flex-col items-start gap-2">
        <FilePicker
          accept=".zip"
          disabled={id === undefined || upload.busy}
          onPick={pick}
          className={buttonClasses('secondary', 'sm')}
        >
          上传 ZIP 文件
        </FilePicker>
        <p className="text-[13px] text-kv-muted">
          支持 .zip 文件，包含 SKILL.md 等技能文件。上传后会覆盖现有内容。
        </p>
      </div>
      <section className="flex flex-col gap-3">
        <h2 className="text-sm">ZIP 包内容</h2>
        <Contents {...files} />
      </section>
    </div>
  );
}

function Contents({ data, isFetching }: Pick<PackageArchiveProps['files'], 'data' | 'isFetching'>) {
  if (isFetching) return <WaitingLine />;
  if (!data?.length) return <p className="text-kv-muted">暂无 ZIP 文件数据</p>;
  return (
    <ul className="max-h-96 divide-y divide-kv-hair overflow-y-auto rounded-2xl border border-kv-line text-[13px] empty:hidden">
      {data.map(({ path, type, size = 0 }, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: an archive may hold the same path twice
        <li key={place} className="flex justify-between gap-4 px-4 py-2">
          <span className="min-w-0 wrap-anywhere">{`${type === 'directory' ? '📁' : '📄'} ${path ?? ''}`}</span>
          {size > 0 && (
            <span className="shrink-0 text-kv-muted tabular-nums">{(size / 1024).toFixed(1)} KB</span>
          )}
        </li>
      ))}
    </ul>
  );
}
