import { useQuery } from '@tanstack/react-query';
import { path } from '../../../core/api/path';
import { adminClient } from '../../kit/adminClient';
import { dataAnyhow } from '../../kit/dataAnyhow';
import { readFleet } from './records';

export const fleetKey = ['console fleet'];

export const useFleet = () =>
  useQuery({
    queryKey: fleetKey,
    queryFn: async () => readFleet(await dataAnyhow(adminClient.get('/personal-ai'))),
  });

/** Tells the platform what was done to a server in the cloud's own console. */
export const confirmServer = (instanceId: string | number, what: 'deleted' | 'power') =>
  adminClient.act(`${path`/personal-ai/instances/${instanceId}`}/confirm-${what}`, {});

export interface PacOrphanReport {
  checkedAt?: string;
  /** The cloud accounts that were asked. */
  providers?: { name?: string; ok?: boolean; checked?: number; code?: string }[];
  orphans?: {
    cloudInstanceId: string;
    provider?: string;
    cloudState?: string;
    taggedTeamId?: string | number;
    taggedGeneration?: string | number;
    /** What the platform has on record for it. */
    platformState?: string;
  }[];
}

export const findOrphans = () => dataAnyhow(adminClient.get<PacOrphanReport>('/personal-ai/cloud/orphans'));
