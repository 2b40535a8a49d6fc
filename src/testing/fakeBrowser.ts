import { vi } from 'vitest';

/** What a browser remembers. Its keys are those of the object, as in a real one. */
class FakeStorage {
  [key: string]: unknown;
  constructor(entries: object = {}) {
    Object.assign(this, entries);
  }
  getItem(key: string) {
    return Object.hasOwn(this, key) ? this[key] : null;
  }
  setItem(key: string, value: string) {
    this[key] = value;
  }
  removeItem(key: string) {
    delete this[key];
  }
}

/** Signs somebody in, or out, as another tab does. */
export const signInHere = (userId?: string) =>
  vi.stubGlobal('localStorage', new FakeStorage(userId ? { accessToken: 'token', user: '{}', userId } : {}));

/** What the tab remembers; a reload leaves it as it was. */
export const openTab = (entries?: object) => vi.stubGlobal('sessionStorage', new FakeStorage(entries));

/** As much of a browser as the chat's engine asks for, with a clock that the test moves. */
export function openBrowser(userId: string) {
  vi.useFakeTimers();
  vi.stubGlobal('window', new EventTarget());
  vi.stubGlobal('document', { visibilityState: 'visible' });
  signInHere(userId);
  openTab();
}
