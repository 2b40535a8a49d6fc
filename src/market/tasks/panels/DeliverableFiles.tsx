import type { UploadedFile } from '../../../core/api/services';
import { safeLinkHref } from '../../../core/links';
import { toNativeApiUrl } from '../../../core/native/clientPlatform';
import { recordsIn } from '../../../core/records';

interface DeliverableFilesProps {
  title: (count: number) => string;
  files: UploadedFile[] | undefined;
  /** What stands beside a file: its link, word that this comes later, or nothing. */
  access?: 'open' | 'later';
  /** The history names a size as it is, the present state in parentheses. */
  isHistory?: boolean;
}

/** A package of a delivery. */
export function DeliverableFiles({ title, files, access, isHistory }: DeliverableFilesProps) {
  const list = recordsIn<UploadedFile>(files);
  if (list.length === 0) return null;
  return (
    <div className="w-full text-sm">
      <h3 className="text-sm">{title(list.length)}</h3>
      <ul className="mt-2 flex flex-col gap-1.5">
        {list.map((file, index) => {
          const address = access === 'open' ? safeLinkHref(toNativeApiUrl(file.url)) : undefined;
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: a package may hold a file twice, and stays as it is
            <li key={index} className="flex flex-wrap items-baseline gap-x-2 text-kv-body">
              <span className="min-w-0 wrap-anywhere">{file.name}</span>
              <span className="text-[13px] text-kv-muted">{isHistory ? file.size : `(${file.size})`}</span>
              {address && (
                <a
                  href={address}
                  target="_blank"
                  rel="noopener noreferrer"
                  aria-label={`Download ${file.name}`}
                  className="font-medium text-kv-ink underline underline-offset-2"
                >
                  Download
                </a>
              )}
              {access === 'later' && <span className="text-[13px] text-kv-muted">Accept visible after </span>}
            </li>
          );
        })}
      </ul>
    </div>
  );
}
