/*
 * Sends payments, posts and a switch through `apiClient` to a mocked server, and checks which
 * requests arrive and when the person is asked first. A test fills `answers` before it sends; the
 * handler takes one for each request and notes the body in `sent`. Questions are answered through
 * `press`, which clicks a button by its name. The clock stands still until a test moves it, so the
 * age of an open wish is exact.
 */
import { useQuery } from '@tanstack/react-query';
import { cleanup, screen } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { removeStored } from '../session/storage';
import { forgetUnsentTexts } from '../session/unsentTexts';
import { apiClient } from './clients';
import type { Wish } from './sendOnce';

/**
 * "lost" breaks the connection. Of an object, `status` becomes the HTTP status, 200 if there is
 * none, and stays in the body too.
 */
type Answer = 'lost' | { status?: number; [field: string]: unknown };

/** What arrives at the server, and what it answers, one after the other; then only successes. */
let sent: Record<string, unknown>[];
let answers: Answer[];
/**
 * Waits until the button is there, so it can be called while the question is still on its way.
 */
let press: (name: string) => Promise<void>;

beforeEach(() => {
  // Only `Date` is faked: requests and the waiting of `findBy` need timers that run.
  vi.useFakeTimers({ toFake: ['Date'] });
  signInAs('Mira');
  const { user } = show(<p>Page</p>);
  press = async (name) => user.click(await screen.findByRole('button', { name }));
  sent = [];
  answers = [];
  server.use(
    http.post('*/api/payments', async ({ request }) => {
      // Noted before the answer is chosen, so a request whose answer gets lost counts as arrived.
      sent.push((await request.json()) as Record<string, unknown>);
      const answer = answers.shift() ?? { success: true };
      if (answer === 'lost') return HttpResponse.error();
      return HttpResponse.json(answer, { status: answer.status ?? 200 });
    }),
  );
});
afterEach(() => void vi.useRealTimers());

const rows = ['20 USD to Anna'];
/**
 * Without an `idempotencyKey` an unclear wish has no id to repeat, so an equal one asks at any
 * age. Tests about ids pass one in `more`.
 */
const wishOf = (to: string, more: Partial<Wish> = {}) => ({
  name: `10 USD to ${to}`,
  newest: async () => rows,
  ...more,
});

/** Gives what becomes of it: "done", or the text that the person reads. */
const pay = (to: string, more?: Partial<Wish>) =>
  apiClient.pay('/payments', { to }, wishOf(to, more)).then(
    () => 'done',
    (error) => error.lost ?? error.message,
  );

test('what got no answer goes out again only once the person has seen how things stand', async () => {
  answers = ['lost'];
  const text = await apiClient
    .pay('/payments', { to: 'Carl' }, wishOf('Carl'))
    .catch((error) => error.message);
  expect(text).toMatch(/^No answer came\. This may have been done\./);

  // The order matters: "Cancel" sends nothing and leaves the wish open, so the second round is
  // asked again. Only "Send again" brings the count to 2.
  for (const [way, outcome, count] of [
    ['Cancel', 'cancelled', 1],
    ['Send again', 'done', 2],
  ] as const) {
    const again = pay('Carl');
    await screen.findByText(/“10 USD to Carl”.*• 20 USD to Anna/s);
    await press(way);
    expect(await again).toBe(outcome);
    expect(sent).toHaveLength(count);
  }
  // It has ended: an equal payment is another one.
  expect(await pay('Carl')).toBe('done');
});

test('"It is there" ends the matter, and nothing is sent', async () => {
  answers = ['lost'];
  await pay('Carl');
  const again = pay('Carl');
  await press('It is there');
  expect(await again).toBe('done');
  expect(sent).toHaveLength(1);
  expect(await pay('Carl')).toBe('done');
});

test('something else asks about what got no answer, once', async () => {
  answers = ['lost'];
  await pay('Carl');
  // The question has to come even if the newest rows can't be loaded; it then says so.
  const other = pay('Bob', { newest: () => Promise.reject(new Error()) });
  await screen.findByText(/“10 USD to Carl”.*could not be loaded/s);
  await press('Send “10 USD to Bob”');
  expect(await other).toBe('done');
  expect(await pay('Dora')).toBe('done');
  // Another person's money is another matter, and was never asked about.
  const same = pay('Carl');
  await press('Send again');
  expect(await same).toBe('done');
  expect(sent.map(({ to }) => to)).toEqual(['Carl', 'Bob', 'Dora', 'Carl']);
});

test('what is for somebody else is another matter', async () => {
  answers = ['lost'];
  await pay('Carl', { of: 'Carl' });
  // No button is pressed here, so a question would leave this waiting until the test times out.
  expect(await pay('Bob', { of: 'Bob' })).toBe('done');
});

