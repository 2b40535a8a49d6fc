import { useObjectUrl } from '../../../core/ui/useObjectUrl';
import { fetchMediaContent } from '../../engine/media';
import { Picture, PictureNote } from './Picture';

interface ImageAttachmentProps {
  attachmentId: string;
  teamId: string;
  name: string | undefined;
  galleryId: string | undefined;
}

export function ImageAttachment({ attachmentId, teamId, name, galleryId }: ImageAttachmentProps) {
  const load = (signal: AbortSignal) => fetchMediaContent(attachmentId, teamId, signal);
  const { url, state } = useObjectUrl(load, attachmentId);
  if (state === 'expired') return <PictureNote>文件已过期 / File expired</PictureNote>;
  if (state === 'failed') return <PictureNote>Image failed to load</PictureNote>;
  if (!url) return <PictureNote>Loading…</PictureNote>;
  const ownName = name ?? (galleryId ? 'image' : 'attachment');
  return <Picture src={url} alt={name ?? 'attachment'} name={ownName} galleryId={galleryId} />;
}
