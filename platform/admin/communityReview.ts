/*
 * Lets operators read and decide on forum posts, forum comments and task comments. Lists are built
 * from copies that carry author and counts, then filtered, sorted and paged by listOf. Decisions
 * go through decide for one record or decideAll for many, and both write the new status onto the
 * stored record and log it. The two kinds of comments share the same routes, so a lookup by id
 * goes through both.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { ForumPost } from '../community/communityRecords.ts';
import type { Feature } from '../context.ts';
import { inPeriod, isFound, pageOf } from './lists.ts';
import { type ReviewStatus, reviewStats } from './reviewStatus.ts';

interface Written {
  id: number;
  content: string;
  status: ReviewStatus;
  createdAt: string;
}

type Decision = 'approve' | 'reject' | 'delete';

const outcomes: Record<Decision, ReviewStatus> = {
  approve: 'approved',
  reject: 'rejected',
  delete: 'deleted',
};

/** Operators go through what people wrote in the forum and below the tasks. */
export const communityReview: Feature = (api, platform) => {
  const { store, crowd, now, taskMarket, taskComments } = platform;
  const { posts, comments, commentsOn } = platform.community;

  const enter = (c: Context) => platform.operator(c, 'admin.comments.read');

  // Searches the crowd as well as the store's people, and gives undefined when neither has the id.
  function authorOf(id: number) {
    const person = [...store.people, ...crowd].find((one) => one.id === id);
    return person && { id, username: person.username };
  }

  /** One page of a list in the order that the query asks for, and the counts of all. */
  function listOf<Row extends Written>(c: Context, all: Row[], ...names: (keyof Row)[]) {
    const { status, sortBy = 'createdAt', sortOrder } = c.req.query();
    // Without a status in the query, deleted rows are left out; they appear only when asked for
    // with status=deleted.
    const found = all.filter(
      (row) =>
        (status ? row.status === status : row.status !== 'deleted') &&
        inPeriod(c, row.createdAt, now()) &&
        isFound(c, row.content, ...names.map((name) => String(row[name]))),
    );
    const value = (row: Row) => row[sortBy as keyof Row];
    // The comparison suits numbers and text alike and sorts upwards; the next line turns the order
    // round unless 'asc' was asked for. By default the newest therefore come first.
    found.sort((one, other) => (value(one) < value(other) ? -1 : value(one) > value(other) ? 1 : 0));
    if (sortOrder !== 'asc') found.reverse();
    // The stats count the whole list, so they don't change with the filters or the page.
    return { ...pageOf(c, found), stats: reviewStats(all) };
  }

  /** Only what waits can be approved or rejected; what is deleted is gone. */
  function decide(c: Context, kind: 'post' | 'comment', record: Written | undefined, decision: Decision) {
    // The permission comes before the look at the record. That is why callers may pass undefined:
    // somebody without the right learns nothing about which ids exist.
    const operator = enter(c);
    if (!record || record.status === 'deleted') refuse(404, '内容不存在');
    // Approving or rejecting needs a pending record, so a second approval gets 409. Deleting is
    // possible from any other status but 'deleted'.
    if (decision !== 'delete' && record.status !== 'pending') refuse(409, '该内容已处理');
    record.status = outcomes[decision];
    platform.logAndTell(operator, `${kind}.${decision}`, [kind, record.id]);
    return done(c);
  }

  /** Decides about many at once: those that were decided before count again. */
  async function decideAll(c: Context, kind: 'post' | 'comment', all: Written[], decision: Decision) {
    const operator = enter(c);
    const { ids = [] } = await bodyOf<{ ids: number[] }>(c);
    // Unlike a single decision, this can also turn an approved record into a rejected one. Say 1
    // is pending, 2 approved and 3 deleted: approving all three finds 1 and 2, changes and logs
    // only 1, and reports 2 in the message.
    const found = all.filter(({ id, status }) => ids.includes(id) && status !== 'deleted');
    if (found.length === 0) refuse(200, '没有可处理的内容');
    for (const record of found) {
      if (record.status === outcomes[decision]) continue;
      record.status = outcomes[decision];
      platform.logAndTell(operator, `${kind}.${decision}`, [kind, record.id]);
    }
    const message = `已${decision === 'approve' ? '通过' : '拒绝'} ${found.length} 条内容`;
    return done(c, null, { message });
  }

  // Returns undefined instead of refusing, so each caller can try a second list or answer in its
  // own words.
  const withId = <Row extends Written>(c: Context, all: Row[]) =>
    all.find(({ id }) => id === Number(c.req.param('id')));

  const postRecord = (post: ForumPost) => ({
    ...post,
    author: authorOf(post.userId),
    commentCount: commentsOn(post).length,
  });

  api.get('/admin/posts', (c) => {
    enter(c);
    const { rows, pagination, stats } = listOf(c, posts.map(postRecord), 'title');
    return done(c, { posts: rows, pagination: { total: pagination.total }, stats });
  });

  api.get('/admin/posts/:id', (c) => {
    enter(c);
    const post = withId(c, posts) ?? refuse(404, '帖子不存在');
    const written = commentsOn(post).map((comment) => ({ ...comment, author: authorOf(comment.userId) }));
    return done(c, { post: { ...postRecord(post), comments: written } });
  });

  // Built anew for each request, so names, titles and likes are current. Who liked a comment is
  // left out; only the number is given.
  const taskRecords = () =>
    taskComments.comments.map(({ likedBy, ...comment }) => ({
      ...comment,
      likes: likedBy.length,
      user: authorOf(comment.userId),
      task: { title: taskMarket.tasks.find(({ id }) => id === comment.taskId)?.title },
    }));
  const forumRecords = () => comments.map((comment) => ({ ...comment, user: authorOf(comment.userId) }));

  api.get('/admin/comments', (c) => {
    enter(c);
    const { rows, pagination, stats } =
      c.req.query('type') === 'post' ? listOf(c, forumRecords()) : listOf(c, taskRecords());
    return done(c, { comments: rows, pagination: { total: pagination.total }, stats });
  });

  api.get('/admin/comments/:id', (c) => {
    enter(c);
    // Task comments are tried first, so they win if an id occurs in both lists. The lookup for
    // decisions keeps the same order, and what is shown is what gets decided.
    const comment = withId(c, taskRecords()) ?? withId(c, forumRecords());
    return comment ? done(c, { comment }) : refuse(404, '评论不存在');
  });

  // Must return the stored record and not one of the copies above, or the new status would be
  // lost.
  const commentOf = (c: Context) => withId(c, taskComments.comments) ?? withId(c, comments);

  for (const decision of ['approve', 'reject'] as const) {
    // Batch paths have one segment fewer than those with an id, so neither pattern can catch the
    // other's requests.
    api.post(`/admin/posts/batch-${decision}`, (c) => decideAll(c, 'post', posts, decision));
    api.post(`/admin/posts/:id/${decision}`, (c) => decide(c, 'post', withId(c, posts), decision));
    api.post(`/admin/comments/batch-${decision}`, (c) =>
      decideAll(c, 'comment', [...taskComments.comments, ...comments], decision),
    );
    api.post(`/admin/comments/:id/${decision}`, (c) => decide(c, 'comment', commentOf(c), decision));
  }
  api.delete('/admin/posts/:id', (c) => decide(c, 'post', withId(c, posts), 'delete'));
  api.delete('/admin/comments/:id', (c) => decide(c, 'comment', commentOf(c), 'delete'));
  api.post('/admin/comments/:id/delete', (c) => decide(c, 'comment', commentOf(c), 'delete'));
};