test('a new tab asks about a payment as well, after a sign-out without its amount', async () => {
  answers = ['lost'];
  await pay('Carl', { idempotencyKey: { expectedAmount: 10 } });
  // Stands for a new tab: what it may know of the payment has to come from `localStorage`.
  sessionStorage.clear();
  // The first round is asked with the full name and then signs out, which strips the wish of it.
  // The second round therefore finds the same wish as "Payment". "Cancel" keeps it open in
  // between.
  for (const name of ['10 USD to Carl', 'Payment']) {
    const other = pay('Bob');
    await screen.findByText(new RegExp(`“${name}”`));
    await press('Cancel');
    await other;
    removeStored('userId');
    forgetUnsentTexts();
    expect(Object.values(localStorage).join()).not.toMatch(/Carl|expectedAmount/);
    signInAs('Mira');
  }
});

test('a tab that calls a payment unanswered asks about it, though another one has ended it', async () => {
  answers = ['lost'];
  await pay('Carl');
  // As the other tab leaves it.
  localStorage.clear();
  signInAs('Mira');
  const again = pay('Carl');
  await press('It is there');
  await again;
  expect(sent).toHaveLength(1);
});

test('what was refused here and paid in another tab is paid anew', async () => {
  answers = [{ success: false, status: 402 }];
  await pay('Carl', { idempotencyKey: { key: 'first' } });
  // As the other tab leaves it.
  localStorage.clear();
  signInAs('Mira');
  // A refused wish less than a day old would lend its id "first" to this try. The other tab has
  // paid with that id, so "second" must go out, or the server could take it for the payment
  // already made.
  expect(await pay('Carl', { idempotencyKey: { key: 'second' } })).toBe('done');
  expect(sent.map(({ key }) => key)).toEqual(['first', 'second']);
});

test.each([
  ['is younger', 0, ['It is there']],
  ['is older', -5000, ['Send again']],
  ['nobody can tell', undefined, []],
])('what stands out after a lost answer fits an own order that %s', async (_, age, ways) => {
  // The clock stands still, so an age of 0 gives the very time at which the payment was sent, and
  // that already counts as younger.
  const latest = age === undefined ? {} : { latest: Date.now() + age };
  answers = ['lost'];
  // Copies the rows, because `Object.assign` would otherwise leave `latest` on the array that all
  // tests share.
  const more = { newest: async () => Object.assign([...rows], latest) };
  await pay('Carl', more);
  const again = pay('Carl', more);
  const isBlack = ({ className }: Element) => className.includes('text-white');
  await screen.findByRole('alertdialog');
  const black = screen.getAllByRole('button').filter(isBlack);
  expect(black.map(({ textContent }) => textContent)).toEqual(ways);
  await press('Cancel');
  await again;
});

const refusal = (status: number, code: string) => ({ success: false, status, code });
const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

/** Sends the same again and again, with a new id each time, and gives the ids that arrive. */
async function idsOf(verb: 'post' | 'pay', presses: [later: number, press?: string | undefined][]) {
  // The index of a press is its id, so a number in the result names the press that made it.
  // `later` counts from the press before, not from the start.
  for (const [key, [later, button]] of presses.entries()) {
    vi.setSystemTime(Date.now() + later);
    const wish = wishOf('Carl', { idempotencyKey: { key } });
    // Refusals and lost answers are part of the plan; only what arrives is compared.
    const answer = apiClient[verb]('/payments', { to: 'Carl' }, wish).catch(() => {});
    if (button) await press(button);
    await answer;
  }
  return sent.map(({ key }) => key);
}

