/*
 * Keeps each person's notifications in memory and pushes new ones to them live. Samples and later
 * news go through the same `add`, which numbers them and puts them in front; only `tell` sends as
 * well.
 */
import type { Live } from '../live.ts';
import type { Store } from '../store.ts';
import { notificationSamples } from './notificationSamples.ts';

/** A text in both languages: people are told in their own. */
export type Pair = readonly [english: string, chinese: string];

interface News {
  type: string;
  title: Pair;
  message: Pair;
  /** Where it leads. */
  actionUrl?: string;
}

export interface Notification {
  id: number;
  type: string;
  title: string;
  message: string;
  actionUrl: string | undefined;
  isRead: boolean;
  createdAt: string;
}

/** What people have been told, the newest first. Any feature tells somebody something with `tell`. */
export function createNotifications({ people }: Store, live: Live, now: () => number) {
  const lists = new Map<number, Notification[]>();
  // One counter for everybody, so ids are unique across people; the first is 901.
  let lastId = 900;
  const of = (personId: number) => lists.get(personId) ?? [];
  const keep = (personId: number, list: Notification[]) => void lists.set(personId, list);

  function add(personId: number, news: Omit<Notification, 'id'>) {
    lastId += 1;
    const added = { id: lastId, ...news };
    keep(personId, [added, ...of(personId)]);
    return added;
  }

  for (const [personId, rows] of Object.entries(notificationSamples)) {
    // The rows are the newest first and `add` puts each in front, so they go in backwards. The
    // copy keeps `reverse` from turning the samples themselves around.
    for (const { hoursAgo, isRead = true, ...news } of [...rows].reverse()) {
      const createdAt = new Date(now() - hoursAgo * 3_600_000).toISOString();
      add(Number(personId), { actionUrl: undefined, ...news, isRead, createdAt });
    }
  }

  return {
    of,
    keep,
    tell(personId: number, { type, title, message, actionUrl }: News) {
      // Picks from each `Pair`: 1 is Chinese, and everybody else, even an unknown id, gets
      // English. Only the chosen text is stored, so a later change of language does not translate
      // it.
      const own = people.find(({ id }) => id === personId)?.language === 'zh' ? 1 : 0;
      const texts = { title: title[own], message: message[own] };
      const createdAt = new Date(now()).toISOString();
      const added = add(personId, { type, ...texts, actionUrl, isRead: false, createdAt });
      live.send(`user:${personId}`, 'notification', added);
    },
  };
}
