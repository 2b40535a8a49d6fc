import { done, refuse } from '../answers.ts';
import type { Live } from '../live.ts';
import type { Feature } from '../platform.ts';
import type { Store } from '../store.ts';
import { notificationSamples } from './notificationSamples.ts';

/** A text in both languages: people are told in their own. */
type Pair = readonly [english: string, chinese: string];

interface News {
  type: string;
  title: Pair;
  message: Pair;
  /** Where it leads. */
  actionUrl?: string;
}

interface Notification {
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
    for (const { hoursAgo, isRead = true, ...news } of [...rows].reverse()) {
      const createdAt = new Date(now() - hoursAgo * 3_600_000).toISOString();
      add(Number(personId), { actionUrl: undefined, ...news, isRead, createdAt });
    }
  }

  return {
    of,
    keep,
    tell(personId: number, { type, title, message, actionUrl }: News) {
      const own = people.find(({ id }) => id === personId)?.language === 'zh' ? 1 : 0;
      const texts = { title: title[own], message: message[own] };
      const createdAt = new Date(now()).toISOString();
      const added = add(personId, { type, ...texts, actionUrl, isRead: false, createdAt });
      live.send(`user:${personId}`, 'notification', added);
    },
  };
}

/** The notifications of the person who asks. */
export const notifications: Feature = (api, { me, notifications }) => {
  const unreadIn = (list: Notification[]) => list.filter(({ isRead }) => !isRead).length;

  api.get('/notifications', (c) => {
    const mine = notifications.of(me(c).id);
    const offset = Number(c.req.query('offset') ?? 0);
    return done(c, {
      notifications: mine.slice(offset, offset + Number(c.req.query('limit') ?? 20)),
      total: mine.length,
      unreadCount: unreadIn(mine),
    });
  });

  api.get('/notifications/unread-count', (c) =>
    done(c, { unreadCount: unreadIn(notifications.of(me(c).id)) }),
  );

  api.patch('/notifications/read-all', (c) => {
    for (const one of notifications.of(me(c).id)) one.isRead = true;
    return done(c);
  });

  const find = (personId: number, id: string) =>
    notifications.of(personId).find((one) => one.id === Number(id)) ??
    refuse(404, 'This notification does not exist.');

  api.patch('/notifications/:id/read', (c) => {
    find(me(c).id, c.req.param('id')).isRead = true;
    return done(c);
  });

  api.delete('/notifications/:id', (c) => {
    const { id } = me(c);
    const gone = find(id, c.req.param('id'));
    notifications.keep(
      id,
      notifications.of(id).filter((one) => one !== gone),
    );
    return done(c);
  });
};
