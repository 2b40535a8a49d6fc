/*
 * Runs whole requests against a platform whose clock the tests move by hand. One half follows
 * newcomers, whom `arrive` registers, funds and gives an AI computer; the other checks rules on
 * the seeded data, such as schedules by time zone, repeated uploads and the status of posts. Time
 * passes only when a test adds to `now`, so that has to happen before the request that should
 * notice it.
 */
import { beforeEach, expect, test } from 'vitest';
import { createPlatform, type Platform } from './platform.ts';

let platform: Platform;
/**
 * The platform gets a function that reads this variable, not its value, so a later change takes
 * effect at once.
 */
let now: number;
beforeEach(() => {
  now = Date.parse('2027-03-05T20:00:00Z');
  platform = createPlatform({ now: () => now });
});

/**
 * A form is passed on as it is, so that `Request` can set the multipart header with its boundary;
 * other bodies become JSON. The cookie carries the browser's time zone where a test needs one.
 */
async function call(who: number, address: string, body?: object | FormData, cookie = '') {
  const request = new Request(`http://kovalo.test/api${address}`, {
    method: body ? 'POST' : 'GET',
    headers: { Authorization: `Bearer ${platform.tokens.issue('access', who)}`, Cookie: cookie },
    ...(body && { body: body instanceof FormData ? body : JSON.stringify(body) }),
  });
  return (await platform.fetch(request)).json();
}

/** Registers somebody who buys an AI computer, which is there ten minutes later. */
async function arrive(name: string) {
  const account = { name, email: 'new@kovalo.test', password: 'kovalo2027', confirmPassword: 'kovalo2027' };
  now += 1000;
  // There is no account yet, so the call is made as person 0.
  const { user } = (await call(0, '/auth/register', account)).data;
  // Has to come before the order: the 100 covers the 59.9 that the plan costs.
  platform.wallets.move(user.id, 100, { type: 'credit', description: 'A prize' });
  const order = { aiName: 'Nova', plan: 'pro', idempotencyKey: '1', expectedCurrency: 'USD' };
  const { data } = await call(user.id, '/personal-ai', { ...order, expectedAmount: 59.9 });
  now += 600_000;
  return { id: user.id as number, space: data.teamId as number };
}

test("a newcomer's assistant has nothing of other people's, and its quotas wait to be used", async () => {
  const { id, space } = await arrive('Nova');
  // A day later there could be a report of the first one.
  await call(id, `/team-chat/${space}/messages`, { content: 'Hello' });
  // Two days pass, so that a report about the first day would be due if one were made up.
  now += 2 * 86_400_000;
  const read = async (address: string) => (await call(id, address.replace(':id', String(space)))).data;
  expect(await read('/private-agent-channels/:id/goals')).toMatchObject({ available: true, goals: [] });
  expect(await read('/personal-ai/:id/schedules')).toMatchObject({ jobs: [] });
  expect(await read('/personal-ai/:id/helpers')).toMatchObject({ tasks: [] });
  expect(await read('/team-memories/:id/summaries')).toEqual([]);
  expect(await read('/team-memories/:id/context-for-newcomer')).toMatchObject({ weeklySummary: null });
  const { capabilities } = await read('/personal-ai/:id/capabilities');
  // A capability without a quota gives undefined on both sides and passes, so this checks just
  // those that have one.
  for (const { quota } of capabilities) expect(quota?.remaining).toBe(quota?.limit);
  expect((await call(id, `/team-chat/${space}/usage`)).usage).toMatchObject({ billable_total_tokens: 0 });
});

