import { useQuery } from '@tanstack/react-query';
import { apply, queryClient, unlessDone, unlessFoundDone } from '../core/api/queries';
import { readList, withoutNulls } from '../core/records';
import { communityApi, type VoteFor } from './communityApi';
import type { CommunityPost } from './records';
import { votesAfter } from './votes';

type Id = CommunityPost['id'];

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

/** Sends a vote for a post. Where the answer got lost, the post tells whether it counts. */
export const sendPostVote = ({ id, userVote = 0 }: CommunityPost, vote: VoteFor) =>
  unlessFoundDone(communityApi.vote(vote), async () => {
    const post = await communityApi.getPost(id);
    return Boolean(post) && (post?.userVote ?? 0) !== userVote;
  });

export async function voteForPost(key: Id, post: CommunityPost, type: 1 | -1) {
  await sendPostVote(post, { type, postId: post.id, commentId: null });
  const voted = votesAfter(post, type);
  await apply<CommunityPost | null>(postKey(key), (old) => old && { ...old, ...voted });
}

export async function toggleFavorite(id: Id, { userFavorited: before = false }: CommunityPost) {
  await unlessDone<unknown, CommunityPost | null>(
    communityApi.toggleFavorite(id),
    postKey(id),
    (post) => Boolean(post) && (post?.userFavorited ?? false) !== before,
  );
  await apply<CommunityPost | null>(postKey(id), (post) => post && { ...post, userFavorited: !before });
}

/** Whether a post is among the user's own: one that isn't public can't be read by its address. */
async function isStillThere(id: Id) {
  for (let page = 1, pages = 1; page <= pages; page++) {
    const data = await communityApi.getMyPosts({ page, limit: 100 });
    if (withoutNulls(readList<CommunityPost>(data?.posts)).some((post) => post.id === id)) return true;
    pages = data?.pagination?.totalPages ?? 1;
  }
  return false;
}

export const deletePost = (id: Id) =>
  unlessFoundDone(communityApi.deletePost(id), async () => !(await isStillThere(id)));
