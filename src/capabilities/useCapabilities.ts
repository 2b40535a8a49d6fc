import { channelRecord } from '../chat/channel/channelRecord';
import type { Envelope } from '../core/api/client';
import { apiClient } from '../core/api/clients';
import { statusOf } from '../core/api/errors';
import { path } from '../core/api/path';
import { applyAnswer, reload } from '../core/api/queries';
import { CapabilityError } from './failures';
import { type CapabilitiesSnapshot, readCapabilities } from './records';

export type TeamId = string | number;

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

export const [useCapabilities, capabilitiesKey] = channelRecord('capabilities', loadCapabilities, {
  onResume: true,
});

export const reloadCapabilities = (teamId: TeamId) =>
  reload<CapabilitiesSnapshot | null>(capabilitiesKey(teamId));

/** Fails when the AI computer has no key yet. A new one gets it after some minutes: the latest record tells. */
export async function needSealingKey(teamId: TeamId, known: CapabilitiesSnapshot) {
  const latest = known.sealingKey ? known : await reloadCapabilities(teamId);
  if (!latest?.sealingKey) throw new CapabilityError('VM_KEY_UNAVAILABLE');
}

export interface CapabilityChange {
  send: () => Promise<Envelope<unknown>>;
  /** What the answer tells, where it isn't the whole record. */
  read?: (answer: unknown, latest?: CapabilitiesSnapshot | null) => CapabilitiesSnapshot | undefined;
}

/** Changes something, and shows what the server answers. */
export const changeCapabilities = (teamId: TeamId, { send, read = readCapabilities }: CapabilityChange) =>
  applyAnswer<unknown, CapabilitiesSnapshot | null>(capabilitiesKey(teamId), send(), read);
