/*
 * Draws what a message carries besides its text. A message with a voice reply mode gets the reply
 * bubble and its files; any other gets its attachments, followed by the single older file if there
 * is one. Both kinds of picture ask `useGalleryMessageId` whether they belong to the gallery.
 */
import { galleryItemId } from '../model/gallery';
import { attachmentsWithoutVoiceAudio } from '../model/messages';
import type { TeamMessage } from '../model/records';
import { LegacyFile } from './media/FileAttachmentCard';
import { LegacyImage } from './media/LegacyImage';
import { MessageMediaAttachments } from './media/MessageMediaAttachments';
import { VoiceReplyBubble } from './media/VoiceReplyBubble';
import { useOpenChat } from './openChat';

/** The spoken reply, the files and the older single file of a message. */
export function MessageMedia({ message }: { message: TeamMessage }) {
  const { mediaAttachments: files, attachmentUrl, voiceReply } = message;
  // Decided first, so the single older file of a spoken message is not drawn here.
  if (voiceReply?.mode) return <SpokenMessage message={message} />;
  // An audio file among the attachments suppresses the older address; a picture among them does
  // not.
  const hasLegacyFile = attachmentUrl && !files?.some((file) => file.kind === 'audio');
  if (!files?.length && !hasLegacyFile) return null;
  return (
    <div className="mt-1 mb-2 flex flex-col items-start gap-2 last:mb-1">
      <Files message={message} />
      {hasLegacyFile && <OlderFile message={message} address={attachmentUrl} />}
    </div>
  );
}

/** Pictures of a private channel stand in its gallery, once the server has them. */
function useGalleryMessageId({ id, optimistic }: TeamMessage) {
  // Undefined means no gallery: in a shared channel, or while the message is still optimistic.
  const { isPrivate } = useOpenChat().channel;
  return isPrivate && !optimistic ? id : undefined;
}

function SpokenMessage({ message }: { message: TeamMessage }) {
  return (
    <div className="flex flex-col items-start gap-2">
      <VoiceReplyBubble message={message} />
      <Files message={message} />
    </div>
  );
}

function Files({ message }: { message: TeamMessage }) {
  const galleryMessageId = useGalleryMessageId(message);
  // The reply bubble already stands above these files, so the voice audio is left out of the list.
  const files = message.voiceReply?.mode ? attachmentsWithoutVoiceAudio(message) : message.mediaAttachments;
  return <MessageMediaAttachments attachments={files ?? []} galleryMessageId={galleryMessageId} />;
}

function OlderFile({ message, address }: { message: TeamMessage; address: string }) {
  const galleryMessageId = useGalleryMessageId(message);
  const { attachmentName, attachmentType } = message;
  const file = { address, messageId: message.id };
  // A missing type counts as a file, not a picture: `image/png` goes on to `LegacyImage`,
  // undefined ends here.
  if (!attachmentType?.startsWith('image/')) return <LegacyFile {...file} name={attachmentName} />;
  const galleryId = galleryMessageId && galleryItemId(galleryMessageId, 'legacy', address);
  return <LegacyImage {...file} alt={attachmentName || 'image'} galleryId={galleryId} />;
}
