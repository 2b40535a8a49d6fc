import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../../answers.ts';
import type { Feature } from '../../platform.ts';
import type { Person } from '../../store.ts';
import { isFound, pageOf } from '../consoleLists.ts';

const hour = 3_600_000;

interface Report {
  id: number;
  type: 'user' | 'message' | 'task' | 'comment';
  reporterId: number;
  reason: string;
  description: string;
  status: 'pending' | 'reviewing' | 'resolved' | 'rejected';
  createdAt: string;
  /** Who was reported, or has written what was. */
  userId?: number | undefined;
  reportedTask?: { id: number; title: string; status: string };
  reportedComment?: { id: number; content: string; status: string };
}

type NewReport = Omit<Report, 'id' | 'status' | 'createdAt'>;

const samples: Omit<NewReport, 'reporterId' | 'userId'>[] = [
  { type: 'user', reason: 'spam', description: 'The same offer in every group, five times a day.' },
  {
    type: 'comment',
    reason: 'harassment',
    description: '',
    reportedComment: { id: 812, content: 'Nobody should ever hire you again.', status: 'active' },
  },
  {
    type: 'task',
    reason: 'scam',
    description: 'Asks for a deposit before the work begins.',
    reportedTask: { id: 31, title: 'Translate the care guide', status: 'open' },
  },
  { type: 'message', reason: 'inappropriate_content', description: '对方发送了不当图片。' },
];

/** What people report about each other. */
export function createReports(crowd: readonly Person[], now: () => number) {
  /** The newest comes first. */
  const reports: Report[] = [];

  function add(report: NewReport, createdAt = now()) {
    const id = (reports[0]?.id ?? 0) + 1;
    const added: Report = { ...report, id, status: 'pending', createdAt: new Date(createdAt).toISOString() };
    reports.unshift(added);
    return added;
  }

  for (let index = 0; index < 23; index += 1) {
    const sample = structuredClone(samples[index % samples.length]) as (typeof samples)[number];
    const [reporter, reported] = [crowd[(index * 3) % crowd.length], crowd[(index * 5 + 1) % crowd.length]];
    const people = {
      reporterId: reporter?.id ?? 0,
      userId: sample.type === 'task' ? undefined : reported?.id,
    };
    const report = add({ ...sample, ...people }, now() - (23 - index) * 9 * hour);
    if (index < 14) report.status = index % 3 ? 'resolved' : 'rejected';
    else if (index === 15) report.status = 'reviewing';
  }

  return { all: reports, add };
}

/** The reports as operators settle them. */
export const consoleReports: Feature = (api, platform) => {
  const { store, crowd, reports, suspensions, notifications, taskMarket } = platform;

  const personOf = (id: number | undefined) => [...store.people, ...crowd].find((one) => one.id === id);

  const taskOf = ({ reportedTask }: Report) => taskMarket.tasks.find(({ id }) => id === reportedTask?.id);

  /** Whom a report is about: for a task, that is who published it. */
  const reportedIn = (report: Report) => report.userId ?? taskOf(report)?.creator;

  function record(one: Report) {
    const { reporterId, userId, ...report } = one;
    const reported = personOf(reportedIn(one));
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

    const work: Record<string, () => unknown> = {
      ban_user: () => (userId ? suspensions.begin(userId, reason) : refuse(200, '没有可封禁的用户')),
      delete_content() {
        const task = taskOf(report);
        if (task) taskMarket.remove(task);
        for (const content of [reportedTask, reportedComment]) if (content) content.status = 'deleted';
      },
      warn: () =>
        notifications.tell(userId ?? refuse(200, '没有可警告的用户'), {
          type: 'system',
          title: ['A warning from the moderators', '来自管理员的警告'],
          message: [reason || 'Somebody has reported you.', reason || '有人举报了你。'],
        }),
      ignore() {},
    };
    const carryOut = work[action] ?? refuse(400, '未知的处理方式');
    carryOut();
    report.status = action === 'ignore' ? 'rejected' : 'resolved';
    platform.audit(me, 'report.handle', ['report', report.id], { action, reason });
    return done(c, null, { message: '举报已处理' });
  });
};
