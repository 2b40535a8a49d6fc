import { useObjectUrl } from '../../../core/ui/useObjectUrl';
import { loadLegacyAttachment } from '../../engine/media';
import { Picture, PictureNote } from './Picture';

interface LegacyImageProps {
  /** Where the file is stored, as the message says. */
  address: string;
  teamId: string;
  messageId: string;
  alt: string;
  galleryId: string | undefined;
}

/** The picture of an older message, which could carry only one file. */
export function LegacyImage({ address, teamId, messageId, alt, galleryId }: LegacyImageProps) {
  const load = (signal: AbortSignal) => loadLegacyAttachment(address, { teamId, messageId, signal });
  const { url, state } = useObjectUrl(load, JSON.stringify([address, teamId, messageId]));
  if (state === 'failed' || state === 'expired') return <PictureNote>Image failed to load</PictureNote>;
  if (!url) return <PictureNote>Loading...</PictureNote>;
  return <Picture src={url} alt={alt} name={alt || 'image'} galleryId={galleryId} opensTab />;
}
