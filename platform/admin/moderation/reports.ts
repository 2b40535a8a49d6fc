/*
 * Lists reports for operators and carries out what they decide. A stored report holds only ids, so
 * each answer looks up the reporter, the reported person and the task afresh. Handling picks one
 * piece of work by the action's name, runs it, and only then marks the report and logs the
 * decision.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../../answers.ts';
import type { Feature } from '../../context.ts';
import { isFound, pageOf } from '../lists.ts';
import type { Report } from './reportRecords.ts';

/** The reports as operators settle them. */
export const reportConsole: Feature = (api, platform) => {
  const { store, crowd, reports, suspensions, notifications, taskMarket } = platform;

  const personOf = (id: number | undefined) => [...store.people, ...crowd].find((one) => one.id === id);

  const taskOf = ({ reportedTask }: Report) => taskMarket.tasks.find(({ id }) => id === reportedTask?.id);

  /** Whom a report is about: for a task, that is who published it. */
  const reportedIn = (report: Report) => report.userId ?? taskOf(report)?.creator;

  function record(one: Report) {
    // Takes the two raw ids out of the answer, where reporter and reportedUser stand for them.
    const { reporterId, userId, ...report } = one;
    const reported = personOf(reportedIn(one));
    // A task still in the market supplies its present title and status. If it isn't found, id is
    // undefined and the copy inside the report is shown instead.
    const { id, title, status } = taskOf(one) ?? {};
    return {
      ...report,
      ...(id && { reportedTask: { id, title, status } }),
      reporter: { username: personOf(reporterId)?.username },
      reportedUser: reported && {
        username: reported.username,
        email: reported.email,
        status: suspensions.of(reported.id) ? 'banned' : 'active',
      },
    };
  }

  api.get('/admin/reports', (c) => {
    platform.operator(c, 'admin.reports.read');
    const { status, type } = c.req.query();
    // The search covers the reporter's name only, not the reported person's.
    const found = reports.all
      .filter((one) => (!status || one.status === status) && (!type || one.type === type))
      .filter(({ reporterId }) => isFound(c, personOf(reporterId)?.username));
    const { rows, pagination } = pageOf(c, found);
    return done(c, { reports: rows.map(record), pagination });
  });

  const reportOf = (c: Context) =>
    reports.all.find(({ id }) => String(id) === c.req.param('id')) ?? refuse(404, '举报不存在');

  api.get('/admin/reports/:id', (c) => {
    platform.operator(c, 'admin.reports.read');
    return done(c, { report: record(reportOf(c)) });
  });

  api.post('/admin/reports/:id/handle', async (c) => {
    const me = platform.operator(c, 'admin.reports.read');
    const { action = '', reason = '' } = await bodyOf<{ action: string; reason: string }>(c);
    const report = reportOf(c);
    const { reportedTask, reportedComment } = report;
    const userId = reportedIn(report);
    if (report.status !== 'pending') refuse(409, '该举报已处理');

    // These are only functions, so nothing happens until one is chosen and called below.
    const work: Record<string, () => unknown> = {
      // No duration is passed, so the ban is permanent. A refusal here ends the request before the
      // status changes, and the report stays pending.
      ban_user: () => (userId ? suspensions.begin(userId, reason) : refuse(200, '没有可封禁的用户')),
      delete_content() {
        const task = taskOf(report);
        if (task) taskMarket.remove(task, reason);
        // Marks the report's own copy, which record falls back on when the market no longer has
        // the task.
        for (const content of [reportedTask, reportedComment]) if (content) content.status = 'deleted';
      },
      // The operator's reason, if there is one, replaces the text in both languages.
      warn: () =>
        notifications.tell(userId ?? refuse(200, '没有可警告的用户'), {
          type: 'system',
          title: ['A warning from the moderators', '来自管理员的警告'],
          message: [reason || 'Somebody has reported you.', reason || '有人举报了你。'],
        }),
      ignore() {},
    };
    // An empty action, or one such as 'close', finds no work and is refused before anything is
    // changed.
    const carryOut = work[action] ?? refuse(400, '未知的处理方式');
    carryOut();
    report.status = action === 'ignore' ? 'rejected' : 'resolved';
    platform.logAndTell(me, `report.${report.status}`, ['report', report.id], { action, reason });
    return done(c, null, { message: '举报已处理' });
  });
};
