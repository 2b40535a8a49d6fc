/*
 * Pins down the rounding of sizes and the words for measured details, including incomplete ones.
 */
import { expect, test } from 'vitest';
import { checkText, formatBytes } from './healthChecks';

// 1536 bytes are 1.5 KB, shown without decimals as 2. One byte short of a megabyte stays in KB and
// rounds up to 1024.
test.each([
  [1023, '1023 B'],
  [1536, '2 KB'],
  [1_048_575, '1024 KB'],
  [1.5 * 1024 ** 2, '1.5 MB'],
  [1024 ** 3, '1.00 GB'],
  ['much', '0 B'],
])('%j bytes read "%s"', (bytes, text) => {
  expect(formatBytes(bytes)).toBe(text);
});

const GB = 1024 ** 3;

// The id "constructor" is inherited by plain objects, so its row makes sure that the lookup finds
// only real entries.
test.each([
  ['gateway', { active: true, ready: false }, 'Running (initializing or not ready)'],
  ['gateway', null, 'Stopped or unresponsive'],
  [
    'disk',
    { totalBytes: 60 * GB, availBytes: 6 * GB, usedPercent: 90 },
    '90% used (6.00 GB free / 60.00 GB)',
  ],
  ['disk', { usedPercent: 90 }, 'Unavailable'],
  ['memory', { totalBytes: 8 * GB, usedPercent: 46 }, '46% used (8.00 GB total)'],
  [
    'memory',
    { totalBytes: 8 * GB, usedPercent: 46, swapTotalBytes: GB },
    '46% used (8.00 GB total) · Swap 0 B/1.00 GB',
  ],
  ['docker', { available: true, runningCount: 2 }, 'Docker healthy (2 running, 0 exited)'],
  ['constructor', {}, undefined],
])('the check %s that found %j says "%s"', (id, detail, text) => {
  expect(checkText({ id, detail }).found?.[0]).toBe(text);
});
