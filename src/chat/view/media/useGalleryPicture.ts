/*
 * Finds an address for the selected picture, in this order: lent by a message, kept in the cache,
 * loaded from the server. Lent addresses belong to their lender; the cache owns the loaded ones
 * and releases them.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { statusOf } from '../../../core/api/errors';
import { fileUrl, releaseUrl } from '../../../core/fileUrl';
import type { GalleryImage } from '../../model/gallery';
import { useOpenChat } from '../openChat';
import type { LoadedPicture } from './galleryContext';
import { createPictureCache } from './pictureCache';

type Result = { id: string; url?: string; failure?: 'expired' | 'failed' };

/** The selected picture: lent by its message, kept from before, or loaded now. */
export function useGalleryPicture(
  selected: GalleryImage,
  images: readonly GalleryImage[],
  lent: ReadonlyMap<string, LoadedPicture>,
) {
  const { files } = useOpenChat().conversation;
  const [cache] = useState(createPictureCache);
  const [result, setResult] = useState<Result>();
  const { id, source, attachmentId, messageId } = selected;
  const isLent = lent.has(id);
  // An effect event, so that a new `selected` object with the same `id` doesn't start another
  // load.
  const loadSelected = useEffectEvent(() =>
    source === 'media' ? files.attachment(attachmentId) : files.legacy(attachmentId, messageId),
  );

  useEffect(() => {
    if (isLent) return;
    const kept = cache.take(id);
    if (kept) {
      setResult({ id, url: kept });
      return;
    }
    const stop = new AbortController();
    loadSelected()
      .then(fileUrl)
      .then(
        (url) => (stop.signal.aborted ? releaseUrl(url) : setResult({ id, url: cache.put(id, url) })),
        (error) =>
          stop.signal.aborted || setResult({ id, failure: statusOf(error) === 410 ? 'expired' : 'failed' }),
      );
    // A load can't be called back, so one that ends after the selection has moved on releases its
    // address instead of caching it.
    return () => stop.abort();
  }, [id, isLent, cache]);

  useEffect(() => cache.keep(new Set(images.map((image) => image.id))), [images, cache]);
  // Keeping an empty set releases everything when the gallery goes.
  useEffect(() => () => cache.keep(new Set()), [cache]);

  // Until the effect has run for a new selection, `result` still belongs to the picture before.
  const current = result?.id === id ? result : undefined;
  return {
    url: lent.get(id)?.src ?? current?.url,
    failure: current?.failure,
    /** The browser can't draw what it was given. */
    fail: () => setResult({ id, failure: 'failed' }),
    thumbnail: (imageId: string) => lent.get(imageId)?.src ?? cache.peek(imageId),
  };
}
