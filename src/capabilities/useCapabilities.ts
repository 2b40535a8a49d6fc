import { channelKey, useChannelRecord } from '../chat/channel/channelRecord';
import type { Envelope } from '../core/api/client';
import { apiClient } from '../core/api/clients';
import { statusOf } from '../core/api/errors';
import { path } from '../core/api/path';
import { apply, reload } from '../core/api/queries';
import { type CapabilitiesSnapshot, readCapabilities } from './records';

export type TeamId = string | number;

const recordName = 'capabilities';
export const capabilitiesKey = (teamId: TeamId) => [...channelKey(teamId), recordName];

/** What the assistant may use; null for a space that has no capabilities. */
export async function loadCapabilities(
  teamId: TeamId,
  signal: AbortSignal,
): Promise<CapabilitiesSnapshot | null> {
  try {
    const { data } = await apiClient.get(path`/personal-ai/${teamId}/capabilities`, { signal });
    const snapshot = readCapabilities(data);
    if (!snapshot) throw new Error('The server sent no capabilities.');
    return snapshot;
  } catch (error) {
    if ([403, 404].includes(statusOf(error))) return null;
    throw error;
  }
}

interface CapabilitiesOptions {
  enabled?: boolean;
  /** Milliseconds until the record is read again. Where there are no capabilities it never is. */
  every: (snapshot: CapabilitiesSnapshot | undefined) => number | false;
  /** The assistant's work uses up what is left. */
  onRun?: boolean;
}

export const useCapabilities = (teamId: TeamId, { enabled, every, onRun }: CapabilitiesOptions) =>
  useChannelRecord(teamId, recordName, loadCapabilities, {
    enabled,
    onRun,
    every: (data) => (data === null ? false : every(data)),
  });

export const reloadCapabilities = (teamId: TeamId) => reload(capabilitiesKey(teamId));

/**
 * Waits for a change and shows what the server answers. After a failure the record is read again: the answer may be all
 * that got lost, and a new AI computer has a new key.
 */
export async function changeCapabilities(teamId: TeamId, change: Promise<Envelope<unknown>>) {
  try {
    const snapshot = readCapabilities((await change).data);
    await (snapshot ? apply(capabilitiesKey(teamId), snapshot) : reloadCapabilities(teamId));
  } catch (error) {
    void reloadCapabilities(teamId);
    throw error;
  }
}
