/*
 * Row 2 fails in both cases; with 500 row 3 is never sent, with 200 it is, and the batch still
 * rejects at the end.
 */
import { expect, test, vi } from 'vitest';
import { ApiError } from '../../core/api/errors';
import { sendEach } from './sendEach';

test.each([
  ['a failure ends the batch', 500, [1, 2]],
  ['after a refusal the others have their turn', 200, [1, 2, 3]],
])('%s, which has failed', async (_, status, sent) => {
  const send = vi.fn(async (id: number | string) => {
    if (id === 2) throw new ApiError({ status });
  });
  await expect(sendEach([1, 2, 3], send)).rejects.toMatchObject({ status });
  expect(send.mock.calls.flat()).toEqual(sent);
});
