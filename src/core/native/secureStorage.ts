import { readStored, removeStored, store } from '../session/storage';
import './bridges';

/** How long a shell may look for a secret. */
const PATIENCE_MS = 30_000;

/** The shell's own store, where there is one. */
function shellStore() {
  const mobile = window.KovaloNative;
  const ofPhone = mobile?.secureGet &&
    mobile.secureSet && {
      get: async (key: string) => mobile.secureGet?.(key),
      set: async (key: string, value: string) => mobile.secureSet?.(key, value),
      remove: async (key: string) => mobile.secureRemove?.(key),
    };
  return window.kovaloDesktop?.secureStorage ?? ofPhone;
}

const outdated = (key: string) => `${key} is outdated`;

/**
 * Has the shell replace or remove a secret. Until that is done the old one counts for nothing: a shell that can't write
 * would go on giving out the secret of the person before.
 */
async function change(key: string, write: () => Promise<unknown>) {
  store(outdated(key), 'yes');
  await write();
  removeStored(outdated(key));
}

/** Secrets go to the shell's own store, or to the browser's. */
export const secureStorage = {
  /** A shell that fails or says nothing has no secret. */
  async get(key: string): Promise<string | null> {
    const shell = shellStore();
    if (!shell) return readStored(key);
    if (readStored(outdated(key))) return null;
    const silence = new Promise<null>((resolve) => setTimeout(resolve, PATIENCE_MS, null));
    try {
      return (await Promise.race([shell.get(key), silence])) || null;
    } catch (error) {
      console.warn('[secureStorage] nothing could be read:', error);
      return null;
    }
  },

  async set(key: string, value: string) {
    const shell = shellStore();
    if (!shell) return store(key, value);
    removeStored(key);
    await change(key, () => shell.set(key, value));
  },

  async remove(key: string) {
    const shell = shellStore();
    removeStored(key);
    if (shell) await change(key, () => shell.remove(key));
  },
};
