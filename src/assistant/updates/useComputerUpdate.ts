import { channelKey, useChannelRecord } from '../../chat/channel/channelRecord';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { isRecord } from '../../core/records';
import { type ComputerUpdateView, isUpgradeActive, type UpdateSettings } from './updates';

const recordName = 'upgrade';
export const updateKey = (teamId: string) => [...channelKey(teamId), recordName];

async function loadComputerUpdate(teamId: string, signal: AbortSignal): Promise<ComputerUpdateView> {
  const { data } = await apiClient.get(path`/personal-ai/${teamId}/upgrade`, { signal });
  if (!isRecord(data)) throw new Error('The server tells nothing of updates.');
  return data;
}

const ACTIVE_PERIOD_MS = 3000;
const PERIOD_MS = 5 * 60_000;
const FRESH_MS = 60_000;

const isOutdated = (view: ComputerUpdateView | undefined, readAt: number) =>
  isUpgradeActive(view) || Date.now() - readAt > FRESH_MS;

/** What is due for the AI computer of a channel; only its owner asks. */
export const useComputerUpdate = (teamId: string, enabled: boolean) =>
  useChannelRecord(teamId, recordName, loadComputerUpdate, {
    enabled,
    every: (view) => (isUpgradeActive(view) ? ACTIVE_PERIOD_MS : PERIOD_MS),
    onResume: isOutdated,
    // No message goes out in the middle of an update while that is being read.
    isKept: true,
  });

/** Shows what the owner has just changed, whether or not the record can be read again. */
const show = (teamId: string, change: Partial<ComputerUpdateView>) =>
  apply<ComputerUpdateView>(updateKey(teamId), (view) => view && { ...view, ...change });

export async function startUpdate(teamId: string) {
  await apiClient.act(path`/personal-ai/${teamId}/upgrade`);
  await show(teamId, { job: { status: 'requested' } });
}

export async function changeUpdateSettings(teamId: string, change: UpdateSettings) {
  await apiClient.put(path`/personal-ai/${teamId}/upgrade/settings`, change);
  await show(teamId, change);
}
