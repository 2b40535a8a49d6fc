import type { QueryKey } from '@tanstack/react-query';
import { queryClient, unlessDone } from '../core/api/queries';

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
  const answer = await unlessDone<Answer, Row[]>(request, key, (now) => {
    if (!before) return false;
    added = now?.find((row) => !before.some(({ id }) => id === row.id) && isIt(row));
    return added !== undefined;
  });
  return added ? { added } : { answer: answer as Answer };
}
