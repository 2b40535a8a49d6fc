import { useQuery } from '@tanstack/react-query';
import type { Language } from '../../../core/session/language';
import { getMediaStatus } from '../../engine/media';
import { attachmentView, formatFileSize } from '../../model/attachmentView';
import { galleryItemId } from '../../model/gallery';
import type { MediaAttachment } from '../../model/records';
import { AudioAttachmentPlayer } from './AudioAttachmentPlayer';
import { FileAttachmentCard } from './FileAttachmentCard';
import { ImageAttachment } from './ImageAttachment';
import { VideoAttachment } from './VideoAttachment';

interface Shared {
  teamId: string;
  language: Language;
  /** The sound that plays by itself. */
  autoPlayId?: string | undefined;
  /** Of a message whose pictures stand in the gallery of the space. */
  galleryMessageId?: string | undefined;
}

/** The files of a message, one below the other. */
export function MessageMediaAttachments({
  attachments,
  ...shared
}: Shared & { attachments: readonly MediaAttachment[] }) {
  if (!attachments.length || !shared.teamId) return null;
  return (
    <div className="flex max-w-full flex-col items-start gap-2">
      {attachments.map((item) => (
        <MediaAttachmentItem key={item.attachmentId} item={item} {...shared} />
      ))}
    </div>
  );
}

function MediaAttachmentItem({
  item,
  teamId,
  language,
  autoPlayId,
  galleryMessageId,
}: Shared & { item: MediaAttachment }) {
  const { attachmentId } = item;
  const { data: known } = useQuery({
    queryKey: ['media', teamId, attachmentId],
    queryFn: async ({ signal }) => (await getMediaStatus(attachmentId, teamId, signal)) ?? null,
    // Scrolling takes messages away and brings them back: what is known of a file stays known.
    staleTime: Number.POSITIVE_INFINITY,
  });
  const kind = known?.kind || item.kind;
  const name = known?.safeName || undefined;
  const size = formatFileSize(known?.sizeBytes);
  const file = { attachmentId, teamId, name, size, language };
  switch (attachmentView(kind, name)) {
    case 'image': {
      const galleryId = galleryMessageId && galleryItemId(galleryMessageId, 'media', attachmentId);
      return <ImageAttachment {...file} galleryId={galleryId || undefined} />;
    }
    case 'video':
      return <VideoAttachment {...file} />;
    case 'audio':
      return (
        <AudioAttachmentPlayer
          {...file}
          transcript={known?.transcript}
          autoPlay={autoPlayId === attachmentId}
        />
      );
    case 'file':
      return <FileAttachmentCard {...file} kind={kind} />;
  }
}
