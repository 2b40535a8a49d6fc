/*
 * Runs the clock against faked device times. What it learns stays in its module, so the second
 * test starts from what the first one left.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { hearServerTime, serverTime } from './serverClock';

const HOUR = 3_600_000;
const now = Date.UTC(2027, 2, 5, 10);

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** An answer that the server has written now; its request left a device with this clock half a second ago. */
function answer(deviceTime: number, headers = {}) {
  vi.setSystemTime(deviceTime);
  hearServerTime({ date: new Date(now).toUTCString(), ...headers }, deviceTime - 500);
}

test('a clock that is right counts as it is', () => {
  answer(now + 200);
  expect(serverTime()).toBe(now + 200);
});

test('with a clock that is wrong, answers tell the time, but for those that a cache may have kept', () => {
  for (const off of [3 * HOUR, -3 * HOUR]) {
    answer(now + off);
    // A device 3 hours fast ends at now + 1500, the upper bound; one 3 hours slow ends at now.
    expect(Math.abs(serverTime() - now)).toBeLessThanOrEqual(1500);
  }
  const known = serverTime();
  // Learnt from, this date would set the time back about nine hours.
  answer(now - 3 * HOUR, { date: new Date(now - 9 * HOUR).toUTCString(), 'cache-control': 'max-age=60' });
  answer(now - 3 * HOUR, { date: undefined });
  expect(serverTime()).toBe(known);
});
