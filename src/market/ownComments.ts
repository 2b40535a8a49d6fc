/*
 * Reads the user's comments from two addresses and merges them into pages of one shape, newest
 * first. A table holds the address of each source and the function that turns its raw comments
 * into common rows; `load` fetches one page of one source, and the function returned by
 * `ownComments` joins the two. That function remembers the latest answer of each source for the
 * case that a later request is declined. Deletion finds its address in the same table, by the
 * source that each row carries.
 */
import type { CommunityComment } from '../community/records';
import { shellClient } from '../core/api/clients';
import { isFromPlatform, reason, wasDeclined } from '../core/api/errors';
import { path } from '../core/api/path';
import { readList, withoutNulls } from '../core/records';
import { readDate } from '../core/ui/texts/dates';
import type { TaskComment } from './tasks/records';

type Id = string | number;

/**
 * Asked of each source separately, so one page that shows both asks for up to 20 rows. The number
 * of pages is reckoned with the same size and has to change with it.
 */
const PAGE_SIZE = 10;

/** A comment of the user, from either place where they write some. */
export interface OwnComment {
  source: Source;
  id: Id;
  /** Where it stands. */
  to: string;
  title: string;
  content: string;
  votes: [up: number, down: number];
  createdAt: string | undefined;
}

/**
 * The part that the sources name differently, and that each `read` must supply. `load` adds the
 * rest, which both name alike.
 */
type Row = Pick<OwnComment, 'id' | 'to' | 'title' | 'votes'>;

const sources = {
  task: {
    address: '/comments',
    read: ({ id, _id, taskId, taskTitle, likesCount = 0, dislikesCount = 0 }: TaskComment): Row => ({
      id: id ?? _id ?? '',
      to: path`/tasks/${taskId ?? 0}`,
      title: taskTitle || 'UnknownTask',
      votes: [likesCount, dislikesCount],
    }),
  },
  community: {
    address: '/community/comments',
    read: ({ id, postId, postTitle, upvotes = 0, downvotes = 0 }: CommunityComment): Row => ({
      id,
      to: path`/community/post/${postId ?? 0}`,
      title: postTitle || 'UnknownPosts',
      votes: [upvotes, downvotes],
    }),
  },
};

export type Source = keyof typeof sources;

interface SourcePage {
  comments: OwnComment[];
  total: number;
}

async function load(source: Source, page: number): Promise<SourcePage> {
  const { address, read } = sources[source];
  const { data } = await shellClient.get<{ comments?: unknown; pagination?: { total?: number } } | null>(
    `${address}/my`,
    { params: { page, limit: PAGE_SIZE } },
  );
  const comments = withoutNulls(readList<TaskComment & CommunityComment>(data?.comments));
  return {
    comments: comments.map((comment) => {
      const row = read(comment);
      const { content = '', createdAt } = comment;
      // `to` comes after the spread because it replaces the row's own address with one that leads
      // to the comment: comment 7 on post 12 gets `/community/post/12#comment-7`.
      return { ...row, source, content, createdAt, to: `${row.to}#comment-${row.id}` };
    }),
    total: data?.pagination?.total ?? 0,
  };
}

/**
 * A comment without a readable date counts as 0, the start of 1970, and so sinks below the dated
 * ones.
 */
const timeOf = ({ createdAt }: OwnComment) => readDate(createdAt)?.getTime() ?? 0;

/**
 * Reads the comments for one visit. Both sources are asked whatever is shown; one that refuses to answer keeps the list
 * that is known of it.
 */
export function ownComments() {
  // Lives as long as the returned function, across pages and tabs. A new call of `ownComments`
  // starts without any memory.
  const known: Partial<Record<Source, SourcePage>> = {};

  return async function loadMyComments(page: number, shown: readonly Source[]) {
    const refusals: unknown[] = [];
    const answers = await Promise.all(
      (['task', 'community'] as const).map(async (source) => {
        try {
          const answer = await load(source, page);
          known[source] = answer;
          return { source, answer };
        } catch (error) {
          // Only a declined request falls back on the known list. Another error rejects the whole
          // page, even if the other source has answered.
          if (!wasDeclined(error)) throw error;
          refusals.push(error);
          return { source, answer: known[source] };
        }
      }),
    );
    // Drops the sources that aren't shown, and those that declined before they ever answered.
    const lists = answers.flatMap(({ source, answer }) => (shown.includes(source) && answer) || []);
    // With no list left to show, the refusal becomes the failure of the page. As long as one shown
    // source has a list, refusals stay silent.
    if (lists.length === 0) throw refusals[0];
    // Totals of 23 and 8 make 3 pages, as 23 / 10 is rounded up.
    return {
      rows: lists.flatMap(({ comments }) => comments).toSorted((one, other) => timeOf(other) - timeOf(one)),
      // The longer source decides.
      pages: Math.ceil(Math.max(...lists.map(({ total }) => total)) / PAGE_SIZE),
    };
  };
}

export const deleteOwnComment = ({ source, id }: OwnComment) =>
  shellClient.delete(sources[source].address + path`/${id}`);

export const deletionFailure = (error: unknown) =>
  reason(error, isFromPlatform(error) ? 'DeleteFailed' : 'DeleteFailed, PleaseRetry');
