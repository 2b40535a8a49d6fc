import { useQuery } from '@tanstack/react-query';
import type { Envelope } from '../../../core/api/client';
import { ApiError } from '../../../core/api/errors';
import { path } from '../../../core/api/path';
import { expectUnchanged, readNow } from '../../../core/api/queries';
import { isRecord, type Raw, recordsIn, withoutNulls } from '../../../core/records';
import { adminClient } from '../../kit/adminClient';
import { consoleFailure } from '../../kit/consoleFailure';
import { labelIn } from '../../kit/labelIn';

export const releasesAddress = '/pac-vm-upgrades';

/** A version of the AI computers' software that was signed and published. */
export interface VmUpgradeRelease {
  id: string | number;
  version?: string;
  /** How deep it reaches: "B", "C" or "D". */
  level?: string;
  security?: boolean;
  rolloutStage?: string;
  /** The spaces that try it first. */
  teams?: (string | number)[];
  rolloutPausedAt?: string;
  rolloutPauseReason?: string;
  withdrawnAt?: string;
  publishedAt?: string;
  manifest?: { components?: { kind?: string }[] };
}

/** What a computer last said of its software. */
export interface VmInstanceVersion {
  team_id: string | number;
  openclaw_version?: string;
  plugin_version?: string;
  /** A record, or the same as JSON. */
  reported_versions?: unknown;
  reported_release_sequence?: string | number;
  version_reported_at?: string;
  upgrade_status?: string;
  /** 1 while an old version waits to be cleared away. */
  cleanup_pending?: unknown;
}

export const ROLLOUT_STAGE_LABEL: Record<string, string> = {
  canary: '灰度 (canary)',
  batch_10: '10% 放量',
  batch_50: '50% 放量',
  all: '全量 (all)',
};

const UNAVAILABLE = 'UPGRADE_UNAVAILABLE';

/** The data of an answer that says that it succeeded; silence about it is a failure here. */
export async function confirmed<T>(request: Promise<Envelope<T>>): Promise<T> {
  const answer: Partial<Envelope<T>> | null = await request;
  if (answer?.success !== true) throw new ApiError({ status: 200, body: answer });
  return answer.data as T;
}

export const upgradeFailure = (error: unknown) =>
  error instanceof ApiError && !error.lost ? error.code || UNAVAILABLE : consoleFailure(error);

async function loadReleases() {
  const answer: unknown = withoutNulls(await confirmed(adminClient.get(releasesAddress)));
  if (!isRecord(answer)) throw new Error(UNAVAILABLE);
  return {
    releases: recordsIn<VmUpgradeRelease>(answer.releases),
    instances: recordsIn<VmInstanceVersion>(answer.instances),
  };
}

export const releasesQuery = { queryKey: ['console releases'], queryFn: loadReleases };

export const useReleases = () => useQuery(releasesQuery);

export function reportedVersions({ reported_versions: reported }: VmInstanceVersion): Raw {
  try {
    const versions: unknown = typeof reported === 'string' ? JSON.parse(reported) : reported;
    return isRecord(versions) ? versions : {};
  } catch {
    return {};
  }
}

/** What an operator does with a release that is out. */
export interface ReleaseStep {
  label: string;
  /** Where one step follows the other, both have the same button, which keeps the focus. */
  button: 'advance' | 'pause' | 'withdraw';
  address: 'rollout' | 'withdraw';
  body: object;
  question?: (release: VmUpgradeRelease) => string;
  isOffered: (release: VmUpgradeRelease) => boolean;
}

export const releaseSteps: ReleaseStep[] = [
  {
    label: '推进放量',
    button: 'advance',
    address: 'rollout',
    body: { action: 'advance' },
    question: ({ version }) => `确认将版本 ${version} 推进到下一放量阶段？`,
    isOffered: ({ rolloutStage }) => rolloutStage !== 'all',
  },
  {
    label: '恢复放量',
    button: 'pause',
    address: 'rollout',
    body: { action: 'resume' },
    isOffered: ({ rolloutPausedAt }) => !!rolloutPausedAt,
  },
  {
    label: '暂停',
    button: 'pause',
    address: 'rollout',
    body: { action: 'pause', reason: 'ADMIN_PAUSED' },
    isOffered: ({ rolloutPausedAt }) => !rolloutPausedAt,
  },
  {
    label: '撤回',
    button: 'withdraw',
    address: 'withdraw',
    body: {},
    question: () => '确认撤回这个版本？等待中的升级会停止执行。',
    isOffered: () => true,
  },
];

/** Takes a step with one of the releases that are on the screen. */
export async function takeStep(
  { id }: VmUpgradeRelease,
  { button, address, body }: ReleaseStep,
  shown: ReturnType<typeof useReleases>['data'],
) {
  const place = `${releasesAddress}${path`/releases/${id}`}/${address}`;
  if (button !== 'advance') return confirmed(adminClient.act(place, body));
  // It asks for the next stage, whichever that is by now.
  const rolloutIn = ({ releases }: NonNullable<typeof shown>) => {
    const { version, rolloutStage, rolloutPausedAt } = releases.find((one) => one.id === id) ?? {};
    const facts = [version, labelIn(ROLLOUT_STAGE_LABEL, rolloutStage), rolloutPausedAt && '已暂停'];
    return facts.filter(Boolean).join(' · ');
  };
  await expectUnchanged(releasesQuery, shown, rolloutIn);
  const newest = async () => [rolloutIn(await readNow(releasesQuery))];
  return confirmed(adminClient.post(place, body, { name: shown ? rolloutIn(shown) : '', newest }));
}
