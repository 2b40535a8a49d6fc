import { channelRecord } from '../../chat/channel/channelRecord';
import { apiClient } from '../../core/api/clients';
import { ApiError } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { idOf, isRecord, recordsIn } from '../../core/records';
import type { DateValue } from '../../core/ui/texts/dates';

export type DoctorAction = 'diagnose' | 'repair' | 'bundle' | 'restart_gateway';

/** A part of the AI computer, as the Doctor found it. */
export interface DoctorCheck {
  id: string;
  status?: string;
  /** What was measured; each part has its own fields. */
  detail?: Record<string, unknown> | null;
}

export interface HealthReport {
  overallStatus?: string;
  checkedAt?: DateValue;
  /** What a safe repair has cleared away. */
  freedBytes?: number;
  checks: DoctorCheck[];
  largeFiles: { path: string; bytes?: unknown }[];
}

export interface DoctorJob {
  id: string;
  action: string;
  /** "chat": it was asked for in a message. */
  source?: string;
  status: string;
  createdAt?: DateValue;
  completedAt?: DateValue;
  hasBundle?: boolean;
  errorCode?: string;
  summary: HealthReport | undefined;
}

export interface DoctorStatus {
  activeJob: DoctorJob | undefined;
  recentJobs: DoctorJob[];
  /** The job with the latest health report. */
  latestCompleted: DoctorJob | undefined;
  /** The seconds until an action may run again. */
  cooldowns: Partial<Record<DoctorAction, number>>;
}

function readReport(raw: unknown): HealthReport | undefined {
  if (!isRecord(raw)) return undefined;
  const largeFiles = isRecord(raw.workspace) ? raw.workspace.largeFiles : undefined;
  return { ...raw, checks: recordsIn(raw.checks), largeFiles: recordsIn(largeFiles) };
}

function readJob(raw: unknown): DoctorJob | undefined {
  if (!isRecord(raw)) return undefined;
  const id = idOf(raw.id);
  return id ? ({ ...raw, id, summary: readReport(raw.summary) } as DoctorJob) : undefined;
}

/** The status as the server sends it; nothing when it is none. */
function readDoctorStatus(raw: unknown): DoctorStatus | undefined {
  if (!isRecord(raw)) return undefined;
  return {
    activeJob: readJob(raw.activeJob),
    recentJobs: recordsIn(raw.recentJobs).flatMap((job) => readJob(job) ?? []),
    latestCompleted: readJob(raw.latestCompleted),
    cooldowns: isRecord(raw.cooldowns) ? raw.cooldowns : {},
  };
}

export const isOver = ({ status }: DoctorJob) => status !== 'queued' && status !== 'running';

async function loadStatus(teamId: string, signal: AbortSignal) {
  const answer = await apiClient.get(path`/personal-ai/${teamId}/doctor/status`, { signal });
  return readDoctorStatus(isRecord(answer) && 'data' in answer ? answer.data : answer);
}

/** How soon there is something new of a job that runs. */
export const JOB_PERIOD_MS = 3000;

/** Milliseconds until there is something new: of a job that runs, or an action that may run again. */
function nextNews({ activeJob, cooldowns = {} }: Partial<DoctorStatus> = {}): number | false {
  if (activeJob) return JOB_PERIOD_MS;
  const seconds = Object.values(cooldowns).filter((left) => left > 0);
  return seconds.length > 0 && Math.min(...seconds) * 1000;
}

/** What the Doctor does and has found on the AI computer of a space. */
export const [useDoctorStatus, doctorKey] = channelRecord('doctor', loadStatus, {
  every: nextNews,
  onResume: true,
  event: 'team:pac-doctor',
});

export async function startDoctorJob(teamId: string, action: DoctorAction) {
  const address = path`/personal-ai/${teamId}/doctor/run`;
  return readJob((await apiClient.act(address, { action, source: 'settings' })).data);
}

/** The support bundle of a job, as a file. */
export async function loadBundle(teamId: string, jobId: string) {
  const bytes = await apiClient.bytes(path`/personal-ai/${teamId}/doctor/jobs/${jobId}/bundle`);
  // Whatever else arrives in its place must not reach the support.
  const bundle: unknown = JSON.parse(await bytes.text());
  if (!isRecord(bundle) || bundle.success === false) throw new ApiError({ body: bundle });
  return new Blob([bytes], { type: 'application/json;charset=utf-8' });
}
