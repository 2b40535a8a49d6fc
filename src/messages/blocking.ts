import { useQuery } from '@tanstack/react-query';
import { apply, unlessFoundDone } from '../core/api/queries';
import { blockAPI } from '../core/api/services';
import type { Id } from './threads';

const blockedKey = (userId: Id) => ['blocked', String(userId)];

async function isBlocked(userId: Id, signal?: AbortSignal) {
  const { data } = await blockAPI.checkBlocked(userId, signal && { signal });
  return data?.iBlocked === true;
}

let lastCheck: Promise<unknown> = Promise.resolve();

/** Whether the user has blocked somebody. A list asks about one person after the other, which keeps the way free. */
export const useIsBlocked = (userId: Id) =>
  useQuery({
    queryKey: blockedKey(userId),
    queryFn: ({ signal }) => {
      const check = lastCheck.then(() => {
        signal.throwIfAborted();
        return isBlocked(userId, signal);
      });
      lastCheck = check.catch(() => {});
      return check;
    },
  });

/** Should the answer get lost, the server is asked at once: nobody waits for the checks of a list. */
async function change(userId: Id, request: Promise<unknown>, wanted: boolean) {
  await unlessFoundDone(request, async () => (await isBlocked(userId)) === wanted);
  await apply(blockedKey(userId), wanted);
}

export const blockUser = (userId: Id, reason: string) =>
  change(userId, blockAPI.blockUser(userId, reason), true);

export const unblockUser = (userId: Id) => change(userId, blockAPI.unblockUser(userId), false);
