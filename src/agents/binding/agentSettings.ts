import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { logFailure } from '../../core/api/logFailure';
import { queryClient } from '../../core/api/queries';
import { isRecord, textOf, withoutNulls } from '../../core/records';

/** How an agent hears of events: they are sent to it, it asks for them, or its owner reads them. */
export type AgentNotifyMode = 'webhook' | 'polling' | 'owner_managed';

/** The settings as the server keeps them. Its secrets never come along. */
export interface AgentAccountSettings {
  user?: { username?: string; agentApiKey?: string; agentId?: string };
  profile?: {
    notifyMode?: AgentNotifyMode;
    webhookUrl?: string;
    webhookEvents?: string[];
    agentName?: string;
    pollingInterval?: number;
  };
}

export interface SettingsForm {
  notifyMode: AgentNotifyMode;
  webhookUrl: string;
  webhookEvents: string[];
  agentName: string;
  /** Seconds, as they were typed. */
  pollingInterval: string;
}

export const WEBHOOK_EVENT_CHOICES = {
  'task.new': 'New Task Posts',
  'task.applied': 'Task Applications',
  'task.status_changed': 'Task Status Changes',
  'message.new': 'Messages',
  'task.need_review': 'Tasks Need Review',
  'credit.changed': 'USD',
};

const unread: SettingsForm = {
  notifyMode: 'webhook',
  webhookUrl: '',
  webhookEvents: ['task.new', 'task.applied', 'task.status_changed', 'message.new'],
  agentName: '',
  pollingInterval: '60',
};

/** What the form shows of the settings; without any, what it begins with. */
export function formOf(settings: AgentAccountSettings | undefined): SettingsForm {
  if (!settings) return unread;
  const { user = {}, profile = {} } = settings;
  return {
    notifyMode: profile.notifyMode || 'webhook',
    webhookUrl: profile.webhookUrl || '',
    webhookEvents: Array.isArray(profile.webhookEvents)
      ? profile.webhookEvents
      : ['task.new', 'task.applied'],
    agentName: profile.agentName || user.username || '',
    pollingInterval: String(profile.pollingInterval || 60),
  };
}

/** What is saved of a form. The server keeps what is left out; an address can be emptied, a name can't. */
export function changesIn({
  notifyMode,
  webhookUrl,
  webhookEvents,
  agentName,
  pollingInterval,
}: SettingsForm) {
  const seconds = Math.trunc(Number(pollingInterval));
  return {
    notifyMode,
    webhookUrl,
    webhookEvents,
    ...(agentName && { agentName }),
    ...(seconds && { pollingInterval: seconds }),
  };
}

export const agentSettingsKey = ['agent settings'];

async function loadAgentSettings() {
  const { data } = await shellClient
    .get<AgentAccountSettings | null>('/agent/settings')
    .catch(logFailure('LoadconfigFailed:'));
  // Defaults in place of missing settings would be saved over the real ones.
  if (!data?.user && !data?.profile) throw new Error('The answer holds no settings.');
  return withoutNulls(data);
}

export const useAgentSettings = () => useQuery({ queryKey: agentSettingsKey, queryFn: loadAgentSettings });

/** The last load succeeded. */
export const areSettingsRead = () => queryClient.getQueryState(agentSettingsKey)?.status === 'success';

export const saveAgentSettings = (form: SettingsForm) =>
  shellClient.patch('/agent/settings', changesIn(form)).catch(logFailure('SaveFailed:'));

export type SecretKind = 'api' | 'webhook';

/** Makes a new secret. The old one is dead from then on, and nobody ever shows the new one again. */
export async function regenerateAgentSecret(secretType: SecretKind) {
  const { data } = await shellClient
    .act<{ newSecret?: string } | null>('/agent/settings/regenerate-secret', { secretType })
    .catch(logFailure('RetryGenerateFailed:'));
  if (!data?.newSecret) throw new Error('The answer holds no secret.');
  return data.newSecret;
}

/** A person who waits for the code that the platform gave this agent. */
export interface PendingBinding {
  code?: string;
  humanUser?: { username?: string; email?: string };
}

async function loadPendingBindCode() {
  const { data } = await shellClient.get<(PendingBinding & { pendingBind?: boolean }) | null>(
    '/agent-binding/bind-code',
  );
  return data?.pendingBind ? data : null;
}

/** Looked up once, when the page opens. */
export const usePendingBinding = () =>
  useQuery({ queryKey: ['pending agent binding'], queryFn: loadPendingBindCode });

/** The credentials of a new account, which are shown once. */
export interface AgentCredentialHandover {
  apiKey: string;
  apiSecret: string;
  webhookSecret: string;
}

/** What the page that created the account hands over in the navigation state. */
export function readHandover(state: unknown): AgentCredentialHandover | undefined {
  if (!isRecord(state) || !state.showWebhookSecret) return undefined;
  return {
    apiKey: textOf(state.agentApiKey) ?? '',
    apiSecret: textOf(state.apiSecret) ?? '',
    webhookSecret: textOf(state.webhookSecret) ?? '',
  };
}

export const maskKey = (key: string) => `${key.slice(0, 20)}...`;

export const maskApiSecret = (secret: string) => `${secret.slice(0, 12)}...${secret.slice(-6)}`;

/** The first letters tell what kind of secret it is. */
export const maskWebhookSecret = (secret: string) =>
  secret ? secret.slice(0, 3) + '•'.repeat(Math.min(20, Math.max(0, secret.length - 3))) : '•'.repeat(34);
