/*
 * Checks the wording of message ages, days, block notices and excerpts against one fixed local
 * time, so the results do not depend on when the tests run.
 */
import { expect, test } from 'vitest';
import { blockNotice, dayLabel, excerpt, timeLabel } from './messageRules';

/**
 * Months count from zero, so this is 5 March 2026, one minute past midnight: two minutes earlier
 * is already yesterday.
 */
const now = new Date(2026, 2, 5, 0, 1).getTime();
const minute = 60_000;

test.each([
  [undefined, ''],
  [-5 * minute, 'Just now'],
  [minute - 1, 'Just now'],
  [59 * minute, '59minutes'],
  [60 * minute, '1hours'],
  [7 * 24 * 60 * minute - 1, '6days'],
  [7 * 24 * 60 * minute, '2026/2/26'],
])('%s ms ago: %s', (ago, label) => expect(timeLabel(ago && now - ago, now)).toBe(label));

test.each([
  [new Date(2026, 2, 5), 'Today'],
  [new Date(2026, 2, 4, 23, 59), 'Yesterday'],
  [new Date(2026, 2, 4), 'Yesterday'],
  [new Date(2026, 2, 3, 23, 59), '3月3日'],
  [new Date(2025, 2, 5), '3月5日'],
  [undefined, ''],
])('%s is written as %j', (day, label) => expect(dayLabel(day, now)).toBe(label));

test.each([
  ['You have blocked this user.', 'You have blocked this user (to chat, please unblock first)'],
  ['The other party refused: rejected.', 'The other party refused to receive your messages'],
  ['The message was rejected.', 'The message was rejected.'],
  ['The message is empty.', ''],
])('"%s" puts "%s" above the text box', (refusal, notice) => expect(blockNotice(refusal)).toBe(notice));

// Each bee takes two UTF-16 units, so cutting by units at 2 would leave one bee instead of two.
test('an excerpt cuts no character in two', () => {
  expect(excerpt('🐝🐝🐝', 2)).toBe('🐝🐝');
  expect(excerpt('', 2)).toBe('[Image/File]');
});
