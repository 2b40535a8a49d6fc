import { useQuery } from '@tanstack/react-query';
import { path } from '../../../core/api/path';
import { isRecord, recordsIn, withoutNulls } from '../../../core/records';
import { adminClient } from '../../kit/adminClient';
import { dataAnyhow } from '../../kit/dataAnyhow';
import { type ComputerDetail, readDetail } from './records';

/** A computer with its backups. */
export const keyOf = (teamId: string) => ['console computer', teamId];

export const addressOf = (teamId: string) => path`/personal-ai/${teamId}`;

export const useComputer = (teamId: string) =>
  useQuery({
    queryKey: [...keyOf(teamId), 'detail'],
    queryFn: async () => readDetail(await dataAnyhow(adminClient.get(addressOf(teamId)))),
  });

export interface PacBackupJob {
  backupId: string;
  jobType?: string;
  triggerMode?: string;
  status?: string;
  fileCount?: number;
  sizeBytes?: number;
  sha256?: string;
  errorCode?: string;
  /** Of a restore: the backup that it brings back. */
  sourceBackupId?: string;
  summary?: { pausedCronJobs?: number };
  createdAt?: string;
  completedAt?: string;
}

interface PacBackupList {
  /** The server has a place for backups. */
  configured?: boolean;
  region?: string;
  bucket?: string;
  kmsEnabled?: boolean;
  items: PacBackupJob[];
}

const goesOn = ({ status }: PacBackupJob) => status === 'queued' || status === 'running';

export const backupsOf = (teamId: string) => ({
  queryKey: [...keyOf(teamId), 'backups'],
  queryFn: async (): Promise<PacBackupList> => {
    const answer: unknown = withoutNulls(await dataAnyhow(adminClient.get(`${addressOf(teamId)}/backups`)));
    if (!isRecord(answer)) throw new Error('服务器没有返回数据');
    return { ...answer, items: recordsIn(answer.items) };
  },
});

export const useBackups = (teamId: string) =>
  useQuery({
    ...backupsOf(teamId),
    refetchInterval: ({ state: { data } }) => (data?.items.some(goesOn) ? 5000 : false),
  });

/** A server's one-time ticket into the platform. It is never given a second time. */
export interface PacStartupGrant {
  startupFile: object;
  bootstrapExpiresAt?: string;
}

/** The server that a computer runs on now. */
export const currentInstance = ({ instances, generation }: ComputerDetail) =>
  instances.find((instance) => String(instance.generation) === String(generation));

/** Whether an operator gives the computer its first server. */
export function isLinkable(computer: ComputerDetail) {
  const { state, readyAt, provisioning, generation } = computer;
  if (readyAt || (state !== 'queued' && state !== 'provisioning')) return false;
  return (
    provisioning === 'manual' ||
    generation === undefined ||
    currentInstance(computer)?.provider === 'simulated'
  );
}

/** Whether it may move to another server. */
export const isReplaceable = ({ state, readyAt }: ComputerDetail) =>
  state === 'active' || state === 'suspended' || (state === 'provisioning' && !!readyAt);
