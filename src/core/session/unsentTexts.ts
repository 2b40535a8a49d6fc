import type { OpenWish } from '../api/openWishes';
import { idOf, parsed, partOf, recordsIn } from '../records';
import { readStored, store } from './storage';
import { pageText } from './texts';

const prefix = 'unsent ';

/** What the tab has no room for lives as long as the page. */
const tooLong = new Map<string, string>();

const watchers = new Set<() => void>();

/** The operator of the console as somebody who writes: they sign in and out by themselves. */
export const writingOperator = () => `operator-${idOf(partOf(parsed(readStored('adminUser'))).id) ?? ''}`;

/**
 * Who types here: the user, and the operator. While nobody is signed in, a guest does, with the empty text for an id; the
 * user whose session ended by itself comes back.
 */
const writers = () => [
  readStored('userId') ?? '',
  ...(readStored('user') === null ? [''] : []),
  writingOperator(),
];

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
 * What somebody has typed and not sent, each text by its place. The tab keeps them over a reload and a new sign-in, until
 * they sign out or somebody else signs in.
 */
export function unsentTexts(writer: string) {
  const keyOf = (place: string) => `${prefix}${writer} ${place}`;
  return {
    get: (place: string) => tooLong.get(keyOf(place)) ?? readTab(keyOf(place)) ?? '',
    set(place: string, text: string) {
      const key = keyOf(place);
      tooLong.delete(key);
      try {
        // Whoever has signed out meanwhile leaves nothing behind.
        if (text && writers().includes(writer)) sessionStorage.setItem(key, text);
        else sessionStorage.removeItem(key);
      } catch {
        tooLong.set(key, text);
      }
      for (const onChange of watchers) onChange();
    },
  };
}

/** Forgets what somebody typed who has signed out, or whose place somebody else has taken. */
export function forgetUnsentTexts() {
  const own = writers().map((writer) => `${prefix}${writer} `);
  try {
    hidePayments();
    for (const key of [...Object.keys(sessionStorage), ...tooLong.keys()]) {
      if (!key.startsWith(prefix) || own.some((start) => key.startsWith(start))) continue;
      sessionStorage.removeItem(key);
      tooLong.delete(key);
    }
  } catch {
    // Without storage there is nothing to forget.
  }
}

/**
 * Whoever has gone is still asked about unanswered payments once they are back. Until then nothing tells what they paid, or
 * to whom.
 */
function hidePayments() {
  const hide = (one: OpenWish): OpenWish => ({
    ...one,
    name: pageText('Payment', '付款'),
    id: one.id && { ...one.id, expectedAmount: undefined },
  });
  for (const place of Object.keys(localStorage)) {
    if (!/^(unanswered|token-topup-pending) /.test(place)) continue;
    const open = recordsIn<OpenWish>(parsed(readStored(place)));
    store(place, JSON.stringify(open.map((one) => (writers().includes(one.user ?? '') ? one : hide(one)))));
  }
}
