import { isNativeApp } from '../../config';
import './bridges';

/** Marks the window as a native app; runs before anything renders. */
export function initNativeApp() {
  if (isNativeApp) window.__KOVALO_NATIVE_APP__ = true;
}

/** A shell can open pages in the system's browser. */
export const hasSystemBrowser = () =>
  !!(window.kovaloDesktop?.openExternal ?? window.KovaloNative?.openExternal);

/** Opens an address in the system's browser, or in a new tab that knows nothing of this page. */
export async function openExternal(address: string) {
  if (window.kovaloDesktop?.openExternal) await window.kovaloDesktop.openExternal(address);
  else if (window.KovaloNative?.openExternal) window.KovaloNative.openExternal(address);
  else window.open(address, '_blank', 'noopener');
}
