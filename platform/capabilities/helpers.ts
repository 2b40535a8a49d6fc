/*
 * Reports the helper tasks of a space and takes requests to stop them. No task is stored: its
 * state is worked out from its number and the clock whenever a report is made. What is kept is the
 * map of stop requests, which the POST route writes and the next report reads. Both routes answer
 * with a full report, so a caller sees the effect of a stop at once as pending and later as
 * stopped or failed.
 */
import type { Hono } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Space } from '../store.ts';
import type { Desk } from './desk.ts';

const second = 1000;

/** The work that the assistant of the studio hands out, over and over again. */
const pieces = [
  {
    name: 'Find a lamp maker in Porto',
    displayName: 'Pim',
    role: 'research',
    goal: 'Three workshops that bend brass in small numbers.',
    progress: 'Read 14 pages.\nTwo workshops answer e-mails in English.',
    result: 'Three workshops with prices, and one that repairs old lamps.',
  },
  {
    name: 'Plan the week of the bee fair',
    displayName: 'Lou',
    role: 'plan',
    goal: 'A plan that leaves the mornings free.',
    progress: 'Comparing the trains of Thursday and Friday.',
    result: 'A plan for five days, with both trains.',
  },
  {
    name: 'Write the catalogue text',
    role: 'write',
    goal: 'Half a page about each of the six lamps.',
    progress: 'Four of six lamps are described.',
    errorCode: 'SOURCE_UNREADABLE',
  },
] as const;

/** When a task does what, counted from its beginning. */
const starts = 15 * second;
/**
 * These limits are ages in milliseconds and must keep rising, because the status is picked by the
 * highest one that the age has reached.
 */
const ends = 105 * second;
const reviewed = 115 * second;
const delivered = 125 * second;

interface Stop {
  requestId: string;
  at: number;
  /** The AI computer doesn't manage it. */
  fails: boolean;
}

/**
 * The helpers of the assistants. In the studio a new task begins every minute, and the last eight are reported. A stop
 * takes some seconds; the first one of a task that plans fails.
 */
export function helpers(api: Hono, desk: Desk) {
  const { now } = desk.platform;
  const opened = now();
  // Holds the latest stop request for a task of a space; a newer request replaces the older one.
  const stops = new Map<string, Stop>();
  const nameOf = (space: Space, taskId: string) => `${space.id} ${taskId}`;
  // Leaves out moments that haven't come yet, so a task that is still running has no end time.
  const time = (at: number) => (at <= now() ? new Date(at).toISOString() : undefined);

  // Computes one task from its number alone, so the same number keeps its text and its creation
  // time between reports.
  function task(space: Space, number: number) {
    const piece = pieces[number % pieces.length] ?? pieces[0];
    const { name, role, goal, progress } = piece;
    // Task 7 begins when the helpers are set up and task 0 seven minutes earlier, so there is a
    // history of eight tasks from the first report on.
    const created = opened + (number - 7) * 60 * second;
    const taskId = `task-${number}`;
    const stop = stops.get(nameOf(space, taskId));
    const stopsAt = stop && stop.at + 8 * second;
    // Set once eight seconds have passed since a stop that doesn't fail. A failing stop never sets
    // it, and the task runs on.
    const stoppedAt = stopsAt && !stop.fails && stopsAt <= now() ? stopsAt : undefined;
    // The age stands still once a stop has taken effect, and with it the token counts.
    const age = (stoppedAt ?? now()) - created;
    const errorCode = 'errorCode' in piece && age >= ends ? piece.errorCode : undefined;

    // The first true row wins, so the order matters: a stop hides every other state, and a failure
    // must come before "delivered" and "done", whose ages it also reaches. At an age of 110
    // seconds a task without an error is "done", as 125 isn't reached.
    const states = [
      [!!stoppedAt, 'stopped'],
      [!!errorCode, 'failed'],
      [age >= delivered, 'delivered'],
      [age >= ends, 'done'],
      [age >= starts, 'running'],
    ] as const;
    const status = states.find(([is]) => is)?.[1] ?? 'queued';
    // The pending and failed marks of a stop show only while the task is queued or running; once
    // it is over they are both false.
    const isUnderWay = status === 'running' || status === 'queued';
    // Seconds of work so far, held between 0 and 90. At an age of 60 seconds it is 45, which gives
    // 45 × 412 = 18540 input tokens.
    const worked = Math.max(0, Math.min(age, ends) - starts) / second;
    return {
      taskId,
      name,
      displayName: 'displayName' in piece ? piece.displayName : undefined,
      role,
      status,
      progress: status === 'running' ? progress : undefined,
      createdAt: time(created),
      startedAt: age >= starts ? time(created + starts) : undefined,
      endedAt: stoppedAt ? time(stoppedAt) : time(created + ends),
      etaMinutes: 2,
      usage: {
        inputTokens: Math.round(worked * 412),
        outputTokens: Math.round(worked * 38),
        cacheReadTokens: Math.round(worked * 1260),
      },
      resultSummary: 'result' in piece && age >= ends ? piece.result : undefined,
      review: !errorCode && age >= reviewed ? { verdict: 'pass', note: 'Complete and well founded.' } : null,
      errorCode,
      brief: { goal, criteria: 'Every statement names its source.' },
      redoCount: 0,
      pending: isUnderWay && !!stopsAt && stopsAt > now(),
      failed: isUnderWay && !!stop?.fails && Number(stopsAt) <= now(),
    };
  }

  // Lists the tasks with the newest first, for space 11; other spaces get an empty list. The time
  // of the report is rounded down to five seconds.
  function report(space: Space) {
    // 150 seconds after the start this is 7 + 2 = 9, so tasks 9 down to 2 are reported.
    const newest = 7 + Math.floor((now() - opened) / (60 * second));
    return {
      reportedAt: new Date(Math.floor(now() / (5 * second)) * 5 * second).toISOString(),
      tasks: Array.from({ length: space.id === 11 ? 8 : 0 }, (_, index) => task(space, newest - index)),
    };
  }

  api.get('/personal-ai/:space/helpers', (c) => done(c, report(desk.enter(c))));

  api.post('/personal-ai/:space/helpers/:task/stop', async (c) => {
    const space = desk.enter(c);
    const { requestId } = await bodyOf<{ requestId: string }>(c);
    if (!requestId) refuse(400, 'The request has no name.');
    // Looks among the reported tasks, so one that has dropped out of the last eight is not found.
    const one =
      report(space).tasks.find(({ taskId }) => taskId === c.req.param('task')) ??
      refuse(404, 'There is no such task.', 'HELPER_NOT_FOUND');
    const key = nameOf(space, one.taskId);
    const earlier = stops.get(key);
    // A repeat with the same id changes nothing and doesn't restart the eight seconds. It also
    // skips the check below, so it still gets a report after the task has ended.
    if (earlier?.requestId !== requestId) {
      if (one.status !== 'running' && one.status !== 'queued') {
        refuse(409, 'The task is over.', 'HELPER_NOT_RUNNING');
      }
      // Only a first stop of a planning task fails; a second one with another id replaces it and
      // succeeds.
      stops.set(key, { requestId, at: now(), fails: one.role === 'plan' && !earlier });
    }
    return done(c, report(space));
  });
}
