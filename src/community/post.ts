/*
 * Reads one forum post through the query cache and brings that entry up to date after a vote or a
 * change of favourite. Both changes wait for the server first, so a rejected request never reaches
 * `apply`.
 */
import { useQuery } from '@tanstack/react-query';
import { apply, queryClient } from '../core/api/queries';
import { withoutNulls } from '../core/records';
import { communityApi } from './communityApi';
import type { CommunityPost } from './records';
import { votesAfter } from './votes';

type Id = CommunityPost['id'];

/**
 * The ids 7 and '7' give the same key and so share one entry.
 */
export const postKey = (id: Id) => ['community post', String(id)];

export const usePost = (id: Id) =>
  useQuery({
    queryKey: postKey(id),
    // An answer without the post takes nothing from somebody who is reading it, or writes below it.
    queryFn: async () =>
      withoutNulls(await communityApi.getPost(id)) ??
      queryClient.getQueryData<CommunityPost>(postKey(id)) ??
      null,
  });

export async function voteForPost(key: Id, post: CommunityPost, type: 1 | -1) {
  await communityApi.vote({ type, postId: post.id, commentId: null }, postKey(key));
  // Counted from the post handed in, not the cached one: 5 upvotes with `userVote` 1 and another 1
  // become 4 and 0.
  const voted = votesAfter(post, type);
  await apply<CommunityPost | null>(postKey(key), (old) => old && { ...old, ...voted });
}

export async function toggleFavorite(id: Id, { userFavorited: before = false }: CommunityPost) {
  await communityApi.toggleFavorite(id, postKey(id));
  await apply<CommunityPost | null>(postKey(id), (post) => post && { ...post, userFavorited: !before });
}
