/*
 * Lays out the files of a message and chooses a view for each. Two or more pictures go into a
 * two-column grid at the top, and the other files follow in their given order; a lone picture
 * keeps its place in that list. Each item then asks for its own record by attachment id, and what
 * the record says of kind and name goes before what the message said.
 */
import { attachmentView, formatFileSize } from '../../model/attachmentView';
import { galleryItemId } from '../../model/gallery';
import type { MediaAttachment } from '../../model/records';
import { useOpenChat } from '../openChat';
import { useConversationRecord } from '../useConversationRecord';
import { AudioAttachmentPlayer } from './AudioAttachmentPlayer';
import { FileAttachmentCard } from './FileAttachmentCard';
import { ImageAttachment } from './ImageAttachment';
import { VideoAttachment } from './VideoAttachment';

interface MessageMediaAttachmentsProps {
  attachments: readonly MediaAttachment[];
  /** Of a message whose pictures stand in the gallery of the space. */
  galleryMessageId?: string | undefined;
}

/** The files of a message, one below the other. Several pictures stand side by side above the others. */
export function MessageMediaAttachments({ attachments, galleryMessageId }: MessageMediaAttachmentsProps) {
  if (!attachments.length) return null;
  // This goes by the kind in the message, not by the fetched record, so a record that arrives
  // later doesn't move items in or out of the grid. For image, file, image the grid takes two and
  // the file stands below.
  const pictures = attachments.filter(({ kind }) => kind === 'image');
  const hasGrid = pictures.length > 1;
  const show = (item: MediaAttachment) => (
    <MediaAttachmentItem key={item.attachmentId} item={item} galleryMessageId={galleryMessageId} />
  );
  return (
    <div className="flex w-full flex-col items-start gap-2">
      {hasGrid && (
        <div data-grid className="grid w-full grid-cols-2 gap-1.5">
          {pictures.map(show)}
        </div>
      )}
      {attachments.filter((item) => !hasGrid || !pictures.includes(item)).map(show)}
    </div>
  );
}

interface MediaAttachmentItemProps {
  item: MediaAttachment;
  galleryMessageId: string | undefined;
}

function MediaAttachmentItem({ item, galleryMessageId }: MediaAttachmentItemProps) {
  const { media } = useOpenChat().conversation;
  const { attachmentId } = item;
  // An unknown file gives null, and the fields below then fall back to those of the message; only
  // the size has no such fallback.
  const { data: known } = useConversationRecord(
    ['file', attachmentId],
    async () => (await media.getMediaStatus(attachmentId)) ?? null,
  );
  // An empty kind or name in the record counts as missing too, which ?? would let through.
  const kind = known?.kind || item.kind;
  const name = known?.safeName || item.safeName || item.fileName;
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
