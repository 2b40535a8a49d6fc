/*
 * Puts a query that fails every time on a screen and checks that its failure counts as an echo
 * during `lookAgain`, but not in a plain `reload`.
 */
import { QueryObserver } from '@tanstack/react-query';
import { expect, test } from 'vitest';
import { ApiError } from './errors';
import { isEcho, lookAgain, queryClient, reload } from './queries';

test('only a load that follows a failed action is known as its echo', async () => {
  const screen = new QueryObserver(queryClient, {
    queryKey: ['record'],
    queryFn: () => Promise.reject(new ApiError({ status: 500 })),
  });
  // Invalidating loads only queries that somebody observes, so without this nothing would fail.
  const leave = screen.subscribe(() => {});
  await lookAgain([['record']]);
  const { error: echo } = screen.getCurrentResult();
  await reload(['record']);
  const { error } = screen.getCurrentResult();
  expect([echo, error].map((failure) => failure && isEcho(failure))).toEqual([true, false]);
  leave();
});
