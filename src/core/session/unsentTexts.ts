import { readStored } from './storage';

const prefix = 'unsent ';

/** What the tab has no room for lives as long as the page. */
const tooLong = new Map<string, string>();

const watchers = new Set<() => void>();

/** Who types here; the empty text for a guest. */
const ownId = () => readStored('userId') ?? '';

/** Hears of every text that changes, until the returned stop. */
export function watchUnsentTexts(onChange: () => void) {
  watchers.add(onChange);
  return () => void watchers.delete(onChange);
}

function readTab(key: string) {
  try {
    return sessionStorage.getItem(key);
  } catch {
    return null;
  }
}

/**
 * What a user has typed and not sent, each text by its place. The tab keeps them over a reload and a new sign-in, until
 * they sign out or somebody else signs in.
 */
export function unsentTexts(userId: string) {
  const keyOf = (place: string) => `${prefix}${userId} ${place}`;
  return {
    get: (place: string) => tooLong.get(keyOf(place)) ?? readTab(keyOf(place)) ?? '',
    set(place: string, text: string) {
      const key = keyOf(place);
      tooLong.delete(key);
      try {
        // Whoever has signed out meanwhile leaves nothing behind.
        if (text && ownId() === userId) sessionStorage.setItem(key, text);
        else sessionStorage.removeItem(key);
      } catch {
        tooLong.set(key, text);
      }
      for (const onChange of watchers) onChange();
    },
  };
}

/** Forgets what somebody typed who has signed out, or whose place another user has taken. */
export function forgetUnsentTexts() {
  const own = `${prefix}${ownId()} `;
  try {
    for (const key of [...Object.keys(sessionStorage), ...tooLong.keys()]) {
      if (!key.startsWith(prefix) || key.startsWith(own)) continue;
      sessionStorage.removeItem(key);
      tooLong.delete(key);
    }
  } catch {
    // Without storage there is nothing to forget.
  }
}
