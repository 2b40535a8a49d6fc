/*
 * These tests act on a fresh platform, partly by calling its markets directly and partly through
 * its HTTP routes, and then check who was told what, and in which order. `news()` is the common
 * yardstick: it returns what was told since its last call and moves `lastId` forward, so a call
 * also uses up what it returns. An extra or missing call would therefore shift what later
 * expectations see. Where the wording or the link matters, the tests read the newest entries of
 * one person instead.
 */
import { beforeEach, expect, test } from 'vitest';
import { notificationTypes } from '../../src/messages/notifications/notificationTypes.ts';
import { createPlatform, type Platform } from '../platform.ts';
import type { Person, Space } from '../store.ts';

const [mira, jun, theo] = [1, 2, 3];
let platform: Platform;
/**
 * The highest notification id that `news()` has returned so far, shared by the helper and the
 * setup.
 */
let lastId: number;

/** What people have been told since the last look, the oldest first. */
function news() {
  // Each person's list is the newest first, and the lists come one after the other. One counter
  // numbers the notifications of everybody, so sorting by id restores the order in which they were
  // told.
  const fresh = platform.store.people
    .flatMap(({ username, id }) => platform.notifications.of(id).map((one) => ({ ...one, username })))
    .filter(({ id }) => id > lastId)
    .sort((one, other) => one.id - other.id);
  // With nothing fresh, `at(-1)` is undefined, and the old mark has to stay.
  lastId = fresh.at(-1)?.id ?? lastId;
  return fresh.map(({ username, type }) => `${username}: ${type}`);
}

beforeEach(() => {
  platform = createPlatform();
  lastId = 0;
  // Uses up the samples, which are numbered from 901, so that a test sees only what it caused
  // itself.
  news();
});

/**
 * A body makes the request a POST unless a method is given, so a DELETE passes undefined as its
 * body. The token is issued on the spot for `who`, which spares the tests a sign-in.
 */
async function call(who: number, address: string, body?: object, method = body ? 'POST' : 'GET') {
  const request = new Request(`http://kovalo.test/api${address}`, {
    method,
    headers: { Authorization: `Bearer ${platform.tokens.issue('access', who)}` },
    ...(body && { body: JSON.stringify(body) }),
  });
  return (await platform.fetch(request)).json();
}

/**
 * The cast hides that `find` may come back empty, so the id has to belong to somebody in the
 * store.
 */
const personOf = (id: number) => platform.store.people.find((one) => one.id === id) as Person;

test('each side of a task hears what the other did, and can write to it once they work together', async () => {
  const { taskMarket: market } = platform;
  platform.wallets.move(mira, 500, { type: 'credit', description: 'A prize' });
  const task = market.post(personOf(mira), { title: 'A lamp', description: 'Tall', budget: 50 });
  market.publish(task);
  market.apply(task, personOf(theo));
  const application = market.apply(task, personOf(jun));
  expect(news()).toEqual(['Mira: system', 'Mira: task_applied', 'Mira: task_applied']);
  // Accepting one application also turns down the other one: Jun hears first, then Theo, from this
  // single call.
  market.accept(task, application);
  expect(news()).toEqual(['Jun: task_application_accepted', 'Theo: task_application_rejected']);
  // Jun asks, so the thread shows Mira as the other side. An array in `toMatchObject` has to match
  // in length, too, so this is Jun's only task thread.
  expect((await call(jun, '/messages/threads?type=task')).data).toMatchObject([
    { task: { id: task.id }, user1: { username: 'Mira' } },
  ]);

  market.deliver(task, 'Here it is.', [], []);
  market.rejectDelivery(task, 'It is dark.');
  // The delivery has already been sent back and no new one has come, so a second rejection throws.
  // It tells nobody either: the list below has a single `task_deliverable_rejected`.
  expect(() => market.rejectDelivery(task, 'Again')).toThrow();
  market.complain(task, 'It is a lamp.');
  // Completing the task while the dispute is open also ends the dispute, and the closing words
  // become its resolution. Both sides are told of that.
  market.complete(task, 'It shines.');
  expect(news()).toEqual([
    'Mira: task_delivered',
    'Jun: task_deliverable_rejected',
    'Mira: dispute_opened',
    'Mira: dispute_resolved',
    'Jun: dispute_resolved',
  ]);
  // The first entry is the newest. Its message joins the title of the task and the closing words,
  // as in "A lamp · It shines."
  for (const id of [mira, jun]) expect(platform.notifications.of(id)[0]?.message).toContain('It shines.');
  expect(task.dispute).toMatchObject({ status: 'resolved', resolution: 'It shines.' });
});

test('a friend with an AI computer earns reset cards, which wait until the inviter has one, too', () => {
  const { gateway, referrals, store } = platform;
  const cardsOf = (space: Space) => gateway.cardsFor(space, 'week').length;
  const home = store.spaces.find(({ id }) => id === 11) as Space;
  const before = cardsOf(home);
  const [ida, first] = [store.addSpace(77, 'Nova'), store.addSpace(theo, 'Nils')];
  for (const inviter of [mira, theo]) {
    // Both invite the same friend, so one computer going online has to count for two inviters.
    referrals.add(inviter, { id: 77, username: 'Ida', createdAt: new Date().toISOString() });
  }
  referrals.computerOnline(ida);
  expect(news()).toEqual(['Theo: system', 'Mira: system']);
  // Mira's space gets its two cards at once. Theo's gets none yet, because his own computer has
  // not been online.
  expect([cardsOf(home), cardsOf(first)]).toEqual([before + 2, 0]);
  // Theo's own computer releases what was waiting: two cards for each of two friends, which makes
  // 4.
  referrals.computerOnline(first);
  // One friend was there before.
  expect(cardsOf(first)).toBe(4);
});

