import { QueryObserver } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { ApiError } from './errors';
import { isEcho, lookAgain, queryClient, reload, unlessDone } from './queries';

const lost = new ApiError({ lost: 'network' });
const refused = (status: number) => new ApiError({ status, body: { success: false } });

test.each([
  ['a lost answer to a change that was made', lost, 'old', 'new', true],
  ['trouble after the change was made', refused(502), 'old', 'new', true],
  ['a lost answer, and no change', lost, 'old', 'old', false],
  ['a lost answer, where it was so before', lost, 'new', 'new', false],
  ['a refusal, where somebody else made the change', refused(409), 'old', 'new', false],
  ['an answer that says no', refused(200), 'old', 'new', false],
  ['a deletion of what an earlier press has deleted', refused(404), 'old', 'new', true],
  ['a refusal of what only an earlier try can have done', refused(409), 'old', 'new', true, true],
])('%s', async (_, error, before, today, isDone, onlyHere = false) => {
  const key = ['record'];
  queryClient.setQueryData(key, before);
  const screen = new QueryObserver(queryClient, { queryKey: key, queryFn: () => today });
  const leave = screen.subscribe(() => {});
  const change = unlessDone(Promise.reject(error), key, (record) => record === 'new', onlyHere);
  await (isDone ? expect(change).resolves.toBeUndefined() : expect(change).rejects.toBe(error));
  expect(queryClient.getQueryData(key)).toBe(today);
  leave();
});

/** A record on the screen, which the server refuses to give again. */
function showRecord() {
  const load = vi.fn(() => Promise.reject(refused(500)));
  queryClient.setQueryData(['record'], 'old');
  const screen = new QueryObserver(queryClient, { queryKey: ['record'], queryFn: load });
  return { load, screen, leave: screen.subscribe(() => {}) };
}

test('an action after the session has ended fails alone: no record is asked for', async () => {
  const { load, leave } = showRecord();
  load.mockClear();
  const ended = refused(401);
  await expect(unlessDone(Promise.reject(ended), ['record'], () => true)).rejects.toBe(ended);
  expect(load).not.toHaveBeenCalled();
  leave();
});

test('only a load that follows a failed action is known as its echo', async () => {
  const { screen, leave } = showRecord();
  const failures = [];
  for (const load of [lookAgain, reload]) {
    await load(['record']);
    failures.push(screen.getCurrentResult().error);
  }
  expect(failures.map((error) => error && isEcho(error))).toEqual([true, false]);
  leave();
});
