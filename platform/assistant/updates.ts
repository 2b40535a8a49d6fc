/*
 * Offers releases to AI computers and plays through their installation. A job is stored with its
 * start time, and its progress follows from the clock at each request. `computerOf` books a
 * finished job, so it has to come before `nextFor`, which reads what is installed. The handlers
 * change the very object that it keeps for the space.
 */
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';

interface Job {
  id: string;
  release: Release;
  startedAt: number;
  /**
   * Settled when the job starts, but shown only from the `checking` stage on.
   */
  fails: boolean;
}

/**
 * Only the latest job is kept. It stays after its end, so its result can still be read.
 */
interface Computer {
  version: string;
  /** How many of the releases it has, and since when. */
  installed: number;
  installedAt: number;
  job?: Job;
  nightAuto: boolean;
  noticeLevel: string;
}

const second = 1000;
const day = 86_400 * second;

interface Release {
  id: string;
  version: string;
  level: string;
  manifest: { components: { kind: string }[] };
  requiresReboot?: boolean;
  notesEn: string;
  notesZh: string;
}

const releases: Release[] = [
  {
    id: 'release-250',
    version: '2.5.0',
    level: 'C',
    manifest: { components: ['plugin', 'core', 'runtime_deps'].map((kind) => ({ kind })) },
    notesEn: '• Replies begin sooner\n• The browser remembers more sign-ins',
    notesZh: '• 回复更快开始\n• 浏览器能记住更多登录状态',
  },
  {
    id: 'release-251',
    version: '2.5.1',
    level: 'D',
    requiresReboot: true,
    manifest: { components: ['plugin', 'os_patch'].map((kind) => ({ kind })) },
    notesEn: 'Closes a hole in the system’s network software.',
    notesZh: '修复系统网络组件的安全漏洞。',
  },
];

/** When an installation reaches each status, in seconds, and the step that this is. */
const course = [
  [0, 'requested', 0],
  [3, 'preflight', 0],
  [7, 'downloading', 1],
  [20, 'verifying', 2],
  [24, 'waiting_idle', 3],
  [28, 'installing', 4],
  [42, 'restarting', 5],
  [50, 'checking', 6],
] as const;
/**
 * Seconds until a job is over, which leaves 8 for the last stage of the course, from 50 on.
 */
const LENGTH = 58;

/**
 * Updates of the AI computers. The first is a large one, which fails once; half a minute after it a required one
 * follows. What operators publish comes before them. The computer of "Otto" is too old for all of it.
 */
export const updates: Feature = (api, platform) => {
  const { now, atWork, clocks, rollout, fleet } = platform;
  const opened = now();
  const computers = new Map<number, Computer>();

  // Creates the record on first use and books a finished job whenever it is called. A failed job
  // changes neither version nor count, so the same release is offered again.
  function computerOf({ id, createdAt }: Space) {
    // A new computer comes with everything that there is.
    const isNew = Date.parse(createdAt) > opened - day;
    const known = computers.get(id) ?? {
      version: isNew ? '2.5.1' : '2.4.2',
      installed: isNew ? releases.length : 0,
      installedAt: opened - day,
      nightAuto: true,
      noticeLevel: 'all',
    };
    computers.set(id, known);
    const { job } = known;
    // What has been installed meanwhile.
    if (job && !job.fails && secondsOf(job) >= LENGTH) {
      // Once `installed` has gone up, the finished job no longer matches the next release, so
      // later calls can't count it twice. A job for anything but the next release in the list
      // changes the version only if the rollout accepts the report.
      const isNext = job.release === releases[known.installed];
      if (!isNext && !rollout.report(job.release.id, id)) return known;
      known.version = job.release.version;
      if (isNext) known.installed += 1;
      // Taken from the job's end and not from now, so a late look doesn't put off the next
      // release. A job begun at 0 ends at 58 seconds, and the next one of the list is due at 88.
      known.installedAt = job.startedAt + LENGTH * second;
    }
    return known;
  }

  const secondsOf = ({ startedAt }: Job) => (now() - startedAt) / second;

  function stateOf(job: Job) {
    const passed = secondsOf(job);
    // The course runs from early to late, so the last match is the current stage. After 30 seconds
    // that is `installing`, step 4, with 28 seconds to go and `plugin` as the component.
    const [, reached, step] = course.findLast(([from]) => passed >= from) ?? course[0];
    const status = job.fails && reached === 'checking' ? 'rolling_back' : reached;
    const { id, fails } = job;
    const releaseId = job.release.id;
    if (passed >= LENGTH) {
      const endedAt = new Date(job.startedAt + LENGTH * second).toISOString();
      return {
        id,
        releaseId,
        status: fails ? 'failed' : 'succeeded',
        rollback: fails && 'restored',
        endedAt,
      };
    }
    return {
      ...{ id, releaseId, status, step, totalSteps: 7, estimatedSeconds: LENGTH - passed },
      ...(status === 'installing' && { currentComponent: passed < 35 ? 'plugin' : 'core' }),
    };
  }

  /** What is due for a computer: first what operators have published since. */
  function nextFor(space: Space, { installed, installedAt }: Computer) {
    // A closure holds back published releases as well as those of the list.
    if (fleet.closureOf(space)) return undefined;
    return (
      rollout.offerFor(space.id) ?? (now() >= installedAt + 30 * second ? releases[installed] : undefined)
    );
  }

  api.get('/personal-ai/:space/upgrade', (c) => {
    const space = platform.enterComputer(c);
    const computer = computerOf(space);
    const { version, job, nightAuto, noticeLevel } = computer;
    const incompatible = space.name === 'Otto';
    // An incompatible computer is told of no release, so it shows nothing as available, required
    // or urgent.
    const target = incompatible ? undefined : nextFor(space, computer);
    const isUrgent = target?.level === 'D';
    return done(c, {
      available: !!target,
      incompatible,
      required: isUrgent,
      security: isUrgent,
      deadline: isUrgent ? new Date(opened + 3 * day).toISOString() : null,
      timeZone: clocks.of(space.ownerId).timeZone,
      computerReady: space.agentOnline === true,
      ...{ nightAuto, noticeLevel, target },
      current: { pluginVersion: version, openclawVersion: '2026.3.2' },
      job: job && stateOf(job),
    });
  });

  api.post('/personal-ai/:space/upgrade', (c) => {
    const space = platform.enterComputer(c);
    const computer = computerOf(space);
    const release = nextFor(space, computer) ?? refuse(409, 'There is nothing to install.');
    const { job } = computer;
    // Asking again during an installation changes nothing and is answered as a success, so a
    // repeated click can't restart the job.
    if (job && secondsOf(job) < LENGTH) return done(c);
    if ([...atWork].some((run) => run.space === space)) {
      refuse(409, 'The assistant is at work.', 'UPGRADE_TRY_LATER');
    }
    const id = `job-${now().toString(36)}`;
    // Only the first job of a computer can fail, and only with a release from the list. After any
    // earlier job, even a published one, the next goes through.
    computer.job = { id, release, startedAt: now(), fails: !job && releases.includes(release) };
    return done(c);
  });

  api.put('/personal-ai/:space/upgrade/settings', async (c) => {
    const computer = computerOf(platform.enterComputer(c));
    const { nightAuto, noticeLevel } = await bodyOf<Computer>(c);
    // The type is checked, not the truth, so that `false` can switch it off. A field left out
    // keeps its value.
    if (typeof nightAuto === 'boolean') computer.nightAuto = nightAuto;
    if (noticeLevel) computer.noticeLevel = noticeLevel;
    return done(c);
  });
};
