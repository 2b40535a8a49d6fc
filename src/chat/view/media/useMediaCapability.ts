import { useQuery } from '@tanstack/react-query';
import { noMedia } from '../../engine/media';
import { useOpenChat } from '../openChat';

/** What the media service offers in the open space; nothing until it has answered. */
export function useMediaCapability() {
  const { spaceId, media } = useOpenChat().conversation;
  const { data = noMedia } = useQuery({
    queryKey: ['media-capability', spaceId],
    queryFn: media.getMediaCapability,
    // `noMedia` itself means that no answer came: it is asked for again, and what was known before stays.
    refetchInterval: ({ state }) => state.data === noMedia && 30_000,
    structuralSharing: (known, read) => (read === noMedia && known) || read,
  });
  return data;
}
