/*
 * Gives operators a list of tasks, a page for each, and one POST route for each kind of work on
 * them. The routes for work are built from a table that pairs a condition on the task with a
 * function of the task market, which does the actual change and moves the money. Each handler
 * first passes through enter, and the work is reported with logAndTell once it is done.
 */
import type { Context } from 'hono';
import { inPeriod, isFound, pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { isOver, type Task } from './taskRecords.ts';

/** Operators let tasks into the market, and end those that are stuck. */
export const taskConsole: Feature = (api, platform) => {
  const { store, suspensions, taskMarket: market, now } = platform;

  const enter = (c: Context) => platform.operator(c, 'admin.tasks.read');
  const taskOf = (c: Context) =>
    market.tasks.find(({ id }) => id === Number(c.req.param('id'))) ?? refuse(404, '任务不存在');

  // An unknown id gives undefined, so a task can still be shown when its creator is not among the
  // people.
  function userOf(id: number) {
    const person = store.people.find((one) => one.id === id);
    return person && { username: person.username, email: person.email, isBanned: !!suspensions.of(id) };
  }

  // The budget goes out as text with two decimals: 12.5 becomes "12.50".
  const recordOf = (task: Task) => ({
    id: task.id,
    title: task.title,
    description: task.description,
    budget: task.budget.toFixed(2),
    status: task.status,
    taskType: task.type,
    createdAt: task.createdAt,
    adminNote: task.reviewNote,
    creatorUser: userOf(task.creator),
  });

  api.get('/admin/tasks', (c) => {
    enter(c);
    const { status } = c.req.query();
    const found = market.tasks.filter(
      (task) =>
        (!status || task.status === status) &&
        inPeriod(c, task.createdAt, now()) &&
        isFound(c, task.title, task.description),
    );
    const { rows, pagination } = pageOf(c, found);
    // Counts over all tasks, not over those found, so the figures stay the same whatever the
    // operator filters by.
    const count = (wanted: string) => market.tasks.filter((task) => task.status === wanted).length;
    return done(c, {
      tasks: rows.map(recordOf),
      pagination,
      stats: {
        total: market.tasks.length,
        active: count('active'),
        pending: count('pending'),
        completed: count('completed'),
      },
    });
  });

  api.get('/admin/tasks/:id', (c) => {
    enter(c);
    const task = taskOf(c);
    // The number of the applicant is replaced by what userOf tells about them.
    const applications = task.applications.map(({ id, applicantId, status, message, createdAt }) => ({
      ...{ id, status, message, createdAt },
      applicant: userOf(applicantId),
    }));
    return done(c, { task: { ...recordOf(task), applications } });
  });

  /** What operators do with a task: when they may, how, and what it is called afterwards. */
  const works: Record<
    string,
    [isAllowed: (task: Task) => boolean, (task: Task, reason?: string, refund?: boolean) => void, string]
  > = {
    approve: [({ status }) => status === 'pending', market.publish, '任务已通过审核'],
    reject: [({ status }) => status === 'pending', market.reject, '任务已拒绝'],
    'force-complete': [({ status }) => status === 'in_progress', market.complete, '任务已强制完成'],
    'force-cancel': [(task) => !isOver(task), market.forceCancel, '任务已强制取消'],
    // Twice is as good as once, so that a batch that broke off can be finished.
    expire: [() => true, (task, reason) => isOver(task) || market.forceCancel(task, reason), '任务已下架'],
    delete: [() => true, market.remove, '任务已删除'],
  };

  // The key is both the last part of the path and the end of the logged name: approve is logged as
  // task.approve.
  for (const [work, [isAllowed, run, message]] of Object.entries(works)) {
    api.post(`/admin/tasks/:id/${work}`, async (c) => {
      const operator = enter(c);
      const { reason, refund } = await bodyOf<{ reason: string; refund: boolean }>(c);
      // Looked up after the body has been awaited: from here to the end of run nothing is awaited,
      // so no other request can change the state between check and work.
      const task = taskOf(c);
      if (!isAllowed(task)) refuse(409, '任务状态已变化，请刷新后重试');
      // Only a literal true refunds. A missing refund arrives as false, so force-cancel then keeps
      // what was held; expire doesn't pass it on, and forceCancel refunds by default.
      run(task, reason, refund === true);
      // Without a reason, an earlier note stays.
      if (reason) task.reviewNote = reason;
      platform.logAndTell(operator, `task.${work}`, ['task', task.id], { reason });
      return done(c, null, { message });
    });
  }
};
