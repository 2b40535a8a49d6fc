/*
 * Gathers the pictures of one space from its messages, both media files of kind image and the
 * single attachment of older messages. A map keyed by the item id keeps them in message order and
 * drops repeats, so the first name found for a picture stays.
 */
import { attachmentsWithoutVoiceAudio } from './messages';
import type { TeamMessage } from './records';

export type GalleryImage = {
  id: string;
  messageId: string;
  /** "legacy": the single attachment of an older message; its address stands in `attachmentId`. */
  source: 'media' | 'legacy';
  attachmentId: string;
  name: string;
};

/**
 * JSON keeps the three parts apart whatever characters they hold, so two different pictures can't
 * end up with the same id.
 */
export const galleryItemId = (messageId: string, source: GalleryImage['source'], attachmentId: string) =>
  JSON.stringify([messageId, source, attachmentId]);

/** The pictures of a space that the gallery steps through, in the order of their messages. */
export function collectGalleryImages(messages: readonly TeamMessage[], teamId: string): GalleryImage[] {
  const images = new Map<string, GalleryImage>();
  for (const message of messages) {
    // A message with an empty teamId counts as belonging to this space.
    const isElsewhere = message.teamId !== '' && message.teamId !== teamId;
    if (!message.id || message.optimistic || message.senderType === 'system' || isElsewhere) continue;
    const add = (source: GalleryImage['source'], attachmentId: string, name = '') => {
      const id = galleryItemId(message.id, source, attachmentId);
      if (!images.has(id)) {
        images.set(id, { id, messageId: message.id, source, attachmentId, name: name || 'image' });
      }
    };
    const isVoice = !!message.voiceReply?.mode;
    const files = (isVoice ? attachmentsWithoutVoiceAudio(message) : message.mediaAttachments) ?? [];
    for (const file of files) {
      if (file.kind === 'image') add('media', file.attachmentId, file.safeName || file.fileName);
    }
    const { attachmentUrl, attachmentType } = message;
    // Addresses that begin with blob: or data: are the client's own content, not a stored file.
    const isStored = !!attachmentUrl && !/^(blob|data):/i.test(attachmentUrl);
    // One audio file in the message is enough to leave the older attachment out, even when its
    // type says image.
    if (
      !isVoice &&
      isStored &&
      attachmentType?.startsWith('image/') &&
      !files.some((f) => f.kind === 'audio')
    ) {
      add('legacy', attachmentUrl, message.attachmentName);
    }
  }
  return [...images.values()];
}
