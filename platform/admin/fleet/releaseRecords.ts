import { type Computer, day, type Fleet, second } from './records.ts';

interface Component {
  kind: string;
  version: string;
  sha256?: string;
}

export interface Release {
  id: number;
  version: string;
  level: string;
  security?: boolean;
  rolloutStage: string;
  teams?: number[] | null;
  failureThreshold: number;
  pausedAt?: number;
  pauseReason?: string;
  withdrawnAt?: number;
  publishedAt: number;
  components: Component[];
  requiresReboot?: boolean;
  notesEn?: string;
  notesZh?: string;
  /** Every second computer can't install it. */
  isFlawed?: boolean;
  /** What became of it on the computers that have had their turn. */
  results: Map<number, 'succeeded' | 'failed'>;
  lastTurnAt: number;
}

/** One computer after the other installs a release. */
const TURN = 3 * second;

/** The releases of the AI computers' software, and how they come to them. */
export function createRollout(fleet: Fleet, now: () => number) {
  const opened = now();

  const past = (id: number, ago: number, more: Partial<Release>): Release => ({
    id,
    version: `2026.${12 - Math.floor(ago / 30)}.${28 - (ago % 28)}-r1`,
    level: 'B',
    rolloutStage: 'all',
    failureThreshold: 3,
    publishedAt: opened - ago * day,
    components: [{ kind: 'plugin', version: `4.0.${24 + id}` }],
    results: new Map(),
    lastTurnAt: opened - 10 * 60 * second,
    ...more,
  });

  const releases = [
    past(4, 1, {
      level: 'C',
      rolloutStage: 'batch_50',
      components: ['core', 'node'].map((kind) => ({ kind, version: '2026.4.0' })),
      isFlawed: true,
      lastTurnAt: opened,
    }),
    past(3, 12, {}),
    past(2, 30, { withdrawnAt: opened - 29 * day }),
    past(1, 47, { security: true, level: 'D', components: [{ kind: 'os_patch', version: '1' }] }),
  ];

  const running = () => fleet.list.filter((one) => fleet.stateOf(one)[0] === 'active');

  function audienceOf({ rolloutStage, teams }: Release): Computer[] {
    const all = running();
    if (rolloutStage === 'canary') return all.filter(({ teamId }) => teams?.includes(teamId));
    const part = { batch_10: 0.1, batch_50: 0.5 }[rolloutStage] ?? 1;
    return all.slice(0, Math.ceil(all.length * part));
  }

  /** Those of this session wait for the owners who are there to install them. */
  const isByOwner = ({ publishedAt }: Release) => publishedAt >= opened;

  /** Lets the computers whose turn has come install their release. */
  function settle() {
    for (const release of releases) {
      const waiting = audienceOf(release).filter(
        ({ teamId, home }) => !release.results.has(teamId) && !(home && isByOwner(release)),
      );
      while (!release.pausedAt && !release.withdrawnAt && now() - release.lastTurnAt >= TURN) {
        const next = waiting.shift();
        release.lastTurnAt = next ? release.lastTurnAt + TURN : now();
        if (!next) break;
        const fails = release.isFlawed && release.results.size % 2 === 1;
        release.results.set(next.teamId, fails ? 'failed' : 'succeeded');
        const failures = [...release.results.values()].filter((result) => result === 'failed').length;
        if (!fails || failures < release.failureThreshold) continue;
        Object.assign(release, { pausedAt: release.lastTurnAt, pauseReason: 'FAILURE_THRESHOLD' });
      }
    }
  }

  const isOut = ({ pausedAt, withdrawnAt }: Release) => !pausedAt && !withdrawnAt;

  return {
    releases,
    running,
    settle,
    /** What an owner can install, as the owner's page reads it. */
    offerFor(teamId: number) {
      const release = releases.find(
        (one) =>
          isByOwner(one) &&
          isOut(one) &&
          !one.results.has(teamId) &&
          audienceOf(one).some((computer) => computer.teamId === teamId),
      );
      if (!release) return undefined;
      const { id, version, level, components, requiresReboot, notesEn = '', notesZh = '' } = release;
      return { id: `vm-${id}`, version, level, requiresReboot, notesEn, notesZh, manifest: { components } };
    },
    /** An owner has installed it; tells whether that is news. */
    report(offerId: string, teamId: number) {
      const release = releases.find(({ id }) => `vm-${id}` === offerId);
      const isNews = !!release && !release.results.has(teamId);
      if (isNews) release.results.set(teamId, 'succeeded');
      return isNews;
    },
  };
}
