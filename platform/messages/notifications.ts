/*
 * Serves the signed-in person's own notifications: listing, counting, marking as read and
 * deleting. Each route takes the person from `me` and looks only in that person's list. Links that
 * no longer open are removed from the answer, while the stored entries keep them.
 */
import { done, refuse } from '../answers.ts';
import { isShownTo } from '../community/communityRecords.ts';
import type { Feature } from '../context.ts';
import { aboutPost, aboutSpace, aboutTask } from './news.ts';
import type { Notification } from './notificationRecords.ts';

/** The notifications of the person who asks. */
export const notifications: Feature = (api, { me, notifications, store, taskMarket, community }) => {
  /** What news leads to may be gone by now, or closed to the reader: then it leads nowhere. */
  function withOpenLinks(reader: number, list: Notification[]) {
    // Any existing task counts as open, a post only if it is shown to this reader, and a space
    // only for its members.
    const open = [
      ...taskMarket.tasks.map(aboutTask),
      ...community.posts.filter((post) => isShownTo(reader, post)).map(aboutPost),
      ...store.spaces.filter(({ memberIds }) => memberIds.includes(reader)).map(aboutSpace),
    ].map(({ actionUrl }) => actionUrl);
    // Only these three sorts of links are checked. Others, such as `/hire-order/830`, and missing
    // ones pass through unchanged.
    const isGone = (link = '') =>
      /^\/(tasks\/|community\/post\/|team-chat\?)/.test(link) && !open.includes(link);
    return list.map((one) => (isGone(one.actionUrl) ? { ...one, actionUrl: undefined } : one));
  }

  const unreadIn = (list: Notification[]) => list.filter(({ isRead }) => !isRead).length;

  api.get('/notifications', (c) => {
    const { id } = me(c);
    const mine = notifications.of(id);
    const offset = Number(c.req.query('offset') ?? 0);
    return done(c, {
      notifications: withOpenLinks(id, mine.slice(offset, offset + Number(c.req.query('limit') ?? 20))),
      total: mine.length,
      unreadCount: unreadIn(mine),
    });
  });

  api.get('/notifications/unread-count', (c) =>
    done(c, { unreadCount: unreadIn(notifications.of(me(c).id)) }),
  );

  api.patch('/notifications/read-all', (c) => {
    // `of` hands out the stored objects themselves, so setting the flag here is enough to keep it.
    for (const one of notifications.of(me(c).id)) one.isRead = true;
    return done(c);
  });

  // Somebody else's id gives the same 404 as an unknown one, and so does text that is no number,
  // since NaN equals nothing.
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