test('a plan is due when the clock of its owner says so', async () => {
  const nextRuns = async (zone: string) => {
    const { data } = await call(1, '/personal-ai/11/schedules', undefined, `kovalo-zone=${zone}`);
    return (data.jobs as { id: string; nextRunAt: string }[]).map((job) => `${job.id} ${job.nextRunAt}`);
  };
  // It is Friday evening in Berlin, and Saturday morning in Tokyo. The news come on weekdays at seven.
  expect(await nextRuns('Europe/Berlin')).toContain('news 2027-03-08T06:00:00.000Z');
  // Seven on Monday, 8 March, is 06:00 UTC in Berlin, one hour ahead of UTC in winter. In Tokyo,
  // nine hours ahead, the same clock time is 22:00 UTC on Sunday.
  expect(await nextRuns('Asia/Tokyo')).toContain('news 2027-03-07T22:00:00.000Z');
  now += 7 * 3_600_000;
  // It is now 03:00 UTC on 6 March. A zone that does not exist must not break the answer: the
  // plans still come, with `prices` due an hour later.
  const later = await nextRuns('Nowhere/Land');
  expect(later).toContain('prices 2027-03-06T04:00:00.000Z');
  expect(later.join()).not.toContain('tomatoes');
});

test.each([
  ['Zoë', /^ZOEW\d{4}$/],
  ['林小雨', /^WENI\d{4}$/],
])('the invitation code of %s can be typed on every keyboard, and is its own', async (name, code) => {
  const { id } = await arrive(name);
  const { invite_code } = (await call(id, '/invite/my-code')).data;
  // The accent is dropped and a short name is filled up to four letters, so Zoë becomes ZOEW. A
  // name without Latin letters gets WENI.
  expect(invite_code).toMatch(code);
  expect((await call(0, `/invite/verify/${invite_code}`)).data).toEqual({ username: name });
});

test('a document that is sent again with its key gets its first answer again', async () => {
  const send = (key: string) => {
    const form = new FormData();
    form.append('file', new File(['Linen needs 5 days.'], 'times.md'));
    form.append('idempotency_key', key);
    return call(1, '/team-documents/11/document/upload', form);
  };
  const first = await send('a');
  now += 60_000;
  // The repeated key returns the stored first answer, even a minute later, and does not count as
  // another document. A new key is a new upload, which meets the limit, so one document remains at
  // the end.
  expect(await send('a')).toEqual(first);
  expect(await send('b')).toMatchObject({ code: 'tier_limit_exceeded' });
  expect((await call(1, '/team-documents/11/documents')).documents).toHaveLength(1);
});

test('both consoles tell the same of a post, and so does the forum', async () => {
  // The consoles ask for a token of the kind `operator` instead of `access`, hence a helper of its
  // own. The two routes also differ in shape: one has `posts` at the top, the other below `data`.
  const operate = async (address: string) => {
    const headers = { Authorization: `Bearer ${platform.tokens.issue('operator', 1)}` };
    const request = new Request(`http://kovalo.test/api/admin${address}`, { headers });
    return (await platform.fetch(request)).json();
  };
  const { posts: kept } = await operate('/community/posts?limit=100');
  const { posts: reviewed } = (await operate('/posts?limit=100')).data;
  const inForum = new Set(
    (await call(1, '/community/posts?limit=100')).data.posts.map(({ id }: { id: number }) => id),
  );
  // Without this, an empty list would let the loop pass without checking anything.
  expect(reviewed.length).toBeGreaterThan(50);
  for (const { id, status } of reviewed) {
    // Approved is the only status that shows: such a post is `active` in the other console and
    // present in the forum. Any other status means `hidden` there and absent here.
    const isShown = status === 'approved';
    expect(kept.find((post: { id: number }) => post.id === id).status).toBe(isShown ? 'active' : 'hidden');
    expect(inForum.has(id)).toBe(isShown);
  }
});

test('a period of transactions has two ends', async () => {
  const day = '2027-03-05T00:00:00.000Z';
  const ask = (query: string) => call(1, `/transactions?${query}`);
  // A start without an end is refused, and so is the reverse below, rather than being read as an
  // open period.
  expect(await ask(`startDate=${day}`)).toMatchObject({ success: false });
  expect(await ask(`endDate=${day}`)).toMatchObject({ success: false });
  const { pagination } = (await ask(`startDate=2027-03-01T00:00:00.000Z&endDate=${day}`)).data;
  expect(pagination.total).toBe(3);
});
