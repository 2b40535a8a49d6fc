/*
 * Loads, sends and votes for the comments on a post. usePostComments keeps them in the query cache
 * as one list with the replies nested inside, and the key from commentsKey ties everything
 * together: the loader falls back on what is cached there, and a vote rewrites that same entry.
 */
import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../core/api/logFailure';
import { newest } from '../core/api/newest';
import { apply, queryClient } from '../core/api/queries';
import { readList, recordsIn, withoutNulls } from '../core/records';
import { pageText } from '../core/session/texts';
import { byVotes } from '../core/ui/lists/byVotes';
import { communityApi } from './communityApi';
import type { CommunityComment, CommunityPost } from './records';
import { votesAfter } from './votes';

type Id = CommunityPost['id'];

/**
 * The id becomes text so that 7 from an answer and "7" from an address share one entry.
 */
export const commentsKey = (postId: Id) => ['community comments', String(postId)];

const sorted = (comments: unknown) =>
  withoutNulls(readList<CommunityComment>(comments)).toSorted(byVotes('upvotes'));

/** The comments on a post, each with its replies; where those can't be loaded, with the ones that were known. */
async function loadPostComments(postId: Id) {
  const answer = await communityApi.getComments(postId).catch(logFailure('Failed to load comments:'));
  // An answer without a list takes nothing from somebody who writes below one of the comments.
  const known = queryClient.getQueryData<CommunityComment[]>(commentsKey(postId));
  // An empty list is still an answer and replaces the known comments.
  if (!answer && known) return known;
  // The replies are asked for side by side. Each request catches its own failure, so one that
  // fails does not reject the whole list in Promise.all.
  const withReplies = sorted(answer).map(async (comment) => {
    try {
      return { ...comment, replies: sorted(await communityApi.getReplies(postId, comment.id)) };
    } catch (error) {
      console.error('Failed to load reply:', error);
      // Replies known from the last load stay in place, and hasOldReplies marks them as not fresh.
      const before = known?.find(({ id }) => id === comment.id);
      return { ...comment, replies: before?.replies ?? [], hasOldReplies: true };
    }
  });
  return Promise.all(withReplies);
}

export const usePostComments = (postId: Id) =>
  useQuery({ queryKey: commentsKey(postId), queryFn: () => loadPostComments(postId) });

/** Posts a comment, or a reply to one. */
export function postComment(comment: { postId: Id; parentId?: Id; content: string }) {
  const { postId, parentId } = comment;
  // Reads the list that the new comment joins: the replies below its parent, or the comments right
  // below the post.
  const readBesides = async () =>
    recordsIn<CommunityComment>(
      await (parentId ? communityApi.getReplies(postId, parentId) : communityApi.getComments(postId)),
    );
  return communityApi.createComment(comment, {
    name: pageText('your comment', '你的评论'),
    newest: newest(readBesides, ({ content }) => [content]),
    of: [postId, parentId],
  });
}

export async function voteForComment(postId: Id, comment: CommunityComment, type: 1 | -1) {
  const { id } = comment;
  // A refused vote throws here, before the cached numbers are touched.
  await communityApi.vote({ type, postId: null, commentId: id }, commentsKey(postId));
  const voted = votesAfter(comment, type);
  // Goes down through the replies, so the comment is found at any depth. It builds new objects
  // instead of changing the cached ones.
  const withVote = (comments: CommunityComment[]): CommunityComment[] =>
    comments.map((one) => ({
      ...one,
      ...(one.id === id && voted),
      ...(one.replies && { replies: withVote(one.replies) }),
    }));
  await apply<CommunityComment[]>(commentsKey(postId), (comments) => comments && withVote(comments));
}
