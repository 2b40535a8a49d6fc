import { showToast, type ToastType, toasts } from './toasts';

/** Tells the user something in a toast, which stays for as long as it takes to read. */
export function notify(message: unknown, look: ToastType) {
  const text = String(message ?? '');
  if (toasts.getState().hosts === 0) window.alert(text);
  else showToast(text, look, Math.min(8000, Math.max(3000, text.length * 60)));
}
