/*
 * Gives `sessionIsOver` the failures that a renewal can end with, and pins which of them end the
 * session.
 */
import { expect, test } from 'vitest';
import { ApiError } from './errors';
import { sessionIsOver } from './renewal';

/**
 * Ends a session below status 500 unless that is 429; a 401 needs no such body.
 */
const refusal = { success: false };

test.each([
  ['is over', { status: 401 }],
  ['is over', { status: 403, body: refusal }],
  ['is over', { status: 200, body: refusal }],
  ['goes on', { status: 429, body: refusal }],
  ['goes on', { status: 500, body: refusal }],
  // The pages of servers on the way.
  ['goes on', { status: 403, body: '<h1>Forbidden</h1>' }],
  ['goes on', { status: 404, body: { message: 'no Route matched' } }],
  ['goes on', { status: 408 }],
  ['goes on', { lost: 'network' as const }],
])('a session %s after a renewal that ended with %j', (outcome, answer) => {
  expect(sessionIsOver(new ApiError(answer)) ? 'is over' : 'goes on').toBe(outcome);
});
