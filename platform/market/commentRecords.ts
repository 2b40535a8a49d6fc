/*
 * Keeps the comments of all tasks in one array in memory and fills it from the samples at the
 * start. New comments and samples go through add, which numbers them, marks them as pending and
 * puts them in front. Readers who may see public comments only use shown, which filters the array
 * afresh at every call.
 */
import { isPublic, type ReviewStatus } from '../admin/reviewStatus.ts';
import { commentSamples } from './commentSamples.ts';
import type { TaskMarket } from './taskRecords.ts';

const hour = 3_600_000;

/**
 * A comment with a parentId is a reply; likedBy holds the ids of people, so its length is the
 * number of likes.
 */
export interface Comment {
  id: number;
  taskId: number;
  parentId?: number;
  userId: number;
  content: string;
  status: ReviewStatus;
  createdAt: string;
  likedBy: number[];
}

/** What people wrote below the tasks of the market, the newest first. */
export function createTaskComments({ tasks }: TaskMarket, now: () => number) {
  const comments: Comment[] = [];
  let lastId = 0;

  function add(details: Pick<Comment, 'taskId' | 'parentId' | 'userId' | 'content'>, at = now()) {
    lastId += 1;
    const createdAt = new Date(at).toISOString();
    const comment: Comment = { id: lastId, ...details, status: 'pending', createdAt, likedBy: [] };
    comments.unshift(comment);
    return comment;
  }

  for (const [title, samples] of Object.entries(commentSamples)) {
    const taskId = tasks.find((task) => task.title === title)?.id ?? 0;
    // Samples are listed newest first, so they are added backwards: the oldest gets the lowest id
    // and ends up furthest back.
    for (const [age, { userId, content, likes = 0, replies = [] }] of [...samples.entries()].reverse()) {
      const at = now() - (age + 1) * 2 * hour;
      const comment = add({ taskId, userId, content }, at);
      // Samples 0, 4, 8 and so on stay pending, as do the replies.
      if (age % 4) comment.status = 'approved';
      comment.likedBy = Array.from({ length: likes }, (_, place) => 100 + place);
      for (const [place, [userId, content]] of replies.entries()) {
        add({ taskId, parentId: comment.id, userId, content }, at + (place + 1) * (hour / 4));
      }
    }
  }

  return { comments, add, shown: () => comments.filter(isPublic) };
}
