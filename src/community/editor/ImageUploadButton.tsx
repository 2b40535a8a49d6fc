/*
 * Checks a picture that was picked or dropped, uploads it and hands the result to the caller. The
 * hook holds the running upload and the button only gets the hook's result, so a component that
 * stays mounted should call the hook. Both ways in end at the same function, which looks at the
 * type, then the size, and only then starts a request.
 */
import { ImagePlus } from 'lucide-react';
import { type DragEvent, useState } from 'react';
import { reason } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { FilePicker } from '../../core/ui/controls/FilePicker';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { KovaloSpinner } from '../../core/ui/loading/Spinner';
import { uploadImage } from './posts';

interface ImageUploadOptions {
  /** Gets the address under which the picture can be seen. */
  onUpload: (url: string, file: File) => void;
  /** In megabytes. */
  maxSize?: number;
  /**
   * MIME types, compared exactly with the file's own; the picker gets the same list as its filter.
   */
  types?: string[];
}

/** Uploads one picture at a time. It goes on while its button is hidden. */
export function useImageUpload({
  onUpload,
  maxSize = 5,
  types = ['image/jpeg', 'image/png', 'image/gif', 'image/webp'],
}: ImageUploadOptions) {
  const { busy, run } = useAction((file: File) => uploadImage(file).catch(logFailure('Upload failed:')), {
    failure: (error) => reason(error, 'Upload failed'),
    report: notify,
    done: onUpload,
  });

  function take(file: File) {
    // Needed besides the picker's filter, which a dropped file does not pass. The limit itself is
    // allowed: with 5 MB, 5,242,880 bytes go through and one byte more is refused.
    if (!types.includes(file.type)) notify('Unsupported file type, please upload an image', 'error');
    else if (file.size > maxSize * 1024 * 1024) notify(`File size exceeds limit (max ${maxSize}MB)`, 'error');
    else void run(file);
  }

  return { busy, take, maxSize, types };
}

interface ImageUploadButtonProps {
  upload: ReturnType<typeof useImageUpload>;
  disabled: boolean;
}

/** Takes a picture that is chosen, or dropped here. */
export function ImageUploadButton({ upload, disabled }: ImageUploadButtonProps) {
  const { busy, take, maxSize, types } = upload;
  const [isOver, setOver] = useState(false);

  function onDrop(event: DragEvent) {
    // The browser would open the file in place of the page.
    event.preventDefault();
    // A drop is not followed by a dragleave event, so the highlight has to end here too.
    setOver(false);
    const file = event.dataTransfer.files[0];
    // Dragged text brings no file, and of several files the first is taken. The disabled picker
    // does not stop a drop on the element around it, hence the check of both flags.
    if (file && !busy && !disabled) take(file);
  }

  function onDragOver(event: DragEvent) {
    // Without this the browser does not accept a drop here, and onDrop would not be called.
    event.preventDefault();
    setOver(true);
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button in it does the same
    <div onDragOver={onDragOver} onDragLeave={() => setOver(false)} onDrop={onDrop}>
      <FilePicker
        id="image-upload-input"
        accept={types.join(',')}
        disabled={busy || disabled}
        onPick={take}
        className={mergeClasses(
          'flex min-h-32 flex-col items-center justify-center gap-1.5 rounded-2xl border border-kv-line border-dashed bg-white px-4 py-5 text-center text-sm text-kv-body hover:border-kv-faint',
          isOver && 'border-kv-ink bg-kv-soft',
        )}
      >
        {busy ? (
          <>
            <KovaloSpinner size={48} />
            <span role="status">Uploading...</span>
          </>
        ) : (
          <>
            <ImagePlus aria-hidden="true" className="size-6 text-kv-muted" />
            <span className="font-medium text-kv-ink">Click or drag images here to upload</span>
            <span className="text-[13px] text-kv-muted">
              Supports JPG, PNG, GIF, WebP format, max {maxSize}MB
            </span>
          </>
        )}
      </FilePicker>
    </div>
  );
}
