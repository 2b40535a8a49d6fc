/*
 * Checks which failures the loggers write to the console, and that they throw each one on, logged
 * or not.
 */
import { expect, test, vi } from 'vitest';
import { ApiError, isFromPlatform } from './errors';
import { logBreakdown, logFailure } from './logFailure';

/**
 * `refused` is a "no" by its status 200 and the platform's word by its `success`; `forbidden` is
 * only the latter, by its 403. `calledOff` stands in no list below, since a cancelled request
 * isn't logged.
 */
const answers = {
  refused: new ApiError({ status: 200, body: { success: false } }),
  forbidden: new ApiError({ status: 403, body: { message: 'Not yours.' } }),
  broken: new ApiError({ status: 502, body: '<html>' }),
  lost: new ApiError({ lost: 'network' }),
  calledOff: new ApiError({ lost: 'cancelled' }),
};

test.each<[string, (error: unknown) => never, (keyof typeof answers)[]]>([
  ['every failure', logFailure('tag'), ['refused', 'forbidden', 'broken', 'lost']],
  ['what is no refusal', logBreakdown('tag'), ['forbidden', 'broken', 'lost']],
  ['what is no answer', logBreakdown('tag', isFromPlatform), ['broken', 'lost']],
])('the console names %s', (_, log, named) => {
  const seen: unknown[] = [];
  vi.spyOn(console, 'error').mockImplementation((_tag, error) => seen.push(error));
  for (const error of Object.values(answers)) expect(() => log(error)).toThrow(error);
  expect(seen).toEqual(named.map((name) => answers[name]));
});
