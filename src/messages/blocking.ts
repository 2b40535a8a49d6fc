/*
 * Checks, sets and lifts blocks, and keeps the answer for each user in the query cache, where
 * changes are written without a new check.
 */
import { useQuery } from '@tanstack/react-query';
import { apply } from '../core/api/queries';
import { blockAPI } from '../core/api/services';
import type { Id } from './threads';

/**
 * As a string, so 4 and "4" share one entry.
 */
const blockedKey = (userId: Id) => ['blocked', String(userId)];

async function isBlocked(userId: Id, signal?: AbortSignal) {
  const { data } = await blockAPI.checkBlocked(userId, signal && { signal });
  return data?.iBlocked === true;
}

/**
 * The end of the queue: each check starts when the one before it has settled.
 */
let lastCheck: Promise<unknown> = Promise.resolve();

/** Whether the user has blocked somebody. A list asks about one person after the other, which keeps the way free. */
export const useIsBlocked = (userId: Id) =>
  useQuery({
    queryKey: blockedKey(userId),
    queryFn: ({ signal }) => {
      const check = lastCheck.then(() => {
        // A check dropped while it was queued sends no request.
        signal.throwIfAborted();
        return isBlocked(userId, signal);
      });
      // Swallows the failure for the queue only, so the next check still runs; the query gets the
      // rejection through check.
      lastCheck = check.catch(() => {});
      return check;
    },
  });

export async function blockUser(userId: Id, reason: string) {
  await blockAPI.blockUser(userId, reason);
  await apply(blockedKey(userId), true);
}

export async function unblockUser(userId: Id) {
  await blockAPI.unblockUser(userId);
  await apply(blockedKey(userId), false);
}
