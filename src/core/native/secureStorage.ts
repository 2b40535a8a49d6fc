import { isNativeApp } from '../../config';
import { readStored, removeStored, store } from '../session/storage';
import './bridges';

/** Secrets go to the shell's own store where there is one, else to the browser's. */
export const secureStorage = {
  async get(key: string): Promise<string | null> {
    const desktop = window.kovaloDesktop?.secureStorage;
    if (desktop) return (await desktop.get(key)) ?? null;
    const mobile = window.KovaloNative;
    if (mobile?.secureGet) return mobile.secureGet(key) || null;
    return readStored(key);
  },

  async set(key: string, value: string) {
    const desktop = window.kovaloDesktop?.secureStorage;
    const mobile = window.KovaloNative;
    if (desktop) await desktop.set(key, value);
    else if (mobile?.secureSet) mobile.secureSet(key, value);
    else {
      try {
        store(key, value);
      } catch {
        // A browser without storage keeps no secrets.
      }
      return;
    }
    if (isNativeApp) removeStored(key);
  },

  async remove(key: string) {
    await window.kovaloDesktop?.secureStorage?.remove(key);
    window.KovaloNative?.secureRemove?.(key);
    removeStored(key);
  },
};
