import { createStore } from 'zustand/vanilla';
import { tellsFailure, tellsSuccess } from '../texts/wording';

export type ToastType = 'success' | 'error' | 'warning' | 'info';

export interface ToastItem {
  id: number;
  message: string;
  type: ToastType;
}

export const toasts = createStore<{ items: ToastItem[]; hosts: number }>(() => ({ items: [], hosts: 0 }));

let lastId = 0;

export function closeToast(id: number) {
  toasts.setState(({ items }) => ({ items: items.filter((item) => item.id !== id) }));
}

export function showToast(message: string, type: ToastType = 'info', duration = 3000) {
  lastId += 1;
  const id = lastId;
  toasts.setState(({ items }) => ({ items: [...items, { id, message, type }] }));
  setTimeout(() => closeToast(id), duration);
}

export const Toaster = {
  success: (message: string, duration?: number) => showToast(message, 'success', duration),
  error: (message: string, duration?: number) => showToast(message, 'error', duration),
  warning: (message: string, duration?: number) => showToast(message, 'warning', duration),
  info: (message: string, duration?: number) => showToast(message, 'info', duration),
};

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

declare global {
  interface Window {
    showToast?: typeof showToast;
    Toaster?: typeof Toaster;
  }
}
