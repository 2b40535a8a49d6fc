/*
 * Draws the items of the `toasts` store in one corner of the window, through a portal to the body.
 * While it is mounted the host counts itself in the store's `hosts`, and each toast hands its id
 * to `closeToast` when its cross is pressed.
 */
import { CircleAlert, CircleCheck, Info, TriangleAlert, X } from 'lucide-react';
import { useEffect } from 'react';
import { createPortal } from 'react-dom';
import { useStore } from 'zustand';
import { drawEach } from '../controls/Boundary';
import { mergeClasses } from '../controls/mergeClasses';
import { closeToast, showToast, Toaster, type ToastItem, toasts } from './toasts';

const looks = {
  success: [CircleCheck, 'text-kv-ok'],
  error: [CircleAlert, 'text-kv-err'],
  warning: [TriangleAlert, 'text-kv-warn'],
  info: [Info, 'text-kv-info'],
} as const;

/** Draws the toasts above everything else; the application has one. */
export function ToastHost() {
  const items = useStore(toasts, (state) => state.items);
  useEffect(() => {
    // Scripts outside the modules reach the toasts through these globals. The cleanup takes back
    // only the count, so they stay on `window`.
    Object.assign(window, { showToast, Toaster });
    toasts.setState(({ hosts }) => ({ hosts: hosts + 1 }));
    return () => toasts.setState(({ hosts }) => ({ hosts: hosts - 1 }));
  }, []);
  // The live region is there even without items, because screen readers announce changes reliably
  // only in a region that already exists.
  return createPortal(
    <div
      role="status"
      aria-live="polite"
      className="kovalo-toasts kovalo-window pointer-events-none fixed right-4 bottom-4 z-[10050] flex flex-col items-end gap-2"
    >
      {drawEach(items, (item) => (
        <Toast key={item.id} item={item} />
      ))}
    </div>,
    document.body,
  );
}

function Toast({ item }: { item: ToastItem }) {
  // Callers through `window` aren't type-checked, so a type that `looks` doesn't have falls back
  // to the look of info.
  const [Icon, tone] = looks[item.type] ?? looks.info;
  return (
    <div className="pointer-events-auto flex max-w-[calc(100vw-2rem)] animate-kv-rise items-start gap-3 rounded-2xl border border-kv-line bg-white py-2 pr-2 pl-4 text-sm shadow-kv-float sm:max-w-96">
      <Icon aria-hidden="true" className={mergeClasses('mt-1.5 size-5 shrink-0', tone)} />
      <p className="min-w-0 py-1.5 break-words whitespace-pre-line">{item.message}</p>
      <button
        type="button"
        aria-label="Close"
        // Whoever was writing goes on.
        onMouseDown={(event) => event.preventDefault()}
        onClick={() => closeToast(item.id)}
        className="inline-flex size-8 shrink-0 items-center justify-center rounded-full text-kv-muted hover:bg-kv-soft"
      >
        <X aria-hidden="true" className="size-4" />
      </button>
    </div>
  );
}
