import type { QueryKey } from '@tanstack/react-query';
import { statusOf } from '../core/api/errors';
import { queryClient, unlessDone } from '../core/api/queries';

/**
 * Waits for a request that adds a record to a list. When no clear answer came, the list tells whether the record is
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
    const isUnclear = statusOf(error) === 0 || statusOf(error) >= 500;
    const isNew = ({ id }: Row) => !before?.some((known) => known.id === id);
    if (before && isUnclear) added = now?.find((row) => isNew(row) && isIt(row));
    return added !== undefined;
  });
  return added ? { added } : { answer: answer as Answer };
}
