import { useQuery } from '@tanstack/react-query';
import { noMedia } from '../../engine/media';
import { useOpenChat } from '../openChat';

/** What the media service offers in the open space; nothing until it has answered. */
export function useMediaCapability() {
  const { spaceId, media } = useOpenChat().conversation;
  const { data = noMedia } = useQuery({
    queryKey: ['media-capability', spaceId],
    queryFn: media.getMediaCapability,
  });
  return data;
}
