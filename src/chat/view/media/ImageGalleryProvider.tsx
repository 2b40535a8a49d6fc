import { type ReactNode, useEffect, useRef, useState } from 'react';
import { createStore } from 'zustand/vanilla';
import type { Language } from '../../../core/session/language';
import type { GalleryImage } from '../../model/gallery';
import { ImageGalleryContext, type LoadedPicture } from './galleryContext';
import { ImageGallery } from './ImageGallery';
import { ImageLightbox } from './ImageLightbox';

/** The pictures of one space, in the order of their messages. */
export type GallerySetting = { teamId: string; images: readonly GalleryImage[]; language: Language };

type Shown = { picture: LoadedPicture } | { teamId: string; imageId: string };

interface ImageGalleryProviderProps {
  /** Without one, every picture opens by itself. */
  gallery: GallerySetting | undefined;
  children: ReactNode;
}

/** Lets everything inside it open pictures as large as the window. */
export function ImageGalleryProvider({ gallery, children }: ImageGalleryProviderProps) {
  const [shown, setShown] = useState<Shown>();
  const [loaded] = useState(() => createStore<ReadonlyMap<string, LoadedPicture>>(() => new Map()));
  const setting = useRef(gallery);
  useEffect(() => {
    setting.current = gallery;
  });

  // One value for good: an opened picture redraws no message.
  const [value] = useState(() => ({
    open({ galleryId, ...picture }: LoadedPicture & { galleryId?: string | undefined }) {
      const image = setting.current?.images.find(({ id }) => id === galleryId);
      setShown(image ? { teamId: image.teamId, imageId: image.id } : { picture });
    },
    close: () => setShown(undefined),
    register(galleryId: string, picture: LoadedPicture) {
      loaded.setState(new Map(loaded.getState()).set(galleryId, picture), true);
      return () => {
        const others = new Map(loaded.getState());
        if (others.get(galleryId)?.src === picture.src && others.delete(galleryId))
          loaded.setState(others, true);
      };
    },
  }));

  const selected =
    shown && 'imageId' in shown && gallery?.teamId === shown.teamId
      ? gallery.images.find(({ id }) => id === shown.imageId)
      : undefined;
  // Its message has gone, or another space is open.
  if (shown && 'imageId' in shown && !selected) setShown(undefined);

  return (
    <ImageGalleryContext value={value}>
      {children}
      {shown && 'picture' in shown && <ImageLightbox {...shown.picture} onClose={value.close} />}
      {gallery && selected && (
        <ImageGallery
          images={gallery.images}
          selected={selected}
          onSelect={(image) => setShown({ teamId: image.teamId, imageId: image.id })}
          onClose={value.close}
          loaded={loaded}
          language={gallery.language}
        />
      )}
    </ImageGalleryContext>
  );
}
