/*
 * Keeps toasts in a store outside React: `showToast` appends one and starts the timer by which
 * `closeToast` takes it out again, and `Toaster` offers the same under the name of each type.
 */
import { createStore } from 'zustand/vanilla';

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

/**
 * A duration left out in `Toaster` arrives as undefined, so the default of 3000 holds there, too.
 */
export function showToast(message: string, type: ToastType = 'info', duration = 3000) {
  lastId += 1;
  const id = lastId;
  toasts.setState(({ items }) => ({ items: [...items, { id, message, type }] }));
  // Ids aren't used twice, so this removes nothing if the toast was closed before.
  setTimeout(() => closeToast(id), duration);
}

export const Toaster = {
  success: (message: string, duration?: number) => showToast(message, 'success', duration),
  error: (message: string, duration?: number) => showToast(message, 'error', duration),
  warning: (message: string, duration?: number) => showToast(message, 'warning', duration),
  info: (message: string, duration?: number) => showToast(message, 'info', duration),
};

declare global {
  interface Window {
    showToast?: typeof showToast;
    Toaster?: typeof Toaster;
  }
}
