/*
 * Pins down the wording of the quota texts and the fallback alert around one fixed moment. Times
 * are written as distances from that moment, and most cases pass it in as the present, so results
 * don't depend on when the tests run. The summary cases go through readCapabilities first, which
 * fills in the parts that their short records leave out.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import { readCapabilities } from '../records';
import { currentFallbackAlert } from './fallbackAlert';
import { capabilitySummaryText, formatQuotaReset, quotaLeftText, resetCardText } from './quotaTexts';

const now = Date.parse('2026-03-05T12:00:00Z');
const minute = 60_000;
const day = 24 * 60 * minute;
const at = (ahead: number) => new Date(now + ahead).toISOString();
const t = textIn('en');

// One second rounds up to a minute. In the fifth case 2,970 minutes make 2 days and 1 hour, and
// the other 30 minutes show only in the clock time.
test.each([
  [1000, 'en', 'Resets in about 1 minute (12:00)'],
  [60 * minute, 'en', 'Resets in about 1 hour (13:00)'],
  [125 * minute, 'zh', '约 2 小时 5 分钟后恢复（14:05）'],
  [day, 'en', 'Resets in about 1 day (Mar 6, 12:00)'],
  [2 * day + 90 * minute, 'zh', '约 2 天 1 小时后恢复（3月7日 13:30）'],
  [0, 'zh', '即将恢复'],
] as const)('a reset in %i ms', (ahead, language, text) => {
  // The fixed zone keeps the clock times the same on every machine.
  expect(formatQuotaReset(at(ahead), language, now, 'UTC')).toBe(text);
});

test('a reset without a readable time says nothing', () => {
  expect([undefined, 'soon'].map((time) => formatQuotaReset(time))).toEqual(['', '']);
});

// Three ends within milliseconds fall on one date and merge, so no count is repeated. In the last
// case the groups keep their given order, and the fourth becomes the ellipsis.
test.each([
  [0, [{ expiresAt: at(day), count: 2 }], '5-hour reset cards: 0'],
  [2, null, '5-hour reset cards: 2'],
  [3, [1, 2, 3].map((ms) => ({ expiresAt: at(ms), count: 1 })), '5-hour reset cards: 3 · expire 5 Mar'],
  [2, [null, { expiresAt: '', count: 2 }], '5-hour reset cards: 2 · no expiry'],
  [
    9,
    [9, 1, 5, 7].map((days, index) => ({ expiresAt: at(days * day), count: index + 1 })),
    '5-hour reset cards: 9 · 1 expire 14 Mar, 2 expire 6 Mar, 3 expire 10 Mar…',
  ],
])('%i reset cards: %j', (count, groups, text) => {
  // The cast lets null and incomplete groups past the type, as a server might send them.
  expect(resetCardText('five_hour', count, groups as [], 'en')).toBe(text);
});

test('what is left reads in the unit of the quota', () => {
  const quotas = [
    { remaining: 90, limit: 3600, unit: 'second' },
    { remaining: 3, limit: 10, unit: 'request' },
  ];
  expect(quotas.map((quota) => quotaLeftText(quota, t))).toEqual([
    '1 of 60 min left',
    '3 of 10 searches left',
  ]);
});

/**
 * 160 of 200 used is 80 percent, enough to be worth a summary.
 */
const image = { capability: 'image', mode: 'platform', quota: { remaining: 40, limit: 200, unit: 'image' } };

// The first record also has a nearly used image quota, which shows that a working chat model comes
// first. A limit of 0 counts as nothing used.
test.each([
  [{ chatCustom: { custom: { status: 'ok' } }, capabilities: [image] }, 'AI chat: custom model'],
  [{ chat: { windows: { five_hour: { percent: 12 }, week: { percent: 80 } } } }, 'AI usage 80%'],
  [{ capabilities: [null, image] }, 'Image 40/200'],
  [{ capabilities: [{ ...image, quota: { remaining: 0, limit: 0 } }] }, ''],
  [{ capabilities: [{ ...image, mode: 'custom' }] }, 'Image: custom model'],
])('the summary of %j', (record, text) => {
  const snapshot = readCapabilities(record);
  expect(snapshot && capabilitySummaryText(snapshot, t)).toBe(text);
});

// The third case has a recent lastFallbackAt that the inactive alert must override; the fourth is
// an hour past the day.
test.each([
  [
    { fallbackAlert: { active: true, at: at(-minute), reason: 'rate_limited' } },
    /^Your custom model hit a rate limit/,
  ],
  [{ lastFallbackAt: at(-minute) }, /^Your custom model did not complete the reply/],
  [{ fallbackAlert: { active: false }, lastFallbackAt: at(-minute) }, undefined],
  [{ lastFallbackAt: at(-25 * 60 * minute) }, undefined],
])('the alert of %j', (custom, text) => {
  const alert = currentFallbackAlert(custom, t, now);
  // The patterns fix only the start of a sentence, since the time in it is written in the device's
  // own format.
  if (text) expect(alert).toMatch(text);
  else expect(alert).toBeUndefined();
});
