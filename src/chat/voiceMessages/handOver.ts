// Groups have no voice messages yet: nothing calls this.

import type { TeamMessage } from '../model/records';
import type { LocalVoiceMessage } from './localVoiceMessage';

/** The recordings that the user has sent to a space, as the media service calls them. Without a user, everybody's. */
export function collectOwnVoiceAttachmentIds(
  messages: readonly TeamMessage[],
  teamId: string,
  userId?: string,
) {
  const own = messages.filter(
    ({ senderType, senderId, sender, ...message }) =>
      senderType === 'human' && message.teamId === teamId && (!userId || (senderId ?? sender?.id) === userId),
  );
  const sounds = own.flatMap(({ mediaAttachments = [] }) =>
    mediaAttachments.filter(({ kind, attachmentId }) => kind === 'audio' && attachmentId),
  );
  return new Set(sounds.map(({ attachmentId }) => attachmentId));
}

/** A sent voice message gives way to the server's copy as soon as that can be heard. */
export function reconcileVoiceBubbles(
  entries: readonly LocalVoiceMessage[],
  messages: readonly TeamMessage[],
  teamId: string,
  userId?: string,
  readyAudioIds: ReadonlySet<string> = new Set(),
) {
  const stored = collectOwnVoiceAttachmentIds(messages, teamId, userId);
  const isThere = ({ _voiceStatus, _voiceTeamId, _voiceAttachmentId: id }: LocalVoiceMessage) =>
    _voiceStatus === 'sent' && _voiceTeamId === teamId && !!id && stored.has(id) && readyAudioIds.has(id);
  return { kept: entries.filter((entry) => !isThere(entry)), removed: entries.filter(isThere) };
}
