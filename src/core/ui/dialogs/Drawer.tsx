/*
 * Lays a column over the page, in a portal to the body and on the same backdrop as the dialogs.
 * The focus trap supplies the panel's ref, and Escape and a press on the backdrop both end in
 * `onClose`.
 */
import type { ReactNode, RefObject } from 'react';
import { createPortal } from 'react-dom';
import { mergeClasses } from '../controls/mergeClasses';
import { useFocusTrap } from '../focus/useFocusTrap';
import { DialogBackdrop } from './Dialog';

interface DrawerProps {
  id?: string;
  /**
   * Names the dialog for screen readers, as the drawer draws no heading itself.
   */
  label: string;
  side?: 'left' | 'right';
  /**
   * Only a request: the drawer stays until its parent stops rendering it.
   */
  onClose: () => void;
  /** Gets the focus when the drawer opens; else its first control. */
  initial?: RefObject<HTMLElement | null>;
  className?: string;
  children: ReactNode;
}

/** A column that slides over the page from its side, for what has no room beside it. */
export function Drawer({ id, label, side = 'left', onClose, initial, className, children }: DrawerProps) {
  const panel = useFocusTrap<HTMLElement>({ initial, onEscape: onClose });
  // Decides both the edge where the column rests and the side from which it slides in.
  const isLeft = side === 'left';
  return createPortal(
    <DialogBackdrop
      onPress={onClose}
      className={mergeClasses(
        'items-stretch sm:items-stretch sm:p-0',
        isLeft ? 'justify-start' : 'justify-end',
      )}
    >
      <aside
        id={id}
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={label}
        tabIndex={-1}
        className={mergeClasses(
          'flex w-[min(320px,88vw)] flex-col overflow-y-auto overscroll-contain bg-white text-kv-ink shadow-kv-window',
          'pb-[env(safe-area-inset-bottom)] outline-none transition-transform duration-200',
          isLeft ? 'starting:-translate-x-full' : 'starting:translate-x-full',
          className,
        )}
      >
        {children}
      </aside>
    </DialogBackdrop>,
    document.body,
  );
}
