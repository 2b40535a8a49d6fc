/*
 * Plays a fixed series of activities on the owner's laptop when a message mentions it, and serves
 * the list of what was done. The errand adds each activity to a list in memory and sends it live,
 * once when it starts and again when it is done. The route reads the same list, so a client that
 * connects later sees the same states.
 */
import { randomUUID } from 'node:crypto';
import { done } from '../answers.ts';
import { isChinese } from '../chat/chatWords.ts';
import type { Feature } from '../context.ts';
import type { Errand } from './errands.ts';

interface Activity {
  id: string;
  teamId: number;
  runId?: string;
  createdAt: string;
  deviceLabel: string;
  category: string;
  action: string;
  status: 'running' | 'done' | 'error';
  runnerLabel?: string;
  targetSummary?: string;
}

/** What the assistant does for a message about the laptop. */
const steps: readonly Pick<Activity, 'category' | 'action' | 'targetSummary' | 'runnerLabel'>[] = [
  { category: 'files', action: 'scan_folder', targetSummary: '~/Documents/Lamps' },
  { category: 'files', action: 'search_files', targetSummary: 'invoice 2026' },
  { category: 'cli', action: 'agent_start', runnerLabel: 'Coder', targetSummary: 'rename 14 files' },
  { category: 'browser', action: 'browser_open', targetSummary: 'https://lumen.example' },
  { category: 'calendar', action: 'calendar_list_events', targetSummary: 'This week' },
  { category: 'cli', action: 'task_finished', runnerLabel: 'Coder', targetSummary: '14 files renamed' },
];

/** What the assistant does on the devices of its owner. */
export const deviceActivities: Feature = (api, { errands, live, now, enter }) => {
  // Grows at the end, so the newest stands last. It holds the activities of all spaces.
  const list: Activity[] = [];

  const errand: Errand = {
    word: /\blaptop\b|笔记本/i,
    async carryOut({ space, text, report, pause }) {
      // Without a computer nothing is said, so the reply comes from elsewhere in the run.
      if (space.runtimeKind !== 'managed_vm') return;
      report(isChinese(text) ? '在你的笔记本上查找' : 'Looking on your laptop');
      // Goes to the owner's own channel and not to the team's.
      const tell = (activity: Activity) => live.send(`user:${space.ownerId}`, 'device:activity', activity);
      // One id for the whole errand, which ties the start of the local task to the report of its
      // end.
      const runId = randomUUID();
      for (const step of steps) {
        const activity: Activity = {
          ...{ id: randomUUID(), teamId: space.id, createdAt: new Date(now()).toISOString() },
          ...{ deviceLabel: 'Laptop', status: 'running', ...step },
          ...(step.category === 'cli' && { runId }),
        };
        // The list holds the object itself, so the later change of status shows there too.
        list.push(activity);
        tell(activity);
        // Throws when the run is stopped, and the steps that remain are then not begun.
        await pause();
        // The local task goes on in the background, until it reports its end.
        if (step.action === 'agent_start') continue;
        // Sent a second time under the same id, so a client can replace the first version.
        activity.status = 'done';
        tell(activity);
      }
      return isChinese(text) ? '已经在你的笔记本上完成。' : 'That is done on your laptop.';
    },
  };
  errands.push(errand);

  api.get('/device-nodes/activities', (c) => {
    const { space } = enter(c, c.req.query('teamId'));
    const activities = list.filter(({ teamId }) => teamId === space.id);
    // A negative start takes from the end. With 100 activities and a limit of 20, these are the
    // last 20, still the oldest first.
    return done(c, { activities: activities.slice(-Number(c.req.query('limit') ?? 80)) });
  });
};
