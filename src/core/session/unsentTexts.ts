import { readStored } from './storage';

const prefix = 'unsent ';

/**
 * What a user has typed and not sent, each text by its place. The tab keeps them over a reload and a new sign-in, until
 * they sign out or somebody else signs in.
 */
export function unsentTexts(userId: string) {
  const keyOf = (place: string) => `${prefix}${userId} ${place}`;
  return {
    get: (place: string) => sessionStorage.getItem(keyOf(place)) ?? '',
    set(place: string, text: string) {
      // Whoever has signed out meanwhile leaves nothing behind.
      if (text && readStored('userId') === userId) sessionStorage.setItem(keyOf(place), text);
      else sessionStorage.removeItem(keyOf(place));
    },
  };
}

/** Forgets what somebody typed who has signed out, or whose place another user has taken. */
export function forgetUnsentTexts() {
  const own = `${prefix}${readStored('userId')} `;
  try {
    for (const key of Object.keys(sessionStorage))
      if (key.startsWith(prefix) && !key.startsWith(own)) sessionStorage.removeItem(key);
  } catch {
    // Without storage there is nothing to forget.
  }
}
