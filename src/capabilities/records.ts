import { isRecord, listOf, partOf, withoutNulls } from '../core/records';

/** What has a quota for each month. */
type MediaCapability = 'image' | 'video' | 'speech' | 'music' | 'search';
export type CapabilityKind = 'chat' | MediaCapability;

/**
 * How the AI computer last found an own key, a mailbox password or an outside account: "pending", "ok" or the word of
 * a failure.
 */
export type CustomKeyStatus = string;

/** The owner's own account at a model provider. The key itself never comes back. */
export interface CustomKeyState {
  status: CustomKeyStatus;
  provider: string;
  providerLabel: string;
  providerLabelZh?: string;
  /** Empty: the provider's default. */
  model?: string;
  region?: string;
  baseUrl?: string;
}

export const chatWindows = ['five_hour', 'week'] as const;
export type ChatWindowName = (typeof chatWindows)[number];

export interface ChatWindow {
  percent: number;
  /** Chat pauses until the reset. */
  exhausted: boolean;
  resetsAt?: string;
}

/** Reset cards that end together; without an end they never do. */
export interface ResetCards {
  expiresAt?: string;
  count: number;
}

export interface ChatQuota {
  /** The platform's windows apply to this space. */
  enforced?: boolean;
  windows?: Partial<Record<ChatWindowName, ChatWindow>>;
  resetCards?: Partial<Record<ChatWindowName, number>>;
  resetCardExpiry?: Partial<Record<ChatWindowName, ResetCards[]>>;
}

export interface ChatCustom {
  /** The owner may chat through a model of their own. */
  allowed?: boolean;
  custom?: CustomKeyState;
  /** The last time that the Kovalo model stood in for the own one. */
  fallbackAlert?: { active: boolean; at?: string; reason?: string };
  /** When that was, from a server that sends no alert. */
  lastFallbackAt?: string;
}

export interface MediaQuota {
  remaining: number;
  limit: number;
  /** "image", "video", "second", "track" or "request". */
  unit: string;
}

export interface CapabilitySetting {
  capability: MediaCapability;
  /** "platform", "custom", "duckduckgo"; with any other word there is none. */
  mode: string;
  quota?: MediaQuota;
  custom?: CustomKeyState;
  customAllowed?: boolean;
}

type ModelNames = Partial<Record<CapabilityKind, string[]>>;

/** A model provider that the owner may bring an account of. */
export interface ProviderOption {
  label: string;
  labelZh?: string;
  /** Names to suggest; a provider without a list for a capability doesn't offer it. */
  models: ModelNames;
  modelsByRegion?: Record<string, ModelNames>;
  regions?: string[];
  /** The provider is reached at an address of the owner's. */
  baseUrl?: 'required' | 'optional';
  /** Its speech takes a voice. */
  voice?: boolean;
  keyHelp?: string;
  keyHelpZh?: string;
  /** "format": whether a key works shows only when it is used. */
  keyCheck?: string;
}

export interface MailProvider {
  label: string;
  oauthOnly?: boolean;
  /** The owner names the servers. */
  custom?: boolean;
  /** The provider's own instructions. */
  help?: string;
}

export interface MailAccountState {
  provider: string;
  providerLabel: string;
  /** In lower case. */
  address: string;
  identity: 'owner' | 'agent';
  backup?: string;
  read: boolean;
  send: boolean;
  notify: boolean;
  notifyLevel: string;
  status: CustomKeyStatus;
  updatedAt?: string;
  imapHost?: string;
  imapPort?: number;
  smtpHost?: string;
  smtpPort?: number;
}

/** A web site in the AI computer's browser. */
export interface BrowserAccount {
  /** "logged_in", "expired" or "not_logged_in". */
  status: string;
  /** "logout" while the computer signs out. */
  pendingAction?: string;
}

export interface OAuthAccount {
  status: CustomKeyStatus;
  accountLabel?: string;
  updatedAt?: string;
}

/** What the assistant of one space may use. */
export interface CapabilitiesSnapshot {
  teamId: string | number;
  /** Secrets are sealed for this key; a new AI computer has none yet. */
  sealingKey?: { publicKey: string; fingerprint: string };
  chat: ChatQuota;
  chatCustom: ChatCustom;
  /** In the order in which they are shown. */
  capabilities: CapabilitySetting[];
  customProviders: Record<string, ProviderOption>;
  email: {
    allowed?: boolean;
    providers: Record<string, MailProvider>;
    account?: MailAccountState;
  };
  browserAccounts: Record<string, BrowserAccount>;
  oauthAccounts: Record<string, OAuthAccount>;
}

/** Without the entries that say nothing. */
const entries = (value: unknown) =>
  Object.fromEntries(Object.entries(partOf(value)).filter(([, one]) => isRecord(one)));

/** The record as the server sends it, with every part in place; nothing when it is none. */
export function readCapabilities(data: unknown): CapabilitiesSnapshot | undefined {
  const raw = withoutNulls(data);
  if (!isRecord(raw)) return undefined;
  const email = partOf(raw.email);
  return {
    ...raw,
    sealingKey: isRecord(raw.sealingKey) ? raw.sealingKey : undefined,
    chat: partOf(raw.chat),
    chatCustom: partOf(raw.chatCustom),
    capabilities: listOf(raw.capabilities).filter(isRecord),
    customProviders: entries(raw.customProviders),
    email: { ...email, providers: entries(email.providers) },
    browserAccounts: entries(raw.browserAccounts),
    oauthAccounts: entries(raw.oauthAccounts),
  } as unknown as CapabilitiesSnapshot;
}

/** The record with the web sites as an answer tells of them; nothing when it doesn't. */
export const withSites = (answer: unknown, latest?: CapabilitiesSnapshot | null) =>
  isRecord(answer) && isRecord(answer.accounts)
    ? readCapabilities({ ...latest, browserAccounts: answer.accounts })
    : undefined;

/** The AI computer is still at work on something that the record shows. */
export const isChecking = (snapshot: CapabilitiesSnapshot) =>
  [
    snapshot.chatCustom.custom,
    snapshot.email.account,
    ...snapshot.capabilities.map(({ custom }) => custom),
    ...Object.values(snapshot.oauthAccounts),
  ].some((checked) => checked?.status === 'pending') ||
  Object.values(snapshot.browserAccounts).some(({ pendingAction }) => pendingAction === 'logout');
