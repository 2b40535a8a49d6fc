import { done, refuse } from '../answers.ts';
import { isChinese } from '../chat/chatWords.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import { createWishes, type Reported, reportTime } from './ownerWishes.ts';

const minute = 60_000;
const hour = 60 * minute;
const day = 24 * hour;

interface Task extends Reported {
  name: string;
  text?: string;
  enabled: boolean;
  schedule: { kind: string; at?: string; everyMs?: number; expr?: string; tz?: string };
  nextRunAt: string;
  deleteAfterRun?: boolean;
  unattendedRead?: boolean;
}

/** The time after so many milliseconds. */
type Clock = (after: number) => string;

const english = (time: Clock): Task[] => [
  {
    id: 'tomatoes',
    name: 'Water the tomatoes',
    text: 'Tell Mira to water the tomatoes on the balcony.',
    enabled: true,
    schedule: { kind: 'at', at: time(5 * hour) },
    nextRunAt: time(5 * hour),
    deleteAfterRun: true,
  },
  {
    id: 'news',
    name: 'Morning news',
    text: 'Read the front pages of three newspapers and sum them up in five lines.',
    enabled: true,
    schedule: { kind: 'cron', expr: '0 7 * * 1-5', tz: 'Europe/Lisbon' },
    nextRunAt: time(14 * hour),
    unattendedRead: true,
  },
  {
    id: 'prices',
    name: 'Watch the price of brass',
    enabled: true,
    schedule: { kind: 'every', everyMs: 6 * hour },
    nextRunAt: time(2 * hour),
    resists: true,
  },
  {
    id: 'review',
    name: 'Review of the week',
    text: 'List what was finished and what has moved to the next week.',
    enabled: false,
    schedule: { kind: 'every', everyMs: 168 * hour },
    nextRunAt: time(60 * hour),
  },
];

const chinese = (time: Clock): Task[] => [
  {
    id: 'weather',
    name: '周末徒步天气',
    text: '查询周六的天气，并提醒带什么。',
    enabled: true,
    schedule: { kind: 'cron', expr: '0 18 * * 5', tz: 'Asia/Shanghai' },
    nextRunAt: time(30 * hour),
  },
  {
    id: 'water',
    name: '喝水提醒',
    enabled: true,
    schedule: { kind: 'every', everyMs: 90 * minute },
    nextRunAt: time(hour),
    resists: true,
  },
];

/** The tasks that the assistants on AI computers have set up, which their owners pause, resume and delete. */
export const schedules: Feature = (api, { approvals, enterComputer, errands, now }) => {
  const lists = new Map<number, Task[]>();
  const deleted = new Set<Task>();
  const time: Clock = (after) => new Date(now() + after).toISOString();
  const wishes = createWishes<Task>(now, (task, action) => {
    if (action === 'pause' || action === 'resume') task.enabled = action === 'resume';
    else if (action === 'delete') deleted.add(task);
    else task.unattendedRead = action === 'allow';
  });

  function tasksOf(space: Space) {
    const samples = space.ownerId === 1 ? english : chinese;
    const list = lists.get(space.id) ?? (space.agentOnline ? samples(time) : []);
    lists.set(space.id, list);
    wishes.settle();
    return list.filter((task) => !deleted.has(task));
  }

  // Reminders that the owner has just allowed.
  errands.push({
    word: /\bremind(er)?\b|提醒/i,
    async carryOut({ space, text, eventId }) {
      const allowed = approvals
        .of(space.id)
        .find((one) => one.eventId === eventId && one.status === 'consumed');
      if (!allowed) return;
      const nine = new Date(now() + day).setHours(9, 0, 0, 0);
      tasksOf(space);
      lists.get(space.id)?.unshift({
        id: allowed.approvalId,
        name: allowed.summary,
        text,
        enabled: true,
        schedule: { kind: 'cron', expr: '0 9 * * *' },
        nextRunAt: new Date(nine).toISOString(),
      });
      return isChinese(text)
        ? '好，我每天 9:00 提醒你。设置的“定时”里可以看到。'
        : 'Done: I remind you every day at 9:00. You find it in the settings, under “Scheduling”.';
    },
  });

  const report = (space: Space) => ({ reportedAt: reportTime(space, now()), jobs: tasksOf(space) });

  api.get('/personal-ai/:space/schedules', (c) => done(c, report(enterComputer(c))));

  api.post('/personal-ai/:space/schedules/:task/:action', (c) => {
    const space = enterComputer(c);
    const { task: id, action } = c.req.param();
    const task = tasksOf(space).find((one) => one.id === id) ?? refuse(404, 'There is no such task.');
    if (!/^(pause|resume|delete|allow|disallow)$/.test(action)) refuse(400, 'Nobody can do this.');
    if (task.pending) refuse(409, 'The computer is still busy with this task.');
    wishes.add(task, action);
    return done(c, report(space));
  });
};
