import { readStored, store } from '../../core/session/storage';
import { voicePlayedKey } from '../model/voice';
import type { Engine } from './engine';

type Reply = Parameters<typeof voicePlayedKey>[0];

export function isVoicePlayed(reply: Reply): boolean {
  const key = voicePlayedKey(reply);
  return !!key && readStored(key) === '1';
}

/** Remembers that the user has heard a voice reply. */
export function markHeard({ store: conversation, spaceId, user }: Engine, attachmentId: string) {
  const { messages } = conversation.getState();
  const message = messages.findLast(({ voiceReply }) => voiceReply?.audioAttachmentId === attachmentId);
  if (!message) return;
  const key = voicePlayedKey({ userId: user.userId, teamId: spaceId, messageId: message.id, attachmentId });
  try {
    if (key) store(key, '1');
  } catch {
    // Without storage the reply counts as new again next time.
  }
}
