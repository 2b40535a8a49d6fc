/*
 * Reads and changes whether the viewer follows a user, with one cached answer per pair of viewer
 * and user. Reading goes through the query; a change goes to the server first and then into the
 * cache.
 */
import { useQuery } from '@tanstack/react-query';
import { statusOf } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { apply } from '../../core/api/queries';
import { followAPI } from '../../core/api/services';
import { useSession } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';

/** Whether the signed-in user follows another one. */
export function useFollow(userId: string) {
  const viewer = useSession((state) => userIdOf(state.user));
  // With the viewer in the key, the answer for one account isn't shown to the next.
  const key = ['follow', viewer, userId];
  const { data, isFetching, refetch } = useQuery({
    queryKey: key,
    enabled: viewer !== '' && userId !== '' && viewer !== userId,
    queryFn: async () => {
      try {
        const answer = await followAPI.checkFollow<unknown>(userId);
        return 'isFollowing' in answer && answer.isFollowing === true;
      } catch (error) {
        // A viewer whose session isn't accepted counts as not following.
        if (statusOf(error) === 401) return false;
        return logFailure('Failed to check follow status:')(error);
      }
    },
  });

  // `refetch` would swallow an error without `throwOnError`, and a press would act on the old
  // value.
  return {
    key,
    following: data ?? false,
    checking: isFetching,
    /** Asks the server again; fails when it gives no answer. */
    check: async () => (await refetch({ throwOnError: true })).data ?? false,
    async change(follow: boolean) {
      // If this fails, the cached state stays as it was.
      await (follow ? followAPI.follow(userId) : followAPI.unfollow(userId));
      await apply(key, follow);
    },
  };
}
