import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../../core/api/logFailure';
import { newest } from '../../../core/api/newest';
import { apply, queryClient, reload } from '../../../core/api/queries';
import { commentAPI } from '../../../core/api/services';
import { readList, recordsIn, withoutNulls, withoutRepeats } from '../../../core/records';
import { pageText } from '../../../core/session/texts';
import { byVotes } from '../../../core/ui/lists/byVotes';
import type { MarketTask, TaskComment } from '../records';

type Id = MarketTask['id'];

const PAGE_SIZE = 10;

/** What is written below a task, as far as the reader has come. */
export interface Discussion {
  comments: TaskComment[];
  /** How many pages of it are shown. */
  page: number;
  pages: number;
  /** All comments, with the replies that were there when they were counted. */
  count: number;
}

export const taskCommentsKey = (taskId: Id) => ['task comments', String(taskId)];

export const commentId = ({ id, _id }: TaskComment): Id => id ?? _id ?? '';

const sorted = (comments: TaskComment[]) => comments.toSorted(byVotes('likes'));

async function getComments(taskId: Id, page: number, limit: number) {
  const { data } = await commentAPI.getTaskComments<{
    comments?: unknown;
    pagination?: { total?: number };
  } | null>(taskId, { page, limit });
  const comments = withoutNulls(readList<TaskComment>(data?.comments));
  return {
    comments: sorted(comments.map((one) => ({ ...one, replies: sorted(recordsIn(one.replies)) }))),
    total: Number(data?.pagination?.total) || comments.length,
  };
}

/** All pages that are shown, in one request. */
async function readDiscussion(taskId: Id): Promise<Discussion> {
  const page = queryClient.getQueryData<Discussion>(taskCommentsKey(taskId))?.page ?? 1;
  const { comments, total } = await getComments(taskId, 1, PAGE_SIZE * page);
  const replies = comments.reduce((sum, one) => sum + (one.replies?.length ?? 0), 0);
  return { comments, page, pages: Math.ceil(total / PAGE_SIZE), count: total + replies };
}

export const useDiscussion = (taskId: Id) =>
  useQuery({
    queryKey: taskCommentsKey(taskId),
    queryFn: () => readDiscussion(taskId).catch(logFailure('GetTask DetailsFailed:')),
  });

/** Puts the next page below those that are shown, whatever its votes. */
export async function showMore(taskId: Id, { page }: Discussion) {
  const key = taskCommentsKey(taskId);
  const before = queryClient.getQueryData(key);
  const next = await getComments(taskId, page + 1, PAGE_SIZE);
  // What has changed meanwhile may have moved a comment from one page to another.
  const hasMoved = queryClient.isFetching({ queryKey: key }) > 0 || queryClient.getQueryData(key) !== before;
  await apply<Discussion>(
    key,
    (old) => old && { ...old, page: page + 1, comments: withoutRepeats([...old.comments, ...next.comments]) },
  );
  if (hasMoved) await reload(key);
}

const allIn = (discussion: Discussion | undefined) =>
  discussion?.comments.flatMap((comment) => [comment, ...(comment.replies ?? [])]) ?? [];

/** Posts a comment, or a reply to one. */
export const postComment = (comment: { taskId: Id; content: string; parentId?: Id }) =>
  commentAPI
    .createComment(comment, {
      name: pageText('your comment', '你的评论'),
      of: [comment.taskId, comment.parentId],
      newest: newest(
        async () => allIn(await readDiscussion(comment.taskId)),
        ({ content }) => [content],
      ),
    })
    .catch(logFailure(comment.parentId ? 'AddReplyFailed:' : 'AddFailed to comment:'));

/** Likes a comment. What a second like means is up to the server. */
export const like = (taskId: Id, comment: TaskComment) =>
  commentAPI
    .voteComment(commentId(comment), 1, taskCommentsKey(taskId))
    .catch(logFailure(comment.parentId ? 'VoteReplyFailed:' : 'VoteFailed:'));

export const deleteReply = (reply: TaskComment) =>
  commentAPI.deleteComment(commentId(reply)).catch(logFailure('DeleteReplyFailed:'));
