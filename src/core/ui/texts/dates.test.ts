/*
 * Runs the date formatters in a time zone behind UTC and in one ahead of it, because a day read as
 * UTC midnight would slip back a day in the first.
 */
import { afterAll, expect, test } from 'vitest';
import { formatDate, formatDay, formatMinute, typedDay } from './dates';

const { TZ } = process.env;
afterAll(() => {
  process.env.TZ = TZ;
});

test.each(['America/Los_Angeles', 'Asia/Shanghai'])('a day stays the same day in %s', (zone) => {
  process.env.TZ = zone;
  expect(formatMinute('2027-02-01')).toBe('2027/02/01 00:00');
  expect([formatDay('2027-02-01', 'en'), formatDay('2027-02-01', 'zh')]).toEqual(['2/1/2027', '2027/2/1']);
  // In Los Angeles this instant is still 16:00 on January 31, so the UTC midnight has to be cut
  // off before the text is read.
  expect(formatDay(typedDay('2027-02-01T00:00:00.000Z'), 'en')).toBe('2/1/2027');
  expect(typedDay('2027-02-01T00:30:00.000Z')).toBe('2027-02-01T00:30:00.000Z');
  expect(formatDate(new Date(2027, 1, 1, 23, 59), true)).toBe('2027-02-01');
  expect(formatMinute('soon')).toBe('');
});
