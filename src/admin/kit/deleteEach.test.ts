/*
 * Runs `deleteEach` twice against changing statuses to show that a second press can finish a
 * broken batch.
 */
import { expect, test, vi } from 'vitest';
import { ApiError } from '../../core/api/errors';
import { deleteEach } from './deleteEach';

test('a batch that broke off can be finished: what is gone counts as deleted', async () => {
  const statuses = new Map([
    [2, 404],
    [3, 500],
  ]);
  const send = vi.fn(async (id: number | string) => {
    const status = statuses.get(Number(id));
    if (status) throw new ApiError({ status });
  });
  await expect(deleteEach([1, 2, 3, 4], send)).rejects.toMatchObject({ status: 500 });
  // Row 2 passes with its 404, row 3 throws, and row 4 is never sent.
  expect(send).toHaveBeenCalledTimes(3);
  statuses.delete(3);
  await expect(deleteEach([2, 3, 4], send)).resolves.toEqual({});
});
