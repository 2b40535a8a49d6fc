/*
 * Serves the discussions below tasks: reading them, listing one's own comments, writing, liking
 * and deleting. Reading, voting and deleting find comments through shown, so one that isn't public
 * can't be reached by its id. What is written goes through add into the shared array, and the
 * people concerned hear of it by news.announce.
 */
import type { Context } from 'hono';
import { pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { aboutTask } from '../messages/news.ts';
import type { Person } from '../store.ts';
import type { Comment } from './commentRecords.ts';
import { publicProfile } from './profiles.ts';

/** The discussions below tasks. Visitors may read them. */
export const taskComments: Feature = (
  api,
  { me, store, taskMarket, news, taskComments: { comments, add, shown } },
) => {
  const taskOf = (id: number) =>
    taskMarket.tasks.find((task) => task.id === id) ?? refuse(404, 'This task does not exist.');
  const repliesTo = ({ id }: Comment) => shown().filter(({ parentId }) => parentId === id);

  // likedBy and status stay out of the answer; the likes go out as a number. The author's own id
  // is dropped, so the id in the record is the comment's. A person without a profile adds no
  // author fields.
  const recordFor = (viewer: Person | undefined, { likedBy, status, ...comment }: Comment) => {
    const { id, ...author } = publicProfile(store, comment.userId) ?? {};
    return {
      ...author,
      ...comment,
      likes: likedBy.length,
      isLiked: viewer !== undefined && likedBy.includes(viewer.id),
    };
  };

  api.get('/comments/task/:id', (c) => {
    // Without the header the reader is a visitor, for whom isLiked is false everywhere.
    const viewer = c.req.header('Authorization') ? me(c) : undefined;
    const taskId = Number(c.req.param('id'));
    // Pages count top-level comments; their replies come along in full, however many there are.
    const { rows, pagination } = pageOf(
      c,
      shown().filter((comment) => comment.taskId === taskId && !comment.parentId),
    );
    return done(c, {
      comments: rows.map((comment) => ({
        ...recordFor(viewer, comment),
        replies: repliesTo(comment).map((reply) => recordFor(viewer, reply)),
      })),
      pagination: { ...pagination, pages: pagination.totalPages },
    });
  });

  api.get('/comments/my', (c) => {
    const person = me(c);
    const { rows, pagination } = pageOf(
      c,
      shown().filter(({ userId }) => userId === person.id),
    );
    const comments = rows.map(({ likedBy, status, ...comment }) => ({
      ...comment,
      likesCount: likedBy.length,
      dislikesCount: 0,
      taskTitle: taskMarket.tasks.find(({ id }) => id === comment.taskId)?.title,
    }));
    return done(c, { comments, pagination });
  });

  api.post('/comments', async (c) => {
    const person = me(c);
    const { content, parentId, ...body } = await bodyOf<Comment>(c);
    // A missing taskId becomes NaN, which matches no task, so this refuses before the text is
    // looked at.
    const task = taskOf(Number(body.taskId));
    const { id: taskId } = task;
    if (!content?.trim()) refuse(400, 'The comment is empty.');
    const parent = comments.find(({ id }) => id === parentId);
    // The parent has to belong to the same task and may not be a reply itself, which keeps
    // discussions one level deep.
    if (parentId && (parent?.taskId !== taskId || parent.parentId)) {
      refuse(404, 'This comment does not exist.');
    }
    const comment = add({ taskId, parentId, userId: person.id, content });
    news.announce(
      { ...aboutTask(task), by: person.id, text: content },
      ['comment_mention', parent?.userId, ...news.mentionedIn(content)],
      ['task_commented', task.creator],
    );
    return done(c, recordFor(person, comment));
  });

  const commentOf = (c: Context) =>
    shown().find(({ id }) => id === Number(c.req.param('id'))) ?? refuse(404, 'This comment does not exist.');

  /** A second like takes the first one back. */
  api.post('/comments/:id/vote', (c) => {
    const { id } = me(c);
    const comment = commentOf(c);
    // The task is looked up before the likes change, so a refusal here leaves them as they were.
    const about = { ...aboutTask(taskOf(comment.taskId)), by: id, text: comment.content };
    // If person 7 votes and likedBy is [100, 7], one other is left: shorter than before, so the
    // like is taken back and nobody is told. With [100] the length stays the same, and 7 is added.
    const others = comment.likedBy.filter((one) => one !== id);
    if (others.length < comment.likedBy.length) comment.likedBy = others;
    else {
      comment.likedBy.push(id);
      news.announce(about, ['comment_liked', comment.userId]);
    }
    return done(c);
  });

  api.delete('/comments/:id', (c) => {
    const { id } = me(c);
    const comment = commentOf(c);
    if (comment.userId !== id) refuse(403, 'This is not your comment.');
    // The replies are collected into a new array before the first splice, so removing them from
    // comments doesn't upset the loop.
    for (const one of [comment, ...repliesTo(comment)]) comments.splice(comments.indexOf(one), 1);
    return done(c);
  });
};
