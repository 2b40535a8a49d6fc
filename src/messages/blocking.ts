import { useQuery } from '@tanstack/react-query';
import { apply, unlessDone } from '../core/api/queries';
import { blockAPI } from '../core/api/services';
import type { Id } from './threads';

const blockedKey = (userId: Id) => ['blocked', String(userId)];

let lastCheck: Promise<unknown> = Promise.resolve();

/** Whether the user has blocked somebody. A list asks about one person after the other, which keeps the way free. */
export const useIsBlocked = (userId: Id) =>
  useQuery({
    queryKey: blockedKey(userId),
    queryFn: ({ signal }) => {
      const check = lastCheck.then(async () => {
        signal.throwIfAborted();
        const { data } = await blockAPI.checkBlocked(userId, { signal });
        return data?.iBlocked === true;
      });
      lastCheck = check.catch(() => {});
      return check;
    },
  });

async function change(userId: Id, request: Promise<unknown>, isBlocked: boolean) {
  const key = blockedKey(userId);
  await unlessDone(request, key, (record) => record === isBlocked);
  await apply(key, isBlocked);
}

export const blockUser = (userId: Id, reason: string) =>
  change(userId, blockAPI.blockUser(userId, reason), true);

export const unblockUser = (userId: Id) => change(userId, blockAPI.unblockUser(userId), false);
