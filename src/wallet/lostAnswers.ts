import type { QueryKey } from '@tanstack/react-query';
import { statusOf, wasRefused } from '../core/api/errors';
import { queryClient, unlessDone } from '../core/api/queries';

/** No good answer came, but the server may have done what it was asked for. */
export function isUnclear(error: unknown) {
  const status = statusOf(error);
  return !wasRefused(error) && (status < 400 || status >= 500);
}

/**
 * Waits for a request that adds a record to a list. When no good answer came, the list tells whether the record is
 * there all the same: nobody should send dollars again for want of an answer. Gives the answer, or else that record.
 */
export async function unlessAdded<Answer, Row extends { id?: string | number }>(
  request: Promise<Answer>,
  key: QueryKey,
  isIt: (row: Row) => boolean,
): Promise<{ answer: Answer } | { added: Row }> {
  const before = queryClient.getQueryData<Row[]>(key);
  let added: Row | undefined;
  const answer = await unlessDone<Answer, Row[]>(request, key, (now, error) => {
    if (!before || !isUnclear(error)) return false;
    added = now?.find((row) => !before.some(({ id }) => id === row.id) && isIt(row));
    return added !== undefined;
  });
  return added ? { added } : { answer: answer as Answer };
}
