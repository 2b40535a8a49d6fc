/*
 * Runs pretended check-ups of AI computers, started from the settings or by a chat command. A job
 * stores only what was started and when, and its status, report and bundle follow from the clock
 * each time they are read. That is why no timer has to change a job, and the timers there are only
 * send news. Both ways to start a job first make sure that the earlier ones of the space are over,
 * so one runs at a time.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';

const second = 1000;
const GB = 1024 ** 3;

/** How long an action has to wait after it was started. */
const rests = {
  diagnose: 20 * second,
  repair: 30 * second,
  bundle: 30 * second,
  restart_gateway: 60 * second,
};
type Action = keyof typeof rests;
const isAction = (action: unknown): action is Action => typeof action === 'string' && action in rests;

interface Job {
  id: number;
  action: Action;
  source: string;
  createdAt: number;
}

/**
 * These spans are counted in milliseconds, the first two from the start of a job and the third
 * from its end.
 */
const queued = 1 * second;
const takes = 10 * second;
const bundleLasts = 24 * 60 * 60 * second;

const checks = [
  { id: 'gateway', status: 'ok', detail: { active: true, ready: true } },
  { id: 'disk', status: 'warn', detail: { totalBytes: 60 * GB, availBytes: 8.4 * GB, usedPercent: 86 } },
  {
    id: 'memory',
    status: 'ok',
    detail: { totalBytes: 8 * GB, usedPercent: 46, swapUsedBytes: 0.2 * GB, swapTotalBytes: 2 * GB },
  },
  { id: 'docker', status: 'ok', detail: { available: true, runningCount: 2, exitedCount: 1 } },
  { id: 'plugin_trust', status: 'ok', detail: { ok: true } },
];

const largeFiles = [
  { path: 'downloads/manuals.zip', bytes: 3.1 * GB },
  { path: 'browser/recording.webm', bytes: 0.8 * GB },
];

/** The Doctor of the AI computers: each job takes ten seconds and finds that the disk needs attention. */
export const doctor: Feature = (api, platform) => {
  const { live, errands, now, enterComputer } = platform;
  const jobs = new Map<number, Job[]>();
  let lastId = 500;
  // The newest job stands first, on which the searches below rely.
  const jobsOf = (space: Space) => jobs.get(space.id) ?? [];
  const endOf = (job: Job) => job.createdAt + takes;
  const isOver = (job: Job) => now() >= endOf(job);
  // A bundle started at 0 can be fetched from second 10 until 24 hours after that.
  const hasBundle = (job: Job) => job.action === 'bundle' && isOver(job) && now() < endOf(job) + bundleLasts;

  // The findings are the same for each job. Only the time and the freed space differ, and only a
  // repair frees something.
  const reportOf = (job: Job) => ({
    overallStatus: 'warn',
    checkedAt: new Date(endOf(job)).toISOString(),
    freedBytes: job.action === 'repair' ? 1.4 * GB : 0,
    checks,
    workspace: { largeFiles },
  });

  // A job started at 0 is queued at 0.5 seconds, running at 5 and completed from 10 on. Times
  // leave as ISO strings, though the job holds milliseconds.
  function record(job: Job) {
    const age = now() - job.createdAt;
    return {
      ...job,
      createdAt: new Date(job.createdAt).toISOString(),
      completedAt: isOver(job) ? new Date(endOf(job)).toISOString() : null,
      status: isOver(job) ? 'completed' : age < queued ? 'queued' : 'running',
      hasBundle: hasBundle(job),
      summary: isOver(job) ? reportOf(job) : null,
    };
  }

  function start(space: Space, action: Action, source: string) {
    lastId += 1;
    const job = { id: lastId, action, source, createdAt: now() };
    // Keeps the ten newest jobs. Since they run one after another for ten seconds each, a job that
    // drops out began at least 100 seconds ago, which is longer than the longest rest of 60, so no
    // cooldown is lost with it.
    jobs.set(space.id, [job, ...jobsOf(space)].slice(0, 10));
    const tell = () =>
      live.send(`team:${space.id}`, 'team:pac-doctor', { teamId: space.id, job: record(job) });
    // The moments are those at which the status changes. The record is made anew when each timer
    // fires, so each message shows the state of its time.
    for (const moment of [0, queued, takes]) setTimeout(tell, moment);
    return record(job);
  }

  // Counts from the start of the last job of this kind and rounds up to whole seconds. A repair
  // begun 12.5 seconds ago has 17.5 left and gives 18. An action that was not run yet gives 0.
  const restOf = (space: Space, action: Action) => {
    const last = jobsOf(space).find((job) => job.action === action);
    return last ? Math.max(0, Math.ceil((last.createdAt + rests[action] - now()) / second)) : 0;
  };

  const base = '/personal-ai/:space/doctor';

  // Gives all that the page needs in one answer. As the newest job comes first, the first
  // completed one found is the latest.
  api.get(`${base}/status`, (c) => {
    const space = enterComputer(c);
    const all = jobsOf(space).map((job) => record(job));
    const actions = Object.keys(rests) as Action[];
    return done(c, {
      activeJob: all.find(({ status }) => status !== 'completed') ?? null,
      recentJobs: all,
      latestCompleted: all.find(({ status }) => status === 'completed') ?? null,
      cooldowns: Object.fromEntries(actions.map((action) => [action, restOf(space, action)])),
    });
  });

  api.post(`${base}/run`, async (c) => {
    const space = enterComputer(c);
    const { action, source = 'settings' } = await bodyOf<{ action: string; source: string }>(c);
    if (!isAction(action)) refuse(400, 'The Doctor cannot do this.');
    // Tested before the cooldown, so somebody who comes while a job runs learns that and gets no
    // number of seconds.
    if (!jobsOf(space).every(isOver)) refuse(409, 'The Doctor is at work.', 'DOCTOR_ALREADY_RUNNING');
    const retryAfterSec = restOf(space, action);
    // A rest of 0 counts as false and lets the action start.
    if (retryAfterSec) refuse(429, 'Not so soon again.', 'DOCTOR_COOLDOWN', { retryAfterSec });
    return done(c, start(space, action, source));
  });

  api.get(`${base}/jobs/:job/bundle`, (c) => {
    const space = enterComputer(c);
    const job = jobsOf(space).find(({ id }) => id === Number(c.req.param('job')));
    // An unknown number, another kind of job, an unfinished bundle and one that is too old all end
    // here.
    if (!job || !hasBundle(job)) refuse(410, 'This bundle is no longer there.', 'DOCTOR_BUNDLE_EXPIRED');
    return c.json({ space: space.id, job: job.id, report: reportOf(job) });
  });

  errands.push({
    word: /^\/doctor\b/i,
    async carryOut({ space, text, report }) {
      // A busy Doctor or a space without a computer gives no outcome and no report, and the run
      // goes on to its usual reply.
      if (space.runtimeKind !== 'managed_vm' || !jobsOf(space).every(isOver)) return;
      report('Doctor');
      // "/doctor check" looks only, while "/doctor" alone repairs.
      start(space, /\bcheck\b/i.test(text) ? 'diagnose' : 'repair', 'chat');
    },
  });
};
