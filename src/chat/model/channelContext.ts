import type { Language } from '../../core/session/texts';
import type { ChatUser, TeamGroup } from './records';
import { isPrivateAgentTeam, type Level, levelOf, spaceDisplayName } from './spaces';

/** The settings of a private channel, as the server sends them. */
export type PrivateChannelSettings = {
  teamId: number | string;
  conversationMode?: string;
  conversation_mode?: string;
  /** "managed_vm": the assistant has an AI computer. */
  runtimeKind?: string;
  /** True: a developer's channel. */
  pacDevTeam?: boolean;
  privateChannelStatus?: string;
  channelReady?: boolean;
  canGenerateToken?: boolean;
  bindingId?: number | string | null;
  bindingStatus?: string;
  tokenGeneration?: number;
  tokenPrefix?: string;
  agentId?: number | string;
  agentUserId?: { displayName?: string; username?: string; avatar?: string } | null;
  observerGroupId?: number | string | null;
  languagePreference?: string;
  /** Only where the memory plan is paid month by month: until when it has been paid. */
  kovaloEntitlement?: { ends_at?: string } | null;
};

/** What the server and the panels know of the open space; whatever is missing has not been loaded. */
type ChannelSources = {
  user: ChatUser;
  /** The language that the user has chosen. */
  preference?: Language | undefined;
  settings?: PrivateChannelSettings | undefined;
  onboarding?: { language?: string } | undefined;
  /** The name that the assistant's core memory gives it. */
  assistantName?: string | undefined;
  assistantAvatar?: string | undefined;
  isAvatarLoading?: boolean;
  personaLabel?: (language: Language) => string;
  computerPlan?: string | undefined;
  isUpdating?: boolean | undefined;
};

/** The conditions by which the chat and its panels decide what they show. */
export type ChannelContext = {
  teamId: string;
  isPrivate: boolean;
  isOwner: boolean;
  /** Unknown until the settings of this very space are here, and in groups. */
  kind: 'computer' | 'developer' | 'plugin' | undefined;
  /** The owner of a channel whose assistant has an AI computer. */
  isComputerOwner: boolean;
  /** The assistant asks the user before it does certain things. */
  hasApprovals: boolean;
  /** The AI computer is being updated: nothing can be written. */
  isUpdating: boolean;
  /** What runs report stands between the messages. */
  showsProgress: boolean;
  /** A group reads English for everybody. */
  language: Language;
  assistantName: string;
  assistantAvatar: string;
  /** A portrait may still come. */
  isAvatarLoading: boolean;
  personaLabel: string;
  level: Level;
};

/** "en" or "zh" in any writing; no other code, so that the next source is asked. */
export function normalizeLanguageCode(value: unknown): Language | undefined {
  const code = typeof value === 'string' ? value.trim().toLowerCase() : '';
  return code === 'en' || code === 'zh' ? code : undefined;
}

export function channelContext(space: TeamGroup, sources: ChannelSources): ChannelContext {
  const isPrivate = isPrivateAgentTeam(space);
  const isOwner = space.role === 'owner';
  const settings = settingsOf(space, sources.settings);
  const kind = settings && kindOf(settings);
  const language = isPrivate ? languageOf(space, sources, settings) : 'en';
  return {
    teamId: space.id,
    isPrivate,
    isOwner,
    kind,
    isComputerOwner: isOwner && kind === 'computer',
    hasApprovals: isOwner && (kind === 'computer' || kind === 'developer'),
    isUpdating: sources.isUpdating === true,
    showsProgress: settings ? kind === 'computer' : isPrivate,
    language,
    assistantName: sources.assistantName?.trim() || spaceDisplayName(space) || 'Weni',
    assistantAvatar: sources.assistantAvatar || settings?.agentUserId?.avatar || space.agentAvatar,
    isAvatarLoading: sources.isAvatarLoading === true,
    personaLabel: (isPrivate && sources.personaLabel?.(language)) || '',
    level: levelOf(sources.computerPlan || space.tier),
  };
}

/** Settings count only for the space that they name. */
const settingsOf = (space: TeamGroup, settings: PrivateChannelSettings | undefined) =>
  isPrivateAgentTeam(space) && String(settings?.teamId) === space.id ? settings : undefined;

function kindOf({ runtimeKind, pacDevTeam }: PrivateChannelSettings) {
  if (runtimeKind === 'managed_vm') return 'computer';
  return pacDevTeam === true ? 'developer' : 'plugin';
}

/** The owner's own choice leads; the channel keeps the language of its set-up for everybody else. */
function languageOf(
  space: TeamGroup,
  { user, preference, onboarding }: ChannelSources,
  settings?: PrivateChannelSettings,
) {
  const isOwn = space.ownerId !== '' && space.ownerId === user.userId;
  return (
    (onboarding && isOwn && preference) ||
    normalizeLanguageCode(onboarding?.language) ||
    normalizeLanguageCode(settings?.languagePreference) ||
    'en'
  );
}
