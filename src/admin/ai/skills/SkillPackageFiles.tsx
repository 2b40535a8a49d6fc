/*
 * Loads the files of a package by its digest and shows each in a fold, with its size, digest and
 * executable mark in the title. Until the files are there, a status line or the error takes their
 * place.
 */
import { Fold } from '../../../core/ui/controls/Fold';
import { ScrollArea } from '../../../core/ui/controls/ScrollArea';
import { catalogErrorText, type SkillPackageFile, usePackageFiles } from './catalog';

/** Every file of a package, to be read before it is listed. */
export function SkillPackageFiles({ sha256 }: { sha256: string }) {
  const { data: files, error } = usePackageFiles(sha256);
  // Checked first, since without data a failed load would otherwise look like one still running.
  if (error) {
    return (
      <p role="alert" className="text-sm text-kv-err">
        {catalogErrorText(error)}
      </p>
    );
  }
  if (!files) {
    return (
      <p role="status" className="text-sm text-kv-muted">
        读取文件…
      </p>
    );
  }
  return (
    <div className="flex flex-col gap-3">
      <p className="text-sm">
        共 {files.length} 个文件。上架前请逐个读完（可执行文件、脚本、网络访问、读写哪些目录）。
      </p>
      {files.map((file) => (
        <Fold key={file.path} title={<Summary file={file} />} className="wrap-anywhere">
          <Content file={file} />
        </Fold>
      ))}
    </div>
  );
}

/**
 * The empty default keeps slice from failing on a file without a digest.
 */
const Summary = ({ file: { path, size, executable, sha256 = '' } }: { file: SkillPackageFile }) => (
  <span className="font-mono">
    {path}{' '}
    <span className="font-normal text-kv-muted">
      · {size} 字节{executable && ' · 可执行'} · sha256 {sha256.slice(0, 12)}…
    </span>
  </span>
);

function Content({ file: { path, text } }: { file: SkillPackageFile }) {
  // Compared with undefined on purpose: an empty file has an empty text and is shown as such, not
  // reported as binary or too large.
  if (text === undefined) {
    return (
      <p className="text-sm text-kv-warn">
        二进制或过大的文件，无法在这里显示。含这类文件的技能请在隔离环境里检查后再决定。
      </p>
    );
  }
  return (
    <ScrollArea
      label={path}
      className="max-h-[480px] overflow-y-auto rounded-xl bg-kv-soft p-3 text-[13px] leading-relaxed"
    >
      <pre className="whitespace-pre-wrap wrap-anywhere">{text}</pre>
    </ScrollArea>
  );
}
