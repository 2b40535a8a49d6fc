import { createContext, useContext } from 'react';

/** A picture that is already here. Whoever shows it owns its address. */
export type LoadedPicture = { src: string; name: string };

interface ImageGalleryValue {
  /** Shows the picture as large as the window; with the `galleryId` of a picture of the gallery, among the others. */
  open: (picture: LoadedPicture & { galleryId?: string | undefined }) => void;
  close: () => void;
  /** Lends a loaded picture to the gallery, until the returned function takes it back. */
  register?: (galleryId: string, picture: LoadedPicture) => () => void;
}

export const ImageGalleryContext = createContext<ImageGalleryValue>({ open() {}, close() {} });

export const useImageGallery = () => useContext(ImageGalleryContext);
