/*
 * Lists the files of one part of a delivery, each as a link that opens in a new tab or as plain
 * text. Text is used when `later` says why a file can't be opened yet, or when its address yields
 * no usable link.
 */
import type { UploadedFile } from '../../../core/api/services';
import { safeLinkHref } from '../../../core/links';
import { toNativeApiUrl } from '../../../core/native/clientPlatform';
import { drawEach } from '../../../core/ui/controls/Boundary';

interface HireFilesProps {
  title: string;
  files: UploadedFile[];
  /** They can't be opened yet, and this says why. */
  later?: string;
}

/** A part of a delivery. */
export function HireFiles({ title, files, later }: HireFilesProps) {
  // Without files not even the title is drawn.
  if (files.length === 0) return null;
  return (
    <div className="text-sm">
      <h3 className="text-sm">{title}</h3>
      <ul className="mt-1.5 flex flex-col gap-1.5">
        {drawEach(files, ({ url, name }) => {
          // The address is first adapted to the platform the client runs on, and the result of
          // that is what gets checked. With `later` it is not worked out at all, so it never
          // reaches the page as a link.
          const address = later ? undefined : safeLinkHref(toNativeApiUrl(url));
          // A file without a name is shown by its address.
          const text = `📎 ${name || url}`;
          return (
            <li className="wrap-anywhere text-kv-body">
              {address ? (
                <a
                  href={address}
                  target="_blank"
                  rel="noopener noreferrer"
                  className="font-medium text-kv-ink underline underline-offset-2"
                >
                  {text}
                </a>
              ) : (
                text
              )}{' '}
              {later && <span className="text-[13px] text-kv-muted">{later}</span>}
            </li>
          );
        })}
      </ul>
    </div>
  );
}
