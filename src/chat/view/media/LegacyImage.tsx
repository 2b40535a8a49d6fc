import { useObjectUrl } from '../../../core/ui/controls/useObjectUrl';
import { useOpenChat } from '../openChat';
import { Picture, PictureNote } from './Picture';

interface LegacyImageProps {
  /** Where the file is stored, as the message says. */
  address: string;
  messageId: string;
  alt: string;
  galleryId: string | undefined;
}

/** The picture of an older message, which could carry only one file. */
export function LegacyImage({ address, messageId, alt, galleryId }: LegacyImageProps) {
  const { files } = useOpenChat().conversation;
  const { url, state } = useObjectUrl(() => files.legacy(address, messageId), `${messageId} ${address}`);
  if (state === 'failed' || state === 'expired') return <PictureNote>Image failed to load</PictureNote>;
  if (!url) return <PictureNote>Loading...</PictureNote>;
  return <Picture src={url} alt={alt} name={alt || 'image'} galleryId={galleryId} opensTab />;
}
