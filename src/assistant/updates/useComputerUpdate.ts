import { channelRecord } from '../../chat/channel/channelRecord';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { isRecord } from '../../core/records';
import { type ComputerUpdateView, isUpgradeActive, type UpdateSettings } from './updates';

async function loadUpdate(teamId: string, signal: AbortSignal): Promise<ComputerUpdateView | undefined> {
  const { data } = await apiClient.get(path`/personal-ai/${teamId}/upgrade`, { signal });
  return isRecord(data) ? data : undefined;
}

const ACTIVE_PERIOD_MS = 3000;
const PERIOD_MS = 5 * 60_000;
const FRESH_MS = 60_000;

const isOutdated = (view: ComputerUpdateView | undefined, readAt: number) =>
  isUpgradeActive(view) || Date.now() - readAt > FRESH_MS;

/** What is due for the AI computer of a channel; only its owner asks. */
export const [useComputerUpdate, updateKey] = channelRecord('upgrade', loadUpdate, {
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
