/** What the client remembers in the browser; nothing where the browser refuses storage. */
export function readStored(key: string): string | null {
  try {
    return localStorage.getItem(key);
  } catch {
    return null;
  }
}

/** Throws where the browser refuses storage. */
export const store = (key: string, value: string) => localStorage.setItem(key, value);

export function removeStored(...keys: string[]) {
  try {
    for (const key of keys) localStorage.removeItem(key);
  } catch {
    // Without storage there is nothing to remove.
  }
}
