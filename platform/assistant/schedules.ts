/*
 * Lists the scheduled tasks of a space with their next runs and takes the owner's wishes about
 * them. A wish only marks its task as pending; it is carried out at the first look at any list
 * once its eight seconds are over, because `tasksOf` settles what is due before it answers. Lists,
 * deletions and wishes all go by the same task objects, so these must be changed in place and
 * never copied into the lists. Nothing here runs a task.
 */
import { done, refuse } from '../answers.ts';
import { isChinese } from '../chat/chatWords.ts';
import { nextDue } from '../clocks.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import { createWishes, type Reported, reportTime } from './ownerWishes.ts';

const minute = 60_000;
const hour = 60 * minute;

interface Task extends Reported {
  name: string;
  text?: string;
  enabled: boolean;
  schedule: { kind: 'at'; at: string } | { kind: 'every'; everyMs: number } | { kind: 'cron'; expr: string };
  /** When the first of many runs was, or will be. */
  since?: string;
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
    deleteAfterRun: true,
  },
  {
    id: 'news',
    name: 'Morning news',
    text: 'Read the front pages of three newspapers and sum them up in five lines.',
    enabled: true,
    schedule: { kind: 'cron', expr: '0 7 * * 1-5' },
    unattendedRead: true,
  },
  {
    id: 'prices',
    name: 'Watch the price of brass',
    enabled: true,
    schedule: { kind: 'every', everyMs: 6 * hour },
    since: time(2 * hour),
    resists: true,
  },
  {
    id: 'review',
    name: 'Review of the week',
    text: 'List what was finished and what has moved to the next week.',
    enabled: false,
    schedule: { kind: 'every', everyMs: 168 * hour },
    since: time(60 * hour),
  },
];

const chinese = (time: Clock): Task[] => [
  {
    id: 'weather',
    name: '周末徒步天气',
    text: '查询周六的天气，并提醒带什么。',
    enabled: true,
    schedule: { kind: 'cron', expr: '0 18 * * 5' },
  },
  {
    id: 'water',
    name: '喝水提醒',
    enabled: true,
    schedule: { kind: 'every', everyMs: 90 * minute },
    since: time(hour),
    resists: true,
  },
];

/** What two assistants have set up before, by the id of the space. */
const samples: Record<number, typeof english> = { 11: english, 14: chinese };

/** The tasks that the assistants on AI computers have set up, which their owners pause, resume and delete. */
export const schedules: Feature = (api, { approvals, clocks, enterComputer, errands, now }) => {
  const lists = new Map<number, Task[]>();
  // Deleted tasks stay in their list and are only filtered out, so the list itself never shrinks.
  const deleted = new Set<Task>();
  const time: Clock = (after) => new Date(now() + after).toISOString();
  // Called eight seconds or more after the wish. The last branch takes whatever is left as `allow`
  // or `disallow`, so the route below has to turn away other words first.
  const wishes = createWishes<Task>(now, (task, action) => {
    if (action === 'pause' || action === 'resume') task.enabled = action === 'resume';
    else if (action === 'delete') deleted.add(task);
    else task.unattendedRead = action === 'allow';
  });

  function tasksOf(space: Space) {
    // The samples are built once and kept. Building them again would move their times along with
    // the clock and lose pending wishes, which hang on the objects.
    const list = lists.get(space.id) ?? samples[space.id]?.(time) ?? [];
    lists.set(space.id, list);
    wishes.settle();
    // A single run vanishes from the list when its time comes, whether or not `deleteAfterRun` is
    // set.
    const isOver = ({ schedule }: Task) => schedule.kind === 'at' && Date.parse(schedule.at) <= now();
    return list.filter((task) => !deleted.has(task) && !isOver(task));
  }

  function nextRunOf({ schedule, since = '' }: Task, { ownerId }: Space) {
    if (schedule.kind === 'at') return Date.parse(schedule.at);
    if (schedule.kind === 'cron') return nextDue(schedule.expr, clocks.of(ownerId), now());
    // Runs are counted from `since`, which an `every` task therefore must have. With a first run
    // 13 hours ago and one every 6 hours, 13 / 6 rounds up to 3, so the next is 18 hours after the
    // first, 5 from now. A first run still ahead gives a negative count, which becomes 0, and so
    // stays the next.
    const first = Date.parse(since);
    return first + Math.max(0, Math.ceil((now() - first) / schedule.everyMs)) * schedule.everyMs;
  }

  // Reminders that the owner has just allowed.
  errands.push({
    word: /\bremind(er)?\b|提醒/i,
    async carryOut({ space, text, eventId }) {
      // Without a used approval for this very event nothing is set up and no answer is given.
      const allowed = approvals
        .of(space.id)
        .find((one) => one.eventId === eventId && one.status === 'consumed');
      if (!allowed) return;
      // Called only so that the list exists, samples included. Its result is a filtered copy, and
      // a task added to that would be lost.
      tasksOf(space);
      lists.get(space.id)?.unshift({
        id: allowed.approvalId,
        name: allowed.summary,
        text,
        enabled: true,
        schedule: { kind: 'cron', expr: '0 9 * * *' },
      });
      return isChinese(text)
        ? '好，我每天 9:00 提醒你。设置的“定时”里可以看到。'
        : 'Done: I remind you every day at 9:00. You find it in the settings, under “Scheduling”.';
    },
  });

  // Paused tasks get a next run too, so readers have to look at `enabled` as well.
  const record = (task: Task, space: Space) => ({
    ...task,
    schedule: { tz: clocks.of(space.ownerId).timeZone, ...task.schedule },
    nextRunAt: new Date(nextRunOf(task, space)).toISOString(),
  });

  const report = (space: Space) => ({
    reportedAt: reportTime(space, now()),
    jobs: tasksOf(space).map((task) => record(task, space)),
  });

  api.get('/personal-ai/:space/schedules', (c) => done(c, report(enterComputer(c))));

  api.post('/personal-ai/:space/schedules/:task/:action', (c) => {
    const space = enterComputer(c);
    const { task: id, action } = c.req.param();
    // Looking the task up settles due wishes first, so one whose eight seconds are over no longer
    // counts as busy below.
    const task = tasksOf(space).find((one) => one.id === id) ?? refuse(404, 'There is no such task.');
    if (!/^(pause|resume|delete|allow|disallow)$/.test(action)) refuse(400, 'Nobody can do this.');
    if (task.pending) refuse(409, 'The computer is still busy with this task.');
    wishes.add(task, action);
    // The wish was added just now, so this report shows the task unchanged but pending.
    return done(c, report(space));
  });
};
