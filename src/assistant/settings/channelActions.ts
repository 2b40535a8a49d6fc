/*
 * Sends the requests that change a private channel or list the agents it could move to. The three
 * calls that issue a key go through requestKey, which turns an answer without a key into an error,
 * so callers may rely on a token. A language change is confirmed by the server first, then written
 * into the cached onboarding state and channel settings, and announced to the app last.
 */
import { channelSettingsKey } from '../../chat/channel/channelSettings';
import { type OnboardingState, onboardingKey } from '../../chat/channel/onboarding';
import type { ChannelKeyIssue } from '../../chat/engine/pageState';
import { normalizeLanguageCode, type PrivateChannelSettings } from '../../chat/model/channelContext';
import { apiClient, fileClient } from '../../core/api/clients';
import { logBreakdown, logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { apply } from '../../core/api/queries';
import { emitApp } from '../../core/realtime/events';
import type { Language } from '../../core/session/texts';

/** A key that nobody waits for would be lost: its answer may take as long as it takes. */
async function requestKey(address: string, body?: object) {
  const { data } = await fileClient.act<ChannelKeyIssue | null>(address, body);
  // A null answer and one without a token both count as failures here. Otherwise useKeyIssue would
  // show an empty key and close the dialog as if all had gone well.
  if (!data?.channelToken) throw new Error('the server sent no key');
  return data;
}

export const generateChannelKey = (teamId: string) =>
  requestKey(path`/private-agent-channels/${teamId}/binding`);

export const rotateChannelKey = (teamId: string) =>
  requestKey(path`/private-agent-channels/${teamId}/binding/rotate`);

/** Another agent takes over, with the channel's memory and history, under a new key. */
export const switchChannelAgent = (teamId: string, newAgentId: string | number) =>
  requestKey(path`/private-agent-channels/${teamId}/switch-agent`, {
    newAgentId,
    confirmHistoryMemoryInheritance: true,
  });

export interface SwitchCandidate {
  /**
   * May be a string or a number; switchChannelAgent sends it back unchanged.
   */
  agentId: string | number;
  username: string;
  agentName?: string;
}

export async function loadSwitchCandidates(teamId: string, signal: AbortSignal) {
  const address = path`/private-agent-channels/${teamId}/switch-candidates`;
  const { data } = await fileClient
    .get<(SwitchCandidate | null)[] | null>(address, { signal })
    .catch(logFailure('[switch-candidates] failed:'));
  // An answer that is no array becomes an empty list, and null entries are dropped: [null, a]
  // gives [a]. Callers can read the fields without checking each entry.
  return (Array.isArray(data) ? data : []).filter((candidate) => candidate !== null);
}

export const clearPrivateChat = (teamId: string) =>
  apiClient
    .act(path`/private-agent-channels/${teamId}/clear-chat`, {})
    .catch(logBreakdown('[clear-chat] failed:'));

export const deletePrivateChannel = (teamId: string) =>
  apiClient.delete(path`/private-agent-channels/${teamId}`).catch(logBreakdown('[delete-channel] failed:'));

/** An answer counts only when it repeats the language. */
async function requestLanguage(teamId: string, language: Language) {
  const answer = await apiClient.patch<unknown, { language?: unknown }>(
    path`/private-agent-channels/${teamId}/onboarding/language`,
    { language },
    { timeout: 10_000 },
  );
  // Both conditions must hold: success has to be a literal true, and the language in the answer,
  // once normalized, has to equal the one requested. An answer that confirms 'en' after a request
  // for 'zh' is thrown as an error.
  if (answer.success !== true || normalizeLanguageCode(answer.language) !== language) {
    throw new Error('invalid_language_response');
  }
}

/** Sets the language that the channel speaks. */
export async function saveChannelLanguage(teamId: string, language: Language) {
  // Has to come first: when it throws, neither cached record changes and no event goes out.
  await requestLanguage(teamId, language);
  // A record that isn't there stays as it is, since the guard returns the empty value instead of
  // building a state with nothing but a language.
  await apply<OnboardingState>(onboardingKey(teamId), (state) => state && { ...state, language });
  await apply<PrivateChannelSettings>(
    channelSettingsKey(teamId),
    (settings) => settings && { ...settings, languagePreference: language },
  );
  // Comes after both writes, so that whoever hears the event finds the new language in the
  // records.
  emitApp('kovalo-language-changed', language);
}
