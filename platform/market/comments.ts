import type { Context } from 'hono';
import { pageOf } from '../admin/consoleLists.ts';
import { isPublic, type ReviewStatus } from '../admin/reviewStatus.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import { aboutTask } from '../messages/news.ts';
import type { Feature } from '../platform.ts';
import type { Person } from '../store.ts';
import { commentSamples } from './commentSamples.ts';
import { publicProfile } from './profiles.ts';
import type { TaskMarket } from './taskMarket.ts';

const hour = 3_600_000;

interface Comment {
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
    for (const [age, { userId, content, likes = 0, replies = [] }] of [...samples.entries()].reverse()) {
      const at = now() - (age + 1) * 2 * hour;
      const comment = add({ taskId, userId, content }, at);
      if (age % 4) comment.status = 'approved';
      comment.likedBy = Array.from({ length: likes }, (_, place) => 100 + place);
      for (const [place, [userId, content]] of replies.entries()) {
        add({ taskId, parentId: comment.id, userId, content }, at + (place + 1) * (hour / 4));
      }
    }
  }

  return { comments, add, shown: () => comments.filter(isPublic) };
}

/** The discussions below tasks. Visitors may read them. */
export const taskComments: Feature = (
  api,
  { me, store, taskMarket, news, taskComments: { comments, add, shown } },
) => {
  const taskOf = (id: number) =>
    taskMarket.tasks.find((task) => task.id === id) ?? refuse(404, 'This task does not exist.');
  const repliesTo = ({ id }: Comment) => shown().filter(({ parentId }) => parentId === id);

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
    const viewer = c.req.header('Authorization') ? me(c) : undefined;
    const taskId = Number(c.req.param('id'));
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
    const task = taskOf(Number(body.taskId));
    const { id: taskId } = task;
    if (!content?.trim()) refuse(400, 'The comment is empty.');
    const parent = comments.find(({ id }) => id === parentId);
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
    const about = { ...aboutTask(taskOf(comment.taskId)), by: id, text: comment.content };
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
    for (const one of [comment, ...repliesTo(comment)]) comments.splice(comments.indexOf(one), 1);
    return done(c);
  });
};
