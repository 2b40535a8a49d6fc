import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { normalizeLanguageCode, type PrivateChannelSettings } from '../model/channelContext';
import { isRecord } from '../model/readRecords';

/** What is known of a private channel, by its space: `[...channelKey(id), 'settings']`. */
export const channelKey = (teamId: string) => ['channel', teamId];

/** The settings of a private channel; null when the answer isn't about this one. */
export async function loadPrivateChannelSettings(teamId: string, signal: AbortSignal) {
  try {
    const address = path`/private-agent-channels/${teamId}/settings`;
    const { data } = await apiClient.get<PrivateChannelSettings>(address, { signal });
    const isThisOne =
      isRecord(data) &&
      Number(data.teamId) === Number(teamId) &&
      [data.conversationMode, data.conversation_mode].includes('private_agent');
    return isThisOne ? data : null;
  } catch (error) {
    if (!signal.aborted) console.warn('[TeamChat] private agent settings fetch failed:', error);
    throw error;
  }
}

type CoreMemory = { content?: { agent_identity?: { assistant_name?: unknown } } };

/** The name that the assistant goes by; empty when it has none. */
export async function loadAssistantName(teamId: string, signal: AbortSignal) {
  const address = path`/private-agent-channels/${teamId}/core-memory`;
  const { coreMemory } = await apiClient.get<unknown, { coreMemory?: CoreMemory }>(address, { signal });
  const name = coreMemory?.content?.agent_identity?.assistant_name;
  return typeof name === 'string' ? name.trim() : '';
}

export type AccountingStatus = {
  enabled?: boolean;
  enabledLedgers?: string[];
  warning?: string;
  languagePreference?: string;
};

export async function loadAccountingStatus(teamId: string, signal: AbortSignal) {
  const address = path`/private-agent-channels/${teamId}/accounting/status`;
  return apiClient.get<unknown, AccountingStatus>(address, { signal, timeout: 8000 });
}

/** The settings as the page uses them: the accounting status may know the channel's language better. */
export const withAccounting = (
  settings: PrivateChannelSettings | null | undefined,
  status: AccountingStatus | undefined,
): PrivateChannelSettings | undefined =>
  settings
    ? {
        ...settings,
        languagePreference: normalizeLanguageCode(status?.languagePreference) ?? settings.languagePreference,
      }
    : undefined;
