/*
 * Checks the credit a running Pro plan is worth, the prices that follow from it, and the sentences
 * both kinds of space build from them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { textIn } from '../../core/session/texts';
import { planChange, remainingCredit } from './planPrices';
import { channelTexts, groupTexts } from './planTexts';

// The clock stands at 20 March 2027, 15:00 local time (months count from 0), since the credit
// depends on today's date.
beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 2, 20, 15) }));
afterEach(() => void vi.useRealTimers());

/** A plan that began so many days before today, at 9 in the morning. */
const plan = (tier: string, daysAgo = 0) => ({
  tier,
  tierStartDate: new Date(2027, 2, 20 - daysAgo, 9).toISOString(),
});

// Days count up to last midnight. A start 11 days ago at 9:00 lies 10 days and 15 hours before it,
// so 10 are gone: 20 / 30 × 29 = 19.33, rounded to 19, and Max costs 59 − 19 = 40.
test.each([
  ['today', plan('pro'), 29, 30],
  ['11 days ago: ten are over', plan('pro', 11), 19, 40],
  ['a month ago', plan('pro', 31), 0, 59],
  ['tomorrow', plan('pro', -1), 29, 30],
  ['on no known day', { tier: 'pro' }, 0, 59],
])('a Pro plan that began %s counts for Max', (_, before, credit, charge) => {
  expect(remainingCredit(before)).toBe(credit);
  expect(planChange(before, 'max')).toMatchObject({ charge, offset: credit });
});

// Max to Pro costs the full 29, because only the way from Pro to Max looks at the credit.
test('nothing else counts', () => {
  expect(remainingCredit(plan('free'))).toBe(0);
  expect(planChange(plan('free'), 'max').charge).toBe(59);
  expect(planChange(plan('max'), 'pro').charge).toBe(29);
});

test('a channel and a group ask in words of their own', () => {
  const [english, chinese] = [channelTexts(textIn('en'), false), channelTexts(textIn('zh'), false)];
  const upgrade = planChange(plan('pro'), 'max');
  expect(english.question(upgrade)).toBe(
    'Upgrade Pro → Max: Offset US$29, actual payment US$30.\n\nConfirm upgrade?',
  );
  expect(chinese.payment(upgrade)).toBe('实际支付: 30 USD (已抵扣 29 USD)');
  expect(english.question(planChange(plan(''), 'pro'))).toBe(
    'Switch to PRO: US$29/month.\n\nConfirm subscription?',
  );
  expect(groupTexts.question(planChange(plan('max'), 'pro'))).toBe(
    'Upgrade to PRO: US$29/month.\n\nConfirm upgrade?',
  );
  expect(groupTexts.question(planChange(plan('pro'), 'free'))).toMatch(/^Downgrade to Basic/);
});
