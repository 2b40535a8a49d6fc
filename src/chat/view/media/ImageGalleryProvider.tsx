/*
 * Keeps track of which picture is open over the conversation and gives everything inside it the
 * calls to open, close and register pictures. Pictures put their loaded source into a small store
 * under their gallery id. Opening one looks its id up among the images collected from the space's
 * messages: a match opens the gallery at that id, anything else opens the lightbox with the
 * picture itself. The gallery is handed the same store, while this component does not subscribe to
 * it, so a registration alone doesn't render it again.
 */
import { type ReactNode, useState } from 'react';
import { createStore } from 'zustand/vanilla';
import { collectGalleryImages } from '../../model/gallery';
import { useOpenChat } from '../openChat';
import { ImageGalleryContext, type LoadedPicture } from './galleryContext';
import { ImageGallery } from './ImageGallery';
import { ImageLightbox } from './ImageLightbox';

type Shown = { picture: LoadedPicture } | { imageId: string };

/** Lets everything inside it open pictures as large as the window. Key it by the space. */
export function ImageGalleryProvider({ children }: { children: ReactNode }) {
  const { spaceId, store } = useOpenChat().conversation;
  const [shown, setShown] = useState<Shown>();
  const [loaded] = useState(() => createStore<ReadonlyMap<string, LoadedPicture>>(() => new Map()));

  // One value for good: an opened picture redraws no message.
  const [value] = useState(() => ({
    // The messages are read at the moment of the call, so the list is current. The store and the
    // space are those of the first render, hence the key by space.
    open({ galleryId, ...picture }: LoadedPicture & { galleryId?: string | undefined }) {
      const images = galleryId ? collectGalleryImages(store.getState().messages, spaceId) : [];
      const image = images.find(({ id }) => id === galleryId);
      setShown(image ? { imageId: image.id } : { picture });
    },
    close: () => setShown(undefined),
    register(galleryId: string, picture: LoadedPicture) {
      // Zustand merges by default, which would turn the Map into a plain object; true replaces the
      // state whole. The copy gives subscribers a new reference to notice.
      loaded.setState(new Map(loaded.getState()).set(galleryId, picture), true);
      return () => {
        const others = new Map(loaded.getState());
        // Another picture may have registered under the same id since; its entry stays unless the
        // source is still this one.
        if (others.get(galleryId)?.src === picture.src && others.delete(galleryId))
          loaded.setState(others, true);
      };
    },
  }));

  return (
    <ImageGalleryContext value={value}>
      {children}
      {shown && 'picture' in shown && <ImageLightbox {...shown.picture} onClose={value.close} />}
      {shown && 'imageId' in shown && (
        <ImageGallery
          selectedId={shown.imageId}
          onSelect={(imageId) => setShown({ imageId })}
          onClose={value.close}
          loaded={loaded}
        />
      )}
    </ImageGalleryContext>
  );
}
