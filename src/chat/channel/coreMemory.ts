import { shellClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { isRecord, type Raw, textOf } from '../../core/records';
import { channelRecord } from './channelRecord';

/** What the assistant has written down about its owner and about itself. */
export interface CoreMemory {
  content: Raw;
  updatedAt: string | undefined;
}

async function loadCoreMemory(teamId: string, signal: AbortSignal): Promise<CoreMemory> {
  const address = path`/private-agent-channels/${teamId}/core-memory`;
  const { coreMemory } = await shellClient.get<unknown, { coreMemory?: unknown }>(address, { signal });
  const { content, timestamps }: Raw = isRecord(coreMemory) ? coreMemory : {};
  return {
    content: isRecord(content) ? content : {},
    updatedAt: isRecord(timestamps) ? textOf(timestamps.updatedAt) : undefined,
  };
}

export const [useCoreMemory] = channelRecord('core-memory', loadCoreMemory, { onShow: true });

/** What stands at a dotted path: `agent_identity.vibe`. */
export const valueAt = (record: unknown, place: string) =>
  place.split('.').reduce((value, name) => (isRecord(value) ? value[name] : undefined), record);

/** The name that the assistant goes by; none while it has none. */
export const useAssistantName = (teamId: string, enabled = true) =>
  textOf(valueAt(useCoreMemory(teamId, enabled).data?.content, 'agent_identity.assistant_name'));