test('a buyer and a seller hear of each other, and both of what nobody in particular did', () => {
  const { hireMarket: market, listings } = platform;
  const listing = listings.find(({ userId, price }) => userId === mira && price > 0);
  const hire = market.create(personOf(theo), listing?.id ?? 0, { requirements: 'Light', budget: 40 });
  // The seller names 45 instead of 40, and only the buyer hears of it, since nobody is told of
  // their own act.
  market.negotiate(hire, 'seller', 45, null);
  market.accept(hire);
  expect(news()).toEqual([
    'Mira: skill_hire_request',
    'Theo: skill_hire_negotiation',
    'Theo: skill_hire_pending_payment',
  ]);
  // The hire waits for its deposit, so the money has to arrive before deposits are settled. Both
  // sides hear of the locked price, as neither of them did it.
  platform.wallets.move(theo, 40, { type: 'credit', description: 'A deposit' });
  market.settleDeposits();
  expect(news()).toEqual(['Theo: skill_hire_credits_locked', 'Mira: skill_hire_credits_locked']);
  for (let round = 0; round < 3; round += 1) {
    market.deliver(hire, { deliveryMessage: 'Here it is.' });
    market.rejectDelivery(hire, 'It is dark.');
  }
  // Drops the news of the three rounds, so that the next expectation starts with the complaint.
  news();
  market.complain(hire, 'seller');
  market.cancel(hire, 'It stays dark.');
  expect(news()).toEqual(['Theo: skill_hire_disputed', 'Theo: dispute_resolved', 'Mira: dispute_resolved']);
  expect(platform.notifications.of(theo)[0]?.message).toContain('It stays dark.');
});

test('whoever is meant by a comment in several ways hears of it once', async () => {
  const post = platform.community.posts.find(
    ({ userId, status }) => userId === mira && status === 'approved',
  );
  const write = (who: number, content: string, parentId?: number) =>
    call(who, '/community/comments', { postId: post?.id, content, parentId });
  // Mira is both the author of the post and named in the text. She hears of the mention alone, so
  // a mention has to be announced ahead of a plain comment.
  const { data } = await write(jun, '@Mira @Theo Do they sleep?');
  expect(news()).toEqual(['Mira: community_mention', 'Theo: community_mention']);
  // Here an answer and a mention meet in Jun, and the answer wins. Mira hears nothing below her
  // own post, because she wrote this herself.
  await write(mira, '@Jun At night.', data.comment.id);
  expect(news()).toEqual(['Jun: community_reply']);
  const vote = () => call(jun, '/community/vote', { type: 1, postId: post?.id });
  await vote();
  // The same vote sent again must not tell Mira a second time.
  await vote();
  expect(news()).toEqual(['Mira: community_like']);
});

test('people hear when they are invited to a group, and when it ends for them, and the inviter of the answer', async () => {
  const { id } = platform.store.addSpace(mira, 'Lamp fair');
  await call(mira, `/team-members/${id}/invite`, { userIds: [jun, theo] });
  expect(platform.notifications.of(jun)[0]?.title).toBe('Mira 邀请你加入群组');
  for (const [who, action] of [
    [jun, 'accept'],
    [theo, 'reject'],
  ] as const) {
    // The last invitation in the list is taken as the new one, since others may be waiting before
    // it.
    const { data } = await call(who, '/team-members/agent/pending-invitations');
    await call(who, `/team-members/agent/pending-invitations/${data.at(-1).id}`, { action });
  }
  // The newest comes first, so Theo's answer, given second, stands before Jun's.
  expect(platform.notifications.of(mira).slice(0, 2)).toMatchObject([
    { title: 'Theo declined your invitation', message: 'Lamp fair' },
    { title: 'Jun joined your group', message: 'Lamp fair' },
  ]);
  // A membership is addressed by the space's id times 1000 plus the person's id: in a space 45,
  // Jun with id 2 would be 45002.
  await call(mira, `/team-members/${id}/members/${id * 1000 + jun}`, undefined, 'DELETE');
  const { id: hike } = platform.store.addSpace(mira, 'Hike', { memberIds: [mira, jun] });
  await call(mira, `/team-groups/${hike}`, undefined, 'DELETE');
  expect((await call(jun, '/notifications?limit=2')).data.notifications).toMatchObject([
    { title: 'Mira 解散了群组', message: 'Hike' },
    { title: 'Mira 将你移出了群组', message: 'Lamp fair' },
  ]);
});

test('the samples show each kind of notification, and lead to records that exist', async () => {
  const samples = platform.notifications.of(mira);
  // Comparing sets checks both directions: a kind without a sample fails, and so does a sample
  // whose type is not listed.
  expect(new Set(samples.map(({ type }) => type))).toEqual(new Set(Object.keys(notificationTypes)));
  // Pairs the start of a page's address with the API route that reads the same record, so
  // `/hire-order/830` is looked up as `/skill-hire-requests/830`.
  const records: [page: string, address: string][] = [
    ['/tasks/', '/tasks/'],
    ['/hire-order/', '/skill-hire-requests/'],
    ['/community/post/', '/community/posts/'],
    ['/messages/', '/messages/thread/'],
  ];
  const missing = [];
  for (const { actionUrl = '' } of samples) {
    // Links to other pages, such as `/withdraw`, match no pair. `page` is then undefined, and the
    // link is skipped.
    const [page, address] = records.find(([page]) => actionUrl.startsWith(page)) ?? [];
    if (page && !(await call(mira, actionUrl.replace(page, `${address}`))).success) missing.push(actionUrl);
  }
  expect(missing).toEqual([]);
});
