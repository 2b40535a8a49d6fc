import type { Language, Text } from '../../core/session/texts';
import { plainLine } from './markdown';
import type { LastMessage, TeamGroup } from './records';
import { sidebarTime } from './times';
import { voiceReplyPreview } from './voice';

/** The user's channel with the assistant; every other space is a group. */
export const isPrivateAgentTeam = (space: TeamGroup) => space.conversationMode === 'private_agent';
/** The assistant of this space lives on an AI computer. */
export const runsOnComputer = (space: TeamGroup) => space.runtimeKind === 'managed_vm';
export const isArchived = (space: TeamGroup) => space.status === 'archived';
export const isDeleted = (space: TeamGroup) => space.privateChannelStatus === 'deleted';

export const spaceDisplayName = (space: TeamGroup) =>
  (isPrivateAgentTeam(space) && space.agentDisplayName) || space.name;

export type Level = 'Basic' | 'Pro' | 'Max';

export function levelOf(plan: string): Level {
  if (plan === 'max') return 'Max';
  return plan === 'pro' ? 'Pro' : 'Basic';
}

export const levelText = (level: Level, t: Text) => (level === 'Basic' ? t('Basic', '基础') : level);

/** What the list of spaces hears more often than the spaces themselves. */
export type SpaceLiveFields = { lastMessage: LastMessage | null; agentOnline: boolean | undefined };

export const withLiveFields = (space: TeamGroup, live: SpaceLiveFields | undefined): TeamGroup =>
  live ? { ...space, ...live } : space;

/** The line below a space's name, with its time. */
export function lastMessagePreview(space: TeamGroup, language: Language, t: Text, now: number) {
  const { content = '', createdAt = '' } = space.lastMessage ?? {};
  const text = plainLine(voiceReplyPreview(content, t));
  return {
    text: text || space.description || t('No description', '暂无描述'),
    time: text && sidebarTime(createdAt, language, now),
  };
}

/**
 * The space to open: the one that the address asks for, if the user has it, else the first. A deleted channel is
 * never opened.
 */
export function spaceToOpen(spaces: readonly TeamGroup[], wanted: string | null, open: string | undefined) {
  if (wanted) return spaces.find((space) => space.id === wanted);
  return spaces.find((space) => space.id === open) ?? spaces.find((space) => !isDeleted(space));
}