// In the first row the 429 and the lost answer both keep id 0. The third press is within ten
// minutes and repeats it without a question; QUOTE_CHANGED ends the wish, so the fourth brings its
// own id 3. "Within a day" ends at 11 minutes + a day - 12 minutes, one minute short of the limit,
// counted from the first try. In the last row press 1 sends nothing, so its id is missing from [0,
// 2].
test.each<[string, 'post' | 'pay', Answer[], Parameters<typeof idsOf>[1], ids: number[]]>([
  [
    'a payment keeps its id until the server has ended it',
    'pay',
    [refusal(429, 'SLOW_DOWN'), 'lost', refusal(409, 'QUOTE_CHANGED')],
    [[0], [0], [0], [0]],
    [0, 0, 0, 3],
  ],
  [
    'a payment that the server has at another price is asked about again',
    'pay',
    ['lost', refusal(409, 'IDEMPOTENCY_CONFLICT')],
    [[0], [0], [0, 'Send again']],
    [0, 0, 0],
  ],
  ['what was refused goes out with a new id', 'post', [refusal(429, 'SLOW_DOWN')], [[0], [0]], [0, 1]],
  [
    'unless an earlier try may have been done',
    'post',
    ['lost', refusal(429, 'SLOW_DOWN')],
    [[0], [0], [0]],
    [0, 0, 0],
  ],
  [
    'within a day "Send again" repeats the request',
    'pay',
    ['lost', 'lost'],
    [[0], [11 * MINUTE, 'Send again'], [DAY - 12 * MINUTE, 'Send again']],
    [0, 0, 0],
  ],
  [
    'a clock that was put back hides no question',
    'pay',
    ['lost'],
    [[0], [-5 * MINUTE, 'Send again']],
    [0, 0],
  ],
  ['after a day it is a new one', 'pay', ['lost'], [[0], [DAY, 'Send again'], [0]], [0, 1, 2]],
  ['"It is there" ends the request', 'pay', ['lost'], [[0], [11 * MINUTE, 'It is there'], [0]], [0, 2]],
])('%s', async (_, verb, lost, presses, ids) => {
  // A copy, since the handler shifts answers out of the array.
  answers = [...lost];
  expect(await idsOf(verb, presses)).toEqual(ids);
});

// For a payment, an answer counts only with a truthy `success` or an object among its values. So
// `{}` is treated as lost, while `{ data: { id: 7 } }` is the new record. A post takes any answer
// that isn't an error. The 500 leaves open whether the deed was done, the 409 does not.
test.each<[string, 'post' | 'pay', Answer, asks: boolean]>([
  ['an answer without an envelope', 'post', { id: 7 }, false],
  ['an empty word about money', 'pay', {}, true],
  ['the new record of a payment', 'pay', { data: { id: 7 } }, false],
  ['a refusal', 'pay', { success: false, status: 409 }, false],
  ['a server that broke down after the deed', 'post', { success: false, status: 500, message: 'Oh.' }, true],
])('after %s to a %s the next press asks: %s', async (_, verb, answer, asks) => {
  answers = [answer];
  const send = () =>
    apiClient[verb]('/payments', { to: 'Carl' }, wishOf('Carl')).catch((error) => error.message);
  const text = await send();
  if (typeof answer === 'object' && answer.message) expect(text).toMatch(/^Oh\. This may have been done\./);
  const again = send();
  // Fails both ways: a missing question leaves no button to find, and an unexpected one keeps
  // `again` from ending.
  if (asks) await press('Send again');
  await again;
  expect(sent).toHaveLength(2);
});

test('an equal press joins the request that is on its way, and another one waits for it', async () => {
  // All three start before any answer is there. Two requests for three results show that the
  // second shares the first one's outcome.
  const [first, same, other] = [pay('Carl'), pay('Carl'), pay('Bob')];
  expect(await Promise.all([first, same, other])).toEqual(['done', 'done', 'done']);
  expect(sent.map(({ to }) => to)).toEqual(['Carl', 'Bob']);
});

/**
 * Keeps the record on the screen: `lookAgain` reloads only what is observed, and `wasReadSince`
 * looks at active queries alone.
 */
function Like() {
  const { data } = useQuery({ queryKey: ['likes'], queryFn: () => apiClient.get<number>('/likes') });
  return <p>{data?.data} likes</p>;
}

test('a switch whose answer got lost waits for the record that tells', async () => {
  let likes = 0;
  let isDown = false;
  server.use(
    http.get('*/api/likes', () => (isDown ? HttpResponse.error() : HttpResponse.json({ data: likes }))),
    http.post('*/api/like', () => {
      // Counts before it fails: the first like is done and only its answer is lost.
      likes += 1;
      return likes === 1 ? HttpResponse.error() : HttpResponse.json({});
    }),
  );
  cleanup();
  show(<Like />);
  await screen.findByText('0 likes');
  const like = () =>
    apiClient.toggle('/like', ['likes']).then(
      () => 'done',
      ({ message }) => message,
    );
  // Only reading breaks down; the switch itself can still be reached.
  isDown = true;
  expect(await like()).toBe('');
  expect(await like()).toMatch(/^How things stand could not be loaded/);
  isDown = false;
  // The read has to be later than the lost answer, not equal to it, and the clock doesn't move by
  // itself.
  vi.setSystemTime(Date.now() + 1);
  expect(await like()).toMatch(/^This is up to date now/);
  await screen.findByText('1 likes');
  // The record has been read since, so this press is sent, as the second like.
  expect(await like()).toBe('done');
});
