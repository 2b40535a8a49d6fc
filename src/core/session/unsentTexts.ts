import { readStored } from './storage';

const prefix = 'unsent ';

/**
 * What a user has typed and not sent, each text by its place. The tab keeps them over a reload and a new sign-in, until
 * somebody signs out.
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

export function forgetUnsentTexts() {
  try {
    for (const key of Object.keys(sessionStorage)) if (key.startsWith(prefix)) sessionStorage.removeItem(key);
  } catch {
    // Without storage there is nothing to forget.
  }
}
