import { tellsFailure, tellsSuccess } from '../texts/wording';
import { showToast, toasts } from './toasts';

const timeToRead = (text: string) => Math.min(8000, Math.max(3000, text.length * 60));

/** For `useAction`: what became of the work is told in a toast, which shows by its look whether it succeeded. */
export const toasted = {
  report: (text: string) => showToast(text, 'error', timeToRead(text)),
  reportSuccess: (text: string) => showToast(text, 'success', timeToRead(text)),
};

/** Tells the user something; the wording decides the tone, the length how long it stays. */
export function notify(message: unknown) {
  const text = String(message ?? '');
  if (toasts.getState().hosts === 0) {
    window.alert(text);
    return;
  }
  const type = tellsFailure(text) ? 'error' : tellsSuccess(text) ? 'success' : 'info';
  showToast(text, type, timeToRead(text));
}
