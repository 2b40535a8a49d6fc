import { X } from 'lucide-react';
import { type ComponentProps, type ElementType, type ReactNode, useId, useRef } from 'react';
import { createPortal } from 'react-dom';
import { IconButton } from '../controls/Button';
import { mergeClasses } from '../controls/mergeClasses';
import { useFocusTrap } from '../focus/useFocusTrap';

/** The dim layer behind a dialog. `onPress` hears only presses that began on the layer itself. */
export function DialogBackdrop({
  onPress,
  className,
  ...rest
}: ComponentProps<'div'> & { onPress?: () => void }) {
  const began = useRef(false);
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard closes a dialog with Escape
    // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard closes a dialog with Escape
    <div
      // React's events pass through the portal: a form in a dialog is none of the page's forms.
      onSubmit={(event) => event.stopPropagation()}
      onPointerDown={(event) => {
        began.current = event.target === event.currentTarget;
      }}
      onClick={(event) => {
        if (began.current && event.target === event.currentTarget) onPress?.();
      }}
      className={mergeClasses(
        'kovalo-window fixed inset-0 z-50 flex items-end justify-center bg-kv-veil sm:items-center sm:p-4',
        className,
      )}
      {...rest}
    />
  );
}

const widths = {
  sm: 'sm:max-w-[420px]',
  md: 'sm:max-w-[560px]',
  lg: 'sm:max-w-[720px]',
  xl: 'sm:max-w-[1100px]',
};

export type DialogSize = keyof typeof widths;

export function DialogPanel({
  size = 'md',
  className,
  ...rest
}: ComponentProps<'div'> & { size?: DialogSize }) {
  return (
    <div
      className={mergeClasses(
        'max-h-[92dvh] w-full animate-kv-rise overflow-y-auto overscroll-contain rounded-t-3xl bg-white p-6 text-kv-ink',
        'pb-[max(1.5rem,env(safe-area-inset-bottom))] shadow-kv-window outline-none sm:rounded-3xl',
        widths[size],
        className,
      )}
      {...rest}
    />
  );
}

export function DialogTitle({
  as: Element = 'h2',
  className,
  ...rest
}: ComponentProps<'h2'> & { as?: ElementType }) {
  return (
    <Element
      className={mergeClasses('text-xl font-semibold tracking-tight wrap-anywhere', className)}
      {...rest}
    />
  );
}

export function DialogActions({ className, ...rest }: ComponentProps<'div'>) {
  return <div className={mergeClasses('mt-6 flex flex-wrap justify-end gap-3', className)} {...rest} />;
}

interface ModalProps {
  /** The heading, which names the dialog; a dialog without a heading has a `label`. */
  title?: ReactNode;
  label?: string;
  /** The id of a heading that stands further down. */
  labelledBy?: string;
  /** For a dialog that doesn't speak the page's language. */
  lang?: string;
  /** Puts a cross with this name into the corner. */
  closeLabel?: string;
  size?: DialogSize;
  onClose: () => void;
  /** What closes the dialog besides its buttons. */
  dismiss?: 'anyhow' | 'escape' | 'buttons';
  /** Work goes on: nothing closes the dialog. */
  busy?: boolean;
  className?: string;
  children: ReactNode;
}

/** A dialog over the page. It has the keyboard while it is open and gives the focus back. */
export function Modal({
  title,
  label,
  labelledBy,
  lang,
  closeLabel,
  size,
  onClose,
  dismiss = 'anyhow',
  busy = false,
  className,
  children,
}: ModalProps) {
  const titleId = useId();
  const close = () => !busy && onClose();
  const panel = useFocusTrap<HTMLDivElement>({ onEscape: () => dismiss !== 'buttons' && close() });
  return createPortal(
    <DialogBackdrop onPress={() => dismiss === 'anyhow' && close()}>
      <DialogPanel
        ref={panel}
        role="dialog"
        lang={lang}
        aria-modal="true"
        aria-label={label}
        aria-labelledby={title ? titleId : labelledBy}
        tabIndex={-1}
        size={size}
        className={className}
      >
        {(title || closeLabel) && (
          <div
            className={mergeClasses(
              'sticky -top-6 z-10 -mx-6 -mt-6 mb-1 flex items-start gap-3 bg-white px-6 pt-6 pb-3',
              !title && 'mb-0 pt-4 pb-0',
            )}
          >
            {title && <DialogTitle id={titleId}>{title}</DialogTitle>}
            {closeLabel && (
              <IconButton
                label={closeLabel}
                size={40}
                disabled={busy}
                onClick={onClose}
                className="-mt-1.5 -mr-2 ml-auto"
              >
                <X aria-hidden="true" className="size-5" />
              </IconButton>
            )}
          </div>
        )}
        {children}
      </DialogPanel>
    </DialogBackdrop>,
    document.body,
  );
}
