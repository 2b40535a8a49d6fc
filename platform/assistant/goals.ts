/*
 * Keeps the goals of each space in memory, serves them, and takes the owner's wishes about them.
 * Goals given in the chat go ahead by themselves, but no timer moves them: their progress is
 * worked out from the time gone by whenever somebody reads the list. Reading therefore also
 * changes the goals, first by settling wishes and then by counting the work. The live event only
 * says that a space has news, and clients fetch the goals through the route.
 */
import { randomUUID } from 'node:crypto';
import { bodyOf, done, refuse } from '../answers.ts';
import { givesGoal, isChinese } from '../chat/chatWords.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import type { Errand } from './errands.ts';
import { createWishes, type Reported, reportTime } from './ownerWishes.ts';

const second = 1000;

/**
 * The id, the pending wish and the mark of a goal that resists come from Reported.
 */
interface Goal extends Reported {
  title: string;
  status: 'active' | 'paused' | 'done' | 'dropped';
  percent: number;
  cadence: string;
  milestones: { title: string; status?: string; due?: string }[];
  priority?: 'high' | 'normal' | 'low';
  deadline?: string;
  nextStep?: string;
  nextCheckIn?: string;
  openTasks?: number;
  blockers?: number;
  /** For a goal that goes ahead while one looks on: milliseconds of work, and until when they are counted. */
  worked?: number;
  /**
   * Moves on with every look, even for a paused goal, while the work itself is added up only for
   * an active one.
   */
  countedAt?: number;
}

/**
 * A function and not a constant, because goals are changed in place and each call has to give new
 * objects.
 */
const english = (): Goal[] => [
  {
    id: 'spanish',
    title: 'Hold a 10-minute conversation in Spanish',
    status: 'active',
    percent: 40,
    priority: 'high',
    deadline: '2027-01-31',
    cadence: 'weekdays',
    nextStep: 'Order a meal in Spanish, with me as the waiter.',
    nextCheckIn: 'tomorrow, 08:30',
    openTasks: 3,
    blockers: 1,
    milestones: [
      { title: 'Know 300 words', status: 'done' },
      { title: 'Speak about the past', status: 'doing', due: '15 November' },
      { title: 'Ten minutes without English', due: '31 January' },
    ],
  },
  {
    id: 'catalogue',
    title: 'A catalogue with all lamps',
    status: 'paused',
    percent: 65,
    cadence: 'none',
    openTasks: 2,
    milestones: [],
    resists: true,
  },
  {
    id: 'bees',
    title: 'Bring the bees through the winter',
    status: 'done',
    percent: 100,
    cadence: 'weekly',
    milestones: [],
  },
];

const chinese = (): Goal[] => [
  {
    id: 'hike',
    title: '秋天走完一条 20 公里的路线',
    status: 'active',
    percent: 30,
    priority: 'high',
    cadence: 'weekly',
    nextStep: '周六先走 12 公里。',
    nextCheckIn: '周五 19:00',
    milestones: [
      { title: '一次走 10 公里', status: 'done' },
      { title: '一次走 15 公里', status: 'doing', due: '10 月' },
    ],
  },
];

/** What two assistants work on in the beginning, by the id of the space. */
const samples: Record<number, typeof english> = { 11: english, 14: chinese };

/**
 * The milestones of a goal from the chat. The arithmetic of progress below expects three of them.
 */
const steps = {
  en: ['Write down what it takes', 'Do the first half', 'Check it and finish'],
  zh: ['列出需要做的事', '完成前一半', '检查并收尾'],
};

