import { Upload, X } from 'lucide-react';
import { useRef } from 'react';
import { wasRefused } from '../../core/api/errors';
import { Button, IconButton } from '../../core/ui/Button';
import { holdFocus } from '../../core/ui/useHeldFocus';
import { type Uploads, useUploads } from '../useUploads';

/** Two MiB. */
const LARGEST = 2_097_152;

const wanted = '.zip,.rar,.7z,.jpg,.jpeg,.png,.gif,.doc,.docx,.xls,.xlsx,.pdf';

/** The files of a package, of any type and not too large. */
export const useDeliverableFiles = () =>
  useUploads({
    refusal: ({ size }) => (size > LARGEST ? 'too large' : undefined),
    refusedTogether: (names) =>
      [
        'File exceeds 2MB limit, cannot upload: ',
        ...names,
        '',
        'Large files, recommend sending via email',
      ].join('\n'),
    failure: (name, error) =>
      wasRefused(error) ? `File upload failed: ${error.message}` : `File "${name}" upload failed`,
  });

interface DeliverableUploadBoxProps {
  title: string;
  description: string;
  uploads: Uploads;
  disabled: boolean;
}

export function DeliverableUploadBox({ title, description, uploads, disabled }: DeliverableUploadBoxProps) {
  const { files, busy, add, remove } = uploads;
  const chooser = useRef<HTMLInputElement>(null);

  function drop(file: (typeof files)[number]) {
    const giveBack = holdFocus();
    remove(file);
    setTimeout(giveBack);
  }

  return (
    <section
      aria-label={title}
      className="flex min-w-0 flex-1 basis-72 flex-col items-start gap-3 rounded-2xl border border-dashed border-kv-line p-4"
    >
      <div>
        <h3 className="text-sm">{title}</h3>
        <p className="mt-1 text-[13px] text-kv-body">{description}</p>
        <p className="mt-1 text-[13px] text-kv-muted">
          Single file size not exceeding 2MB (large files please send via email)
        </p>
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
        accept={wanted}
        aria-label={title}
        onChange={({ target }) => {
          void add([...(target.files ?? [])]);
          // The same file may be chosen again.
          target.value = '';
        }}
      />
      {files.length > 0 && (
        <div className="w-full text-sm">
          <p className="text-kv-muted">Selected files ({files.length}):</p>
          <ul className="mt-1">
            {files.map((file) => (
              <li key={file.url} className="flex items-center gap-2">
                <span className="min-w-0 wrap-anywhere">{file.name}</span>
                <span className="text-[13px] text-kv-muted">{file.size}</span>
                <IconButton
                  label={`× ${file.name}`}
                  size={32}
                  disabled={disabled}
                  onClick={() => drop(file)}
                  className="ml-auto"
                >
                  <X aria-hidden="true" className="size-4" />
                </IconButton>
              </li>
            ))}
          </ul>
        </div>
      )}
    </section>
  );
}
