/*
 * Gives operators the forum's figures, posts, categories and reports, and lets them pin, delete
 * and decide. Handlers call enter, which checks the permission and yields the operator whom the
 * log entries name. Changes are made in place on the arrays and records of platform.community, so
 * they show wherever else those are read. Posts and comments are not removed but given another
 * status, whereas a category really leaves its array.
 */
import type { Context } from 'hono';
import { bodyOf, refuse } from '../answers.ts';
import { type ForumCategory, type ForumPost, isPublished } from '../community/communityRecords.ts';
import type { Feature } from '../context.ts';
import { isFound } from './lists.ts';
import { isPublic, type ReviewStatus } from './reviewStatus.ts';

/**
 * Pending and rejected both appear as 'hidden', so filtering posts by 'hidden' finds the two
 * together.
 */
const shownAs: Record<ReviewStatus, string> = {
  pending: 'hidden',
  approved: 'active',
  rejected: 'hidden',
  deleted: 'deleted',
};

/** Operators keep the forum in order. These answers have no envelope. */
export const communityConsole: Feature = (api, platform) => {
  const { store, community, now } = platform;
  const { posts, comments, categories, reports, commentsOn } = community;

  const enter = (c: Context) => platform.operator(c, 'admin.community.read');
  // The name is looked up on each request, and stays undefined for an id that is not among the
  // store's people.
  const userOf = (id: number) => ({ username: store.people.find((person) => person.id === id)?.username });
  /** Posts stand in the parts of a category. */
  const isIn =
    ({ id }: ForumCategory) =>
    ({ categoryId }: ForumPost) =>
      categoryId === id || categories.find((one) => one.id === categoryId)?.parentId === id;
  // Callers get a record for certain, since an unknown id, or one that is no number, ends the
  // request with 404.
  const withId = <Row extends { id: number }>(c: Context, rows: Row[]) =>
    rows.find(({ id }) => id === Number(c.req.param('id'))) ?? refuse(404, '记录不存在');

  api.get('/admin/community/stats', (c) => {
    enter(c);
    // Posts of today are those of the last 24 hours, not of the calendar day: one written 23 hours
    // ago counts, even if that was yesterday.
    const shown = posts.filter(isPublished);
    return c.json({
      totalPosts: shown.length,
      totalComments: comments.filter(isPublic).length,
      pendingReports: reports.filter(({ status }) => status === 'pending').length,
      todayPosts: shown.filter(({ createdAt }) => now() - Date.parse(createdAt) < 86_400_000).length,
    });
  });

  api.get('/admin/community/posts', (c) => {
    enter(c);
    const { status, limit } = c.req.query();
    // The status in the query is the shown one, so it is compared after translation. Pinned posts
    // come first, then higher ids; toSorted leaves the shared order alone.
    const found = posts
      .filter((post) => (!status || shownAs[post.status] === status) && isFound(c, post.title, post.content))
      .toSorted((one, other) => Number(other.isPinned) - Number(one.isPinned) || other.id - one.id)
      .slice(0, Number(limit));
    return c.json({
      posts: found.map((post) => ({
        ...post,
        status: shownAs[post.status],
        author: userOf(post.userId),
        category: categories.find(({ id }) => id === post.categoryId),
        commentCount: commentsOn(post).length,
      })),
    });
  });

  // Registers two routes on one path: POST pins and DELETE unpins. Without "as const" the method
  // would be a plain string and could not index api.
  for (const [method, isPinned] of [
    ['post', true],
    ['delete', false],
  ] as const) {
    api[method]('/admin/community/posts/:id/pin', (c) => {
      const operator = enter(c);
      const post = withId(c, posts);
      platform.logAndTell(operator, isPinned ? 'post.pin' : 'post.unpin', ['post', post.id]);
      post.isPinned = isPinned;
      return c.json({});
    });
  }

  api.delete('/admin/community/posts/:id', (c) => {
    const operator = enter(c);
    const post = withId(c, posts);
    // Deleting twice succeeds both times but is logged once.
    if (post.status !== 'deleted') platform.logAndTell(operator, 'post.delete', ['post', post.id]);
    post.status = 'deleted';
    return c.json({});
  });

  api.get('/admin/community/categories', (c) => {
    enter(c);
    const rows = categories.toSorted((one, other) => one.sortOrder - other.sortOrder);
    // Counts posts of every status, and those in direct subcategories too. A post in a child of
    // category 3 counts for the child and for 3.
    const postCount = (category: ForumCategory) => posts.filter(isIn(category)).length;
    return c.json(rows.map((category) => ({ ...category, postCount: postCount(category) })));
  });

  // Picks out four fields, so an id or a parent sent in the body is ignored. Fields left out get
  // the defaults, also on an update: a PUT without an icon sets the folder again.
  async function categoryIn(c: Context) {
    enter(c);
    const { name = '', icon = '📁', description = '', sortOrder = 0 } = await bodyOf<ForumCategory>(c);
    return name.trim() ? { name, icon, description, sortOrder } : refuse(400, '请填写分类名称');
  }

  api.post('/admin/community/categories', async (c) => {
    const category = await categoryIn(c);
    // One above the highest id: 1, 2 and 5 give 6. The 0 makes the first id 1 when there are no
    // categories, as Math.max of nothing is -Infinity.
    const id = Math.max(0, ...categories.map((one) => one.id)) + 1;
    categories.push({ id, ...category });
    platform.logAndTell(enter(c), 'category.create', ['category', id], { name: category.name });
    return c.json({ id });
  });

  api.put('/admin/community/categories/:id', async (c) => {
    const category = Object.assign(withId(c, categories), await categoryIn(c));
    platform.logAndTell(enter(c), 'category.update', ['category', category.id], { name: category.name });
    return c.json({});
  });

  api.delete('/admin/community/categories/:id', (c) => {
    const operator = enter(c);
    const category = withId(c, categories);
    // Uses the same rule as the count, so a parent can't go while a direct subcategory holds
    // posts.
    if (posts.some(isIn(category))) refuse(409, '该分类下还有帖子');
    categories.splice(categories.indexOf(category), 1);
    platform.logAndTell(operator, 'category.delete', ['category', category.id], { name: category.name });
    return c.json({});
  });

  api.get('/admin/community/reports', (c) => {
    enter(c);
    const { status, limit } = c.req.query();
    const found = reports.filter((report) => status === 'all' || report.status === status);
    const rows = found.slice(0, Number(limit));
    return c.json({ reports: rows.map((report) => ({ ...report, reporter: userOf(report.reporterId) })) });
  });

  /** What is reported rightly goes from the forum. */
  api.post('/admin/community/reports/:id/approve', (c) => {
    const operator = enter(c);
    const report = withId(c, reports);
    const target = (report.targetType === 'post' ? posts : comments).find(({ id }) => id === report.targetId);
    // The target may be missing or deleted already; the report is then still closed, only without
    // a log entry for the target. Otherwise the target becomes 'rejected', which posts show as
    // 'hidden'.
    if (target && target.status !== 'deleted') {
      target.status = 'rejected';
      platform.logAndTell(operator, `${report.targetType}.reject`, [report.targetType, target.id]);
    }
    report.status = 'approved';
    platform.logAndTell(operator, 'post_report.approve', ['post_report', report.id]);
    return c.json({});
  });

  api.post('/admin/community/reports/:id/reject', async (c) => {
    const operator = enter(c);
    const { reason } = await bodyOf<{ reason: string }>(c);
    // Only the report changes here; the post or comment it points to stays as it is.
    const report = Object.assign(withId(c, reports), { status: 'rejected', rejectReason: reason });
    platform.logAndTell(operator, 'post_report.reject', ['post_report', report.id], { reason });
    return c.json({});
  });
};
