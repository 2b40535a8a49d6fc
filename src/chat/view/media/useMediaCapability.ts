import { useQuery } from '@tanstack/react-query';
import { getMediaCapability, noMedia } from '../../engine/media';

/** What the media service offers in a space; nothing until it has answered. */
export function useMediaCapability(spaceId: string) {
  const { data = noMedia } = useQuery({
    queryKey: ['media-capability', spaceId],
    queryFn: getMediaCapability,
  });
  return data;
}
