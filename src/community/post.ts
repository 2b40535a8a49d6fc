import { useQuery } from '@tanstack/react-query';
import { reason, statusOf } from '../core/api/errors';
import { apply, unlessDone, unlessFoundDone } from '../core/api/queries';
import { withoutNulls } from '../core/records';
import { communityApi } from './communityApi';
import type { CommunityPost } from './records';

type Id = CommunityPost['id'];

export const postKey = (id: Id) => ['community post', String(id)];

export const usePost = (id: Id) =>
  useQuery({
    queryKey: postKey(id),
    queryFn: async () => withoutNulls(await communityApi.getPost(id)) ?? null,
  });

/** The server's words, else these. */
export const explain = (text: string) => (error: unknown) => reason(error, text);

/** Votes for a post. Where the answer got lost, the post tells whether it counts. */
export const voteForPost = (key: Id, { id, userVote = 0 }: CommunityPost, type: 1 | -1) =>
  unlessDone<unknown, CommunityPost | null>(
    communityApi.vote({ type, postId: id, commentId: null }),
    postKey(key),
    (post) => Boolean(post) && (post?.userVote ?? 0) !== userVote,
  );

export async function toggleFavorite(id: Id, { userFavorited: before = false }: CommunityPost) {
  await unlessDone<unknown, CommunityPost | null>(
    communityApi.toggleFavorite(id),
    postKey(id),
    (post) => Boolean(post) && (post?.userFavorited ?? false) !== before,
  );
  await apply<CommunityPost | null>(postKey(id), (post) => post && { ...post, userFavorited: !before });
}

export const deletePost = (id: Id) =>
  unlessFoundDone(communityApi.deletePost(id), () =>
    communityApi.getPost(id).then(
      () => false,
      (error: unknown) => statusOf(error) === 404,
    ),
  );
