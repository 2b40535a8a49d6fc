/*
 * Checks the ages, day groups, icons and badges of notifications, with times counted back from one
 * fixed clock. The ages sit at the limits where one wording gives way to the next.
 */
import { Bell, CircleAlert, CircleCheck, MessageCircle, Star } from 'lucide-react';
import { expect, test } from 'vitest';
import { ageOf, groupByDay } from './notifications';
import { typeOf } from './notificationTypes';

/**
 * Ten minutes past midnight on 12 March 2026, local time: a row from 5 minutes ago is of today,
 * one from 20 minutes ago already of yesterday.
 */
const now = new Date(2026, 2, 12, 0, 10).getTime();
/**
 * A negative count gives a time ahead of the clock, which still has to read as just now.
 */
const minutes = (count: number, seconds = 0) => new Date(now - count * 60_000 - seconds * 1000).toISOString();
const hour = 60;
const day = 24 * hour;

test.each([
  [minutes(-5), 'Just now', '刚刚'],
  [minutes(59, 59), '59 min ago', '59 分钟前'],
  [minutes(hour), '1 h ago', '1 小时前'],
  [minutes(day), '1 d ago', '1 天前'],
  [minutes(7 * day - 1), '6 d ago', '6 天前'],
  [minutes(7 * day), 'Mar 5, 2026', '2026-03-05'],
  ['soon', '', ''],
])('the age of %s', (createdAt, english, chinese) => {
  expect(ageOf({ id: 1, createdAt }, now, 'en')).toBe(english);
  expect(ageOf({ id: 1, createdAt }, now, 'zh')).toBe(chinese);
});

// Rows 1 and 4 are both of yesterday, but row 3 from three days ago parts them, so the label
// appears twice and no row is moved.
test('neighbours of one day stand together, in the order of the server', () => {
  const rows = [minutes(5), minutes(20), minutes(25), minutes(3 * day), minutes(30)].map((createdAt, id) => ({
    id,
    createdAt,
  }));
  const days = groupByDay(rows, now, 'en').map(({ label, rows }) => [label, rows.map(({ id }) => id)]);
  expect(days).toEqual([
    ['Today', [0]],
    ['Yesterday', [1, 2]],
    ['Mar 9, 2026', [3]],
    ['Yesterday', [4]],
  ]);
});

test.each([
  ['comment_liked', MessageCircle, 'Comment liked'],
  ['dispute_resolved', CircleAlert, 'Dispute resolved'],
  ['task_completed', CircleCheck, 'Task completed'],
  ['review_received', Star, 'New review'],
  ['task_applied', Bell, 'Task application'],
  // What nobody knows counts as news of the system.
  ['new_comment', MessageCircle, 'System'],
  [undefined, Bell, 'System'],
])('the icon and the badge of %s', (type, Icon, badge) => {
  const { Icon: icon, text } = typeOf(type);
  expect(icon).toBe(Icon);
  expect(text[0]).toBe(badge);
});
