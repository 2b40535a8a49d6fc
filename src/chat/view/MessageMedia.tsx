import { useStore } from 'zustand';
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
  if (voiceReply?.mode) return <SpokenMessage message={message} />;
  const hasLegacyFile = attachmentUrl && !files?.some((file) => file.kind === 'audio');
  if (!files?.length && !hasLegacyFile) return null;
  return (
    <div className="my-1 flex flex-col items-start gap-2">
      <Files message={message} />
      {hasLegacyFile && <OlderFile message={message} address={attachmentUrl} />}
    </div>
  );
}

function useMediaOf(message: TeamMessage) {
  const { conversation, channel, user } = useOpenChat();
  return {
    teamId: message.teamId || channel.teamId,
    userId: user.userId,
    language: channel.language,
    autoPlayId: useStore(conversation.store, (state) => state.autoPlayId),
    /** Pictures of a private channel stand in its gallery, once the server has them. */
    galleryMessageId: channel.isPrivate && !message.optimistic ? message.id : undefined,
  };
}

function SpokenMessage({ message }: { message: TeamMessage }) {
  const { teamId, userId, language, autoPlayId } = useMediaOf(message);
  const audioId = message.voiceReply?.audioAttachmentId;
  return (
    <div className="flex flex-col items-start gap-2">
      <VoiceReplyBubble
        message={message}
        teamId={teamId}
        userId={userId}
        language={language}
        autoPlay={!!audioId && audioId === autoPlayId}
      />
      <Files message={message} />
    </div>
  );
}

function Files({ message }: { message: TeamMessage }) {
  const { userId, ...media } = useMediaOf(message);
  const files = message.voiceReply?.mode ? attachmentsWithoutVoiceAudio(message) : message.mediaAttachments;
  return files?.length ? <MessageMediaAttachments attachments={files} {...media} /> : null;
}

function OlderFile({ message, address }: { message: TeamMessage; address: string }) {
  const { teamId, galleryMessageId } = useMediaOf(message);
  const { attachmentName, attachmentType } = message;
  const file = { address, teamId, messageId: message.id };
  if (!attachmentType?.startsWith('image/')) return <LegacyFile {...file} name={attachmentName} />;
  const galleryId = galleryMessageId && galleryItemId(galleryMessageId, 'legacy', address);
  return <LegacyImage {...file} alt={attachmentName || 'image'} galleryId={galleryId} />;
}
