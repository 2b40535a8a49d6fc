/*
 * Pins down the viewer's rules against one fixed moment, `now`, so the results depend on neither
 * the real clock nor a server. The first two tables check the clock text and the idle limit
 * directly; the last feeds whole situations to `viewerLines` and compares just the texts, in
 * order.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import type { BrowserTakeover } from './takeovers';
import { countdown, isIdle, viewerLines } from './viewerRules';

const second = 1000;
const now = Date.parse('2027-01-05T10:00:00Z');
/**
 * A negative count gives a moment in the future: `ago(-125)` lies 125 seconds after `now`.
 */
const ago = (seconds: number) => new Date(now - seconds * second).toISOString();

// 59.2 seconds round up to 60 and so read 1:00, not 0:60. A missing end reads 0:00 in each case.
test.each([
  [125, '2:05'],
  [59.2, '1:00'],
  [-4, '0:00'],
])('%d seconds before the end the clock reads %s', (left, text) =>
  expect([countdown(ago(-left), now), countdown(undefined, now)]).toEqual([text, '0:00']),
);

// The limit itself counts as idle: 180 quiet seconds warn, 179 do not.
test.each([
  [{}, 180, true],
  [{}, 179, false],
  [{ mode: 'view' }, 999, false],
  [{ status: 'expired' }, 999, false],
])('of %j after %d quiet seconds the viewer warns: %s', (item, quiet, warns) =>
  expect(isIdle({ takeoverId: 'a', ...item }, now - quiet * second, now)).toBe(warns),
);

/**
 * A calm desktop situation that yields no lines; each case overrides what it is about.
 */
const situation = (item: Partial<BrowserTakeover>, more: object = {}) => ({
  item: { takeoverId: 'a', ...item },
  connection: 'connected' as const,
  failure: '',
  idle: false,
  now,
  mobile: false,
  upright: false,
  ...more,
});

// An ended view silences failure and connection, while an open one on a desktop stacks its lines.
// On a phone the idle line displaces the rotation tip.
test.each([
  [situation({}), []],
  [
    situation({ status: 'later' }, { connection: 'disconnected', failure: 'Please retry.' }),
    ['Browser viewing has ended.'],
  ],
  [situation({ status: 'ended', endReason: 'vm_unreachable' }), [expect.stringMatching(/^Your AI computer/)]],
  [situation({ openedAt: ago(9) }, { connection: 'connecting' }), ['Connecting to your AI browser…']],
  [
    situation({ origin: 'owner', createdAt: ago(5) }, { connection: 'connecting' }),
    ['Starting your AI browser… (about 10 seconds)'],
  ],
  [
    situation({}, { connection: 'disconnected', failure: 'Please retry.', idle: true, upright: true }),
    [
      'Please retry.',
      expect.stringMatching(/^Connection interrupted/),
      expect.stringMatching(/^Are you still/),
    ],
  ],
  [situation({}, { mobile: true, idle: true, upright: true }), [expect.stringMatching(/^Still there/)]],
  [situation({}, { mobile: true, upright: true }), ['Rotate your phone for a clearer view']],
])('%j is told as %j', (given, texts) =>
  expect(viewerLines(given, textIn('en')).map(({ text }) => text)).toEqual(texts),
);
