/*
 * Works out the name and picture shown for a message's sender, where an agent may carry a persona
 * or take the assistant's name and face from a private channel.
 */
import type { ChannelContext } from './channelContext';
import type { TeamMessage } from './records';

export type Sender = { name: string; picture?: string | undefined; isAgent: boolean };

/**
 * Names of nothing but spaces count as missing, so the next choice is taken.
 */
export const senderDisplayName = (fallback: string, override: string) =>
  override.trim() || fallback.trim() || 'Unknown';

/** Who a message is from, as its bubble says it. In a private channel the assistant has one name and one face. */
export function senderOf(message: TeamMessage, channel: ChannelContext): Sender {
  const { sender, senderName, senderAgentsId } = message;
  const isAgent = message.senderType === 'agent';
  // An agent without any name falls back to its id; a person never does and ends as "Unknown".
  const ownName =
    sender?.username ||
    (isAgent && sender?.agentName) ||
    senderName ||
    (isAgent && (senderAgentsId || sender?.agentId)) ||
    '';
  // The persona on the message itself wins over the channel's assistant name. People get neither.
  const persona = isAgent ? message.agentPersonaName || (channel.isPrivate && channel.assistantName) : '';
  const face = isAgent && channel.isPrivate && channel.assistantAvatar;
  return {
    name: senderDisplayName(ownName, persona || ''),
    picture: face || sender?.avatar || undefined,
    isAgent,
  };
}

export const assistantOf = ({ assistantName, assistantAvatar }: ChannelContext): Sender => ({
  name: assistantName,
  picture: assistantAvatar || undefined,
  isAgent: true,
});
