import { ZoomIn } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { useImageGallery } from './galleryContext';

interface PictureProps {
  src: string;
  alt: string;
  /** Its name in the gallery and for saving. */
  name: string;
  galleryId: string | undefined;
  /** Without a gallery, a press on the picture opens it in a tab of its own. */
  opensTab?: boolean;
}

/** A picture in a message. It lends itself to the gallery while it is shown. */
export function Picture({ src, alt, name, galleryId, opensTab = false }: PictureProps) {
  const { open, register } = useImageGallery();
  useEffect(
    () => (galleryId ? register?.(galleryId, { src, name }) : undefined),
    [galleryId, register, src, name],
  );

  const zoom = () => open({ src, name, galleryId });
  const [isBroken, setBroken] = useState(false);
  const picture = isBroken ? (
    <PictureNote>Image failed to load</PictureNote>
  ) : (
    <img
      src={src}
      alt={alt}
      loading="lazy"
      onError={() => setBroken(true)}
      className={mergeClasses(
        'max-h-48 min-h-11 max-w-60 min-w-11 rounded-xl object-scale-down',
        'in-data-grid:absolute in-data-grid:inset-0 in-data-grid:size-full in-data-grid:max-h-none in-data-grid:max-w-none in-data-grid:object-cover',
      )}
    />
  );
  return (
    <span className={`group relative inline-block max-w-full align-top ${cellClasses}`}>
      {galleryId ? (
        <button
          type="button"
          tabIndex={-1}
          onClick={zoom}
          className="block cursor-zoom-in in-data-grid:static"
        >
          {picture}
        </button>
      ) : opensTab ? (
        <a href={src} target="_blank" rel="noreferrer" className="block">
          {picture}
        </a>
      ) : (
        picture
      )}
      <button
        type="button"
        title="Zoom in"
        aria-label="Zoom in"
        onClick={zoom}
        className={mergeClasses(
          'absolute top-1.5 right-1.5 flex size-8 items-center justify-center rounded-full bg-kv-ink/70 text-white',
          'transition-opacity hover:bg-kv-ink',
          !galleryId && 'group-hover:opacity-100 focus-visible:opacity-100 pointer-fine:opacity-0',
        )}
      >
        <ZoomIn size={16} />
      </button>
    </span>
  );
}

/** Among others a picture fills its cell, which asks for this width. The last of an odd number has a row for itself. */
const cellClasses =
  'in-data-grid:aspect-[4/3] in-data-grid:w-40 in-data-grid:min-w-full in-data-grid:last:odd:col-span-2 in-data-grid:last:odd:aspect-[8/3]';

/** Stands where a picture would, while it loads or when it can't be shown. */
export function PictureNote({ children }: { children: ReactNode }) {
  return (
    <span
      className={`flex h-32 w-48 max-w-full items-center justify-center rounded-xl bg-kv-ink/5 px-3 text-center text-[13px] text-kv-muted in-data-grid:h-auto ${cellClasses}`}
    >
      {children}
    </span>
  );
}
