import type { PercentCrop, PixelCrop } from 'react-image-crop';

export const avatarLimit = 5 * 1024 * 1024;

/** A square of half the shorter side. */
export function firstSelection({ naturalWidth, naturalHeight }: HTMLImageElement): PercentCrop {
  const side = Math.min(naturalWidth, naturalHeight) / 2;
  return {
    unit: '%',
    x: 25.5,
    y: 25.5,
    width: (side / naturalWidth) * 100,
    height: (side / naturalHeight) * 100,
  };
}

/** What the user has chosen of a picture: as part of it, and in the size on the screen. */
export interface Selection {
  part: PercentCrop;
  size: PixelCrop;
}

/** Cuts the selection out, as large as it was on the screen. */
export function cutAvatar(image: HTMLImageElement, { part, size }: Selection): string {
  const canvas = document.createElement('canvas');
  canvas.width = Math.max(1, Math.round(size.width));
  canvas.height = Math.max(1, Math.round(size.height));
  const context = canvas.getContext('2d');
  if (!context) throw new Error('This browser cannot draw pictures.');
  // What is transparent would turn black in a JPEG.
  context.fillStyle = 'white';
  context.fillRect(0, 0, canvas.width, canvas.height);
  const x = image.naturalWidth / 100;
  const y = image.naturalHeight / 100;
  context.drawImage(
    image,
    part.x * x,
    part.y * y,
    part.width * x,
    part.height * y,
    0,
    0,
    canvas.width,
    canvas.height,
  );
  return canvas.toDataURL('image/jpeg', 0.9);
}
