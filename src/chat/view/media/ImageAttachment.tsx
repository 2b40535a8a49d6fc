/*
 * Shows an attached picture through an object URL made from the conversation's files, with a note
 * in its place while it loads, has failed or has expired.
 */
import { useObjectUrl } from '../../../core/ui/controls/useObjectUrl';
import { useOpenChat } from '../openChat';
import { Picture, PictureNote } from './Picture';

interface ImageAttachmentProps {
  attachmentId: string;
  name: string | undefined;
  galleryId: string | undefined;
}

export function ImageAttachment({ attachmentId, name, galleryId }: ImageAttachmentProps) {
  const { files } = useOpenChat().conversation;
  const { url, state } = useObjectUrl(() => files.attachment(attachmentId), attachmentId);
  // Both end states come before the check of `url`, or a missing address would read as loading
  // forever.
  if (state === 'expired') return <PictureNote>文件已过期 / File expired</PictureNote>;
  if (state === 'failed') return <PictureNote>Image failed to load</PictureNote>;
  if (!url) return <PictureNote>Loading…</PictureNote>;
  const ownName = name ?? (galleryId ? 'image' : 'attachment');
  return <Picture src={url} alt={name ?? 'attachment'} name={ownName} galleryId={galleryId} />;
}
