/*
 * Checks which text wins when `consoleFailure` has several to choose from, and that a lost
 * connection or a plain error needs no table.
 */
import { expect, test } from 'vitest';
import { ApiError } from '../../core/api/errors';
import { consoleFailure } from './consoleFailure';

const texts = { QUOTA_FULL: '额度已满' };

// "OTHER" is missing from `texts`, so the code itself is shown; the HTML body offers neither code
// nor message, which leaves the status.
test.each([
  [{ status: 409, body: { code: 'QUOTA_FULL', message: 'Full.' } }, '额度已满'],
  [{ status: 409, body: { code: 'OTHER', message: 'Other.' } }, 'OTHER'],
  [{ status: 409, body: { message: 'Other.' } }, 'Other.'],
  [{ status: 502, body: '<html>' }, 'HTTP 502'],
  [{ lost: 'network' as const }, '网络错误，请稍后重试'],
])('the failure %j reads "%s"', (answer, text) => {
  expect(consoleFailure(new ApiError(answer), texts)).toBe(text);
});

test('a page may prefer the message, and speaks for itself', () => {
  const error = new ApiError({ status: 409, body: { code: 'OTHER', message: 'Other.' } });
  expect(consoleFailure(error, {}, ['message', 'code'])).toBe('Other.');
  expect(consoleFailure(new Error('UPGRADE_UNAVAILABLE'))).toBe('UPGRADE_UNAVAILABLE');
});
