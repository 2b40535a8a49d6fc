/*
 * Serves the operators' view of safety events and carries out their decisions. Reading routes
 * filter the shared event list, cut out a page and join each row with its writer, suspension and
 * history. Writing routes check the permission first, then change the event, policy or suspension
 * in place and log it, so the next message check and the next listing work with the new values.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../../answers.ts';
import type { Feature } from '../../context.ts';
import { pageOf } from '../lists.ts';
import type { SafetyEvent } from './records.ts';
import { categories } from './samples.ts';

/** What the safety check has found, and what operators decide about it and its writers. */
export const moderationConsole: Feature = (api, platform) => {
  const { store, crowd, moderation, suspensions } = platform;

  const row = (event: SafetyEvent) => {
    const { userId, category } = event;
    // A writer found in neither list still gets a row, with empty name and email.
    const person = [...store.people, ...crowd].find(({ id }) => id === userId);
    const suspension = suspensions.of(userId);
    return {
      ...event,
      username: person?.username ?? '',
      email: person?.email ?? '',
      isBanned: !!suspension,
      banUntil: suspension && suspensions.noticeOf(suspension).banUntil,
      userViolationTotal: moderation.since(userId, Number.POSITIVE_INFINITY).length,
      userViolation72h: moderation.since(userId, 72).length,
      repeatFlag: moderation.repeatFlag(userId),
      categoryLabelZh: categories[category]?.[1],
    };
  };

  // Every operator's sidebar counts what waits.
  api.get('/admin/moderation/summary', (c) => {
    platform.operator(c);
    return done(c, moderation.summary());
  });

  api.get('/admin/moderation/events', (c) => {
    platform.operator(c, 'admin.users.read');
    const { status, severity, category, repeatFlag } = c.req.query();
    // The flag must match exactly: somebody with four events in 72 hours carries 'frequent_7d', so
    // a filter for 'repeat_72h' leaves them out.
    const found = moderation.events.filter(
      (event) =>
        (!status || event.reviewStatus === status) &&
        (!severity || event.severity === severity) &&
        (!category || event.category === category) &&
        (!repeatFlag || moderation.repeatFlag(event.userId) === repeatFlag),
    );
    const { rows, pagination } = pageOf(c, found);
    // Rows are joined only after paging, so the lookups run for one page and not for the whole
    // list.
    return done(c, { items: rows.map(row), total: pagination.total });
  });

  api.put('/admin/moderation/settings', async (c) => {
    const me = platform.operator(c, 'admin.users.ban');
    // Changes the existing object, because the message check holds a reference to it; a
    // replacement object would not reach that check.
    Object.assign(moderation.policy, await bodyOf(c));
    platform.logAndTell(me, 'moderation.settings', ['settings', 1], moderation.policy);
    return done(c, moderation.policy);
  });

  const eventOf = (c: Context) =>
    moderation.events.find(({ id }) => String(id) === c.req.param('id')) ?? refuse(404, '事件不存在');

  api.post('/admin/moderation/events/:id/review', async (c) => {
    const me = platform.operator(c, 'admin.users.ban');
    const { status } = await bodyOf<{ status: SafetyEvent['reviewStatus'] }>(c);
    // Looked up after the body has arrived. No await follows before the status changes, so two
    // simultaneous reviews can't both find the event pending.
    const event = eventOf(c);
    if (status !== 'confirmed' && status !== 'false_positive') refuse(400, '未知的审核结果');
    if (event.reviewStatus !== 'pending') refuse(409, '该事件已处理');
    event.reviewStatus = status;
    platform.logAndTell(me, 'moderation.review', ['moderation', event.id], { status });
    return done(c);
  });

  api.post('/admin/moderation/events/:id/suspend-user', async (c) => {
    const me = platform.operator(c, 'admin.users.ban');
    const { duration, reason } = await bodyOf<{ duration: string; reason: string }>(c);
    const event = eventOf(c);
    if (!reason?.trim()) refuse(400, '请填写冻结原因');
    // A duration outside the known lengths suspends for good, while '3d' gives 72 hours. A
    // suspension already running is replaced.
    suspensions.begin(event.userId, reason, duration);
    Object.assign(event, { reviewStatus: 'suspended', actionTaken: 'suspended' });
    platform.logAndTell(me, 'user.ban', ['user', event.userId], { reason, duration });
    return done(c);
  });

  api.post('/admin/moderation/users/:id/unban', (c) => {
    const me = platform.operator(c, 'admin.users.ban');
    // Suspensions are kept in a Map under numeric ids, so the text from the path would never
    // match.
    const id = Number(c.req.param('id'));
    if (!suspensions.of(id)) refuse(409, '该用户未被冻结');
    suspensions.end(id);
    platform.logAndTell(me, 'user.unban', ['user', id]);
    return done(c);
  });
};
