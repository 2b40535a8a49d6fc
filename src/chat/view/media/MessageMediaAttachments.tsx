import { useQuery } from '@tanstack/react-query';
import { attachmentView, formatFileSize } from '../../model/attachmentView';
import { galleryItemId } from '../../model/gallery';
import type { MediaAttachment } from '../../model/records';
import { useOpenChat } from '../openChat';
import { AudioAttachmentPlayer } from './AudioAttachmentPlayer';
import { FileAttachmentCard } from './FileAttachmentCard';
import { ImageAttachment } from './ImageAttachment';
import { VideoAttachment } from './VideoAttachment';

interface MessageMediaAttachmentsProps {
  attachments: readonly MediaAttachment[];
  /** Of a message whose pictures stand in the gallery of the space. */
  galleryMessageId?: string | undefined;
}

/** The files of a message, one below the other. */
export function MessageMediaAttachments({ attachments, galleryMessageId }: MessageMediaAttachmentsProps) {
  if (!attachments.length) return null;
  return (
    <div className="flex max-w-full flex-col items-start gap-2">
      {attachments.map((item) => (
        <MediaAttachmentItem key={item.attachmentId} item={item} galleryMessageId={galleryMessageId} />
      ))}
    </div>
  );
}

interface MediaAttachmentItemProps {
  item: MediaAttachment;
  galleryMessageId: string | undefined;
}

function MediaAttachmentItem({ item, galleryMessageId }: MediaAttachmentItemProps) {
  const { spaceId, media } = useOpenChat().conversation;
  const { attachmentId } = item;
  const { data: known } = useQuery({
    queryKey: ['media', spaceId, attachmentId],
    queryFn: async ({ signal }) => (await media.getMediaStatus(attachmentId, signal)) ?? null,
    // Scrolling takes messages away and brings them back: what is known of a file stays known.
    gcTime: Number.POSITIVE_INFINITY,
    staleTime: Number.POSITIVE_INFINITY,
  });
  const kind = known?.kind || item.kind;
  const name = known?.safeName || undefined;
  const size = formatFileSize(known?.sizeBytes);
  const file = { attachmentId, name, size };
  switch (attachmentView(kind, name)) {
    case 'image': {
      const galleryId = galleryMessageId && galleryItemId(galleryMessageId, 'media', attachmentId);
      return <ImageAttachment {...file} galleryId={galleryId || undefined} />;
    }
    case 'video':
      return <VideoAttachment {...file} />;
    case 'audio':
      return <AudioAttachmentPlayer attachmentId={attachmentId} transcript={known?.transcript} />;
    case 'file':
      return <FileAttachmentCard {...file} kind={kind} />;
  }
}
