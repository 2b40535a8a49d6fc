import { shellClient } from '../../core/api/clients';
import { statusOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { isRecord, listOf } from '../../core/records';
import { normalizeLanguageCode, type PrivateChannelSettings } from '../model/channelContext';
import { channelRecord } from './channelRecord';

/** The settings of a private channel; an answer that isn't about this one is none. */
async function loadSettings(teamId: string, signal: AbortSignal) {
  try {
    const address = path`/private-agent-channels/${teamId}/settings`;
    const { data } = await shellClient.get<PrivateChannelSettings>(address, { signal });
    const isThisOne =
      isRecord(data) &&
      Number(data.teamId) === Number(teamId) &&
      [data.conversationMode, data.conversation_mode].includes('private_agent');
    if (!isThisOne) throw new Error('The server sent no settings of this channel.');
    return data;
  } catch (error) {
    if (!signal.aborted) console.warn('[TeamChat] private agent settings fetch failed:', error);
    throw error;
  }
}

const RETRY_MS = 5000;

/**
 * Another tab may have made a key or switched the agent. Without its settings a channel shows no requests for approval:
 * they are asked for until they are here, or the server has none for this user.
 */
export const [useChannelSettings, channelSettingsKey] = channelRecord('settings', loadSettings, {
  onShow: true,
  onResume: true,
  every: (settings, error) => !settings && ![403, 404].includes(statusOf(error)) && RETRY_MS,
});

export type AccountingStatus = {
  enabled?: boolean;
  enabledLedgers?: string[];
  warning?: string;
  languagePreference?: string;
};

async function loadAccountingStatus(teamId: string, signal: AbortSignal): Promise<AccountingStatus> {
  const address = path`/private-agent-channels/${teamId}/accounting/status`;
  const answer = await shellClient.get<unknown, AccountingStatus>(address, { signal, timeout: 8000 });
  const enabledLedgers = listOf(answer?.enabledLedgers).filter((key) => typeof key === 'string');
  return { ...answer, enabledLedgers };
}

export const [useAccountingStatus, accountingKey] = channelRecord('accounting', loadAccountingStatus);

/** The settings as the page uses them: the accounting status may know the channel's language better. */
export const withAccounting = (
  settings: PrivateChannelSettings | undefined,
  status: AccountingStatus | undefined,
): PrivateChannelSettings | undefined =>
  settings
    ? {
        ...settings,
        languagePreference: normalizeLanguageCode(status?.languagePreference) ?? settings.languagePreference,
      }
    : undefined;
