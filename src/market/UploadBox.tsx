/*
 * Draws a box with a button for choosing files and, below it, the files taken so far. The files
 * and the busy state belong to the caller's `uploads`; the box hands chosen files to `add` and
 * unwanted ones to `remove`, and keeps no list of its own. The visible button clicks a hidden file
 * input through a ref, since the browser's chooser can only be opened by such an input here.
 */
import { Upload, X } from 'lucide-react';
import { type ReactNode, useRef } from 'react';
import type { UploadedFile } from '../core/api/services';
import { Button, IconButton } from '../core/ui/controls/Button';
import type { Uploads } from './useUploads';

interface UploadBoxProps {
  title: string;
  /** What belongs here, and what is taken. */
  children: ReactNode;
  /** The file chooser's filter. */
  accept: string;
  /**
   * Whoever owns this can read the same files when the form is sent, as the box holds no copy that
   * could differ.
   */
  uploads: Uploads;
  /**
   * Locks choosing and removing alike. A running upload alone shows on the choosing button and
   * leaves the remove buttons usable.
   */
  disabled: boolean;
  /** Stands above the files. */
  heading?: ReactNode;
  /** How a file reads: its name, and its size. */
  describe: (file: UploadedFile) => [name: ReactNode, size: ReactNode];
}

/** Takes files, uploads them at once, and lists them until they are sent with what they belong to. */
export function UploadBox({ title, children, accept, uploads, disabled, heading, describe }: UploadBoxProps) {
  const { files, busy, add, remove } = uploads;
  const chooser = useRef<HTMLInputElement>(null);

  return (
    <section
      aria-label={title}
      className="flex min-w-0 flex-1 basis-72 flex-col items-start gap-3 rounded-2xl border border-dashed border-kv-line p-4"
    >
      <div>
        <h3 className="text-sm">{title}</h3>
        {children}
      </div>
      <Button
        variant="outline"
        size="sm"
        loading={busy}
        disabled={disabled}
        onClick={() => chooser.current?.click()}
      >
        {!busy && <Upload aria-hidden="true" className="size-4" />}
        Choose File
      </Button>
      <input
        ref={chooser}
        type="file"
        multiple
        hidden
        accept={accept}
        aria-label={title}
        onChange={({ target }) => {
          // The spread copies the selection into an array before the reset below empties the
          // input. With the order turned round, there would be nothing left to add. A null `files`
          // becomes an empty array.
          void add([...(target.files ?? [])]);
          // The same file may be chosen again.
          target.value = '';
        }}
      />
      {files.length > 0 && (
        <div className="w-full text-sm">
          {heading && <p className="mb-1 text-kv-muted">{heading}</p>}
          <ul>
            {files.map((file) => {
              // The caller words the row, while the remove button names the file by its own
              // `name`. Rows are keyed by address, so two files of the same name can stand side by
              // side.
              const [name, size] = describe(file);
              return (
                <li key={file.url} className="flex items-center gap-2">
                  <span className="min-w-0 wrap-anywhere">{name}</span>
                  <span className="shrink-0 text-[13px] text-kv-muted">{size}</span>
                  <IconButton
                    label={`× ${file.name}`}
                    size={32}
                    disabled={disabled}
                    onClick={() => remove(file)}
                    className="ml-auto"
                  >
                    <X aria-hidden="true" className="size-4" />
                  </IconButton>
                </li>
              );
            })}
          </ul>
        </div>
      )}
    </section>
  );
}