/** The goals of assistants on AI computers. "/goal" in the chat adds one, which is reached in a minute and a half. */
export const goals: Feature = (api, { enter, errands, live, now }) => {
  const lists = new Map<number, Goal[]>();
  // Puts a wish into effect. The action is one of these four names, as the route lets no others
  // through.
  const wishes = createWishes<Goal>(now, (goal, action) => {
    const statuses = { pause: 'paused', resume: 'active', complete: 'done', drop: 'dropped' } as const;
    goal.status = statuses[action as keyof typeof statuses];
    if (action === 'complete') goal.percent = 100;
  });

  // Leaves goals without counted work alone, which are the samples. Only 'active' adds the time
  // since the last look, but the mark moves in either case, so that a pause already seen is not
  // counted later.
  function moveOn(goal: Goal) {
    if (goal.worked === undefined || goal.countedAt === undefined) return;
    if (goal.status === 'active') goal.worked += now() - goal.countedAt;
    goal.countedAt = now();
    if (goal.status !== 'active') return;
    // 900 ms of work make one percent. After 45 seconds it is 50, and from 90 seconds on it stays
    // at 100.
    goal.percent = Math.min(100, Math.floor(goal.worked / (0.9 * second)));
    // Thirds begin at 0, 34 and 68 percent. At 50 this gives 1, so the first milestone is done,
    // the second is being worked on and the third is open. At 100 it gives only 2, which is why
    // that case is named below.
    const current = Math.floor(goal.percent / 34);
    goal.milestones.forEach((milestone, index) => {
      milestone.status = index < current || goal.percent === 100 ? 'done' : index === current ? 'doing' : '';
    });
    // At 100 percent no milestone is in work, and the next step becomes undefined.
    goal.nextStep = goal.milestones.find(({ status }) => status === 'doing')?.title;
    if (goal.percent === 100) goal.status = 'done';
  }

  // The first look at a space takes its samples, or an empty list, and keeps them, so later
  // changes last. Wishes are settled before the work is counted, so the counting goes by the new
  // status. Callers get the kept list itself and may add to it.
  function goalsOf(space: Space) {
    const list = lists.get(space.id) ?? samples[space.id]?.() ?? [];
    lists.set(space.id, list);
    wishes.settle();
    list.forEach(moveOn);
    return list;
  }

  const tell = ({ id: teamId }: Space) => live.send(`team:${teamId}`, 'team:pac-goals', { teamId });

  /** An assistant without a computer knows no goals. */
  const report = (space: Space) =>
    space.runtimeKind === 'managed_vm'
      ? { available: true, reportedAt: reportTime(space, now()), goals: goalsOf(space) }
      : { available: false, reportedAt: null, goals: [] };

  const newGoal: Errand = {
    word: givesGoal,
    async carryOut({ space, text, report: say, pause }) {
      const language = isChinese(text) ? 'zh' : 'en';
      say({ en: 'Breaking the goal into steps', zh: '正在拆分目标' }[language]);
      // Comes before the goal is added, so a run stopped here leaves none behind.
      await pause();
      // "/goal Learn to knit" is listed as "Learn to knit". Work starts at 0 from now, and these
      // two fields are what makes the goal move. Nothing is returned, so the reply to the message
      // is written elsewhere.
      goalsOf(space).unshift({
        id: randomUUID(),
        title: text.replace(/^\/goal\s+/, ''),
        status: 'active',
        percent: 0,
        cadence: 'none',
        milestones: steps[language].map((title) => ({ title })),
        worked: 0,
        countedAt: now(),
      });
      tell(space);
    },
  };
  errands.push(newGoal);

  api.get('/private-agent-channels/:space/goals', (c) => done(c, report(enter(c).space)));

  api.post('/private-agent-channels/:space/goals/:goal/action', async (c) => {
    const { me, space } = enter(c);
    // Reading is open to whoever may enter the space, but acting is not.
    if (space.ownerId !== me.id) refuse(403, 'Only the owner decides this.');
    // Going through goalsOf settles wishes first, so the test for a pending one below is up to
    // date.
    const goal =
      goalsOf(space).find(({ id }) => id === c.req.param('goal')) ?? refuse(404, 'There is no such goal.');
    const { action = '' } = await bodyOf<{ action: string }>(c);
    if (!/^(pause|resume|complete|drop)$/.test(action)) refuse(400, 'Nobody can do this.');
    // One wish at a time for a goal, so a second cannot overtake the first.
    if (goal.pending) refuse(409, 'The computer is still busy with this goal.');
    wishes.add(goal, action);
    tell(space);
    return done(c, report(space));
  });
};
