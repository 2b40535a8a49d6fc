/*
 * Shows a single picture over the whole window with buttons to save and to close it. It holds no
 * open or closed state of its own: the backdrop, Escape and the Close button all call onClose, and
 * the owner then stops rendering it. A picture without a name is announced and saved as "image".
 */
import { ArrowDownToLine, X } from 'lucide-react';
import { useRef } from 'react';
import { createPortal } from 'react-dom';
import { IconButton } from '../../../core/ui/controls/Button';
import { saveAs } from '../../../core/ui/controls/saveAs';
import { DialogBackdrop } from '../../../core/ui/dialogs/Dialog';
import { useFocusTrap } from '../../../core/ui/focus/useFocusTrap';
import type { LoadedPicture } from './galleryContext';

/** One picture, as large as the window. */
export function ImageLightbox({ src, name, onClose }: LoadedPicture & { onClose: () => void }) {
  const closeButton = useRef<HTMLButtonElement>(null);
  // The Close button is named as the first to take focus, so the keyboard starts at the way out.
  const dialog = useFocusTrap<HTMLDivElement>({ initial: closeButton, onEscape: onClose });

  // Readable on a light picture as well.
  const buttonClasses =
    'bg-kv-ink/70 text-white hover:bg-kv-ink hover:text-white focus-visible:outline-white';
  // Rendered into the body, the dialog isn't clipped by the scrolling message list. React events
  // still bubble to the parents in the component tree, not to those in the page.
  return createPortal(
    <DialogBackdrop
      ref={dialog}
      role="dialog"
      aria-modal="true"
      aria-label={name || 'image'}
      onPress={onClose}
      className="items-center bg-kv-ink/90 p-0 sm:p-0"
    >
      <img src={src} alt={name || 'image'} className="max-h-[95dvh] max-w-[95vw] object-contain" />
      <div className="absolute top-3 right-3 flex gap-2">
        <IconButton
          label="Download image"
          title="Download"
          onClick={() => saveAs(src, name || 'image')}
          className={buttonClasses}
        >
          <ArrowDownToLine size={18} />
        </IconButton>
        <IconButton ref={closeButton} label="Close" onClick={onClose} className={buttonClasses}>
          <X size={18} />
        </IconButton>
      </div>
    </DialogBackdrop>,
    document.body,
  );
}
