/*
 * Draws a scrolling strip of numbered thumbnails but puts only a window of them into the page. The
 * scroll offset decides which part of `images` is cut out, and each button is placed absolutely by
 * its index within a box as long as the whole list. When the selection changes, an effect scrolls
 * the strip to it; the scroll event then updates the offset, and the window follows.
 */
import { useEffect, useRef, useState } from 'react';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import type { GalleryImage } from '../../model/gallery';
import { useChatText } from '../openChat';

interface GalleryStripProps {
  images: readonly GalleryImage[];
  selected: GalleryImage;
  onSelect: (imageId: string) => void;
  /** The address of a picture that is already here. */
  thumbnail: (id: string) => string | undefined;
  /**
   * Chooses the axis: sideways when true, downwards otherwise. Sizes, scroll property and
   * placement all depend on it.
   */
  isNarrow: boolean;
}

/** The thumbnails: below the picture on phones, beside it elsewhere. Only those near the visible part are drawn. */
export function GalleryStrip({ images, selected, onSelect, thumbnail, isNarrow }: GalleryStripProps) {
  const t = useChatText();
  const strip = useRef<HTMLDivElement>(null);
  const [offset, setOffset] = useState(0);
  // The distance from one thumbnail to the next: 72 pixels and a gap of 8 when narrow, 80 and 8
  // otherwise. It must match the classes of the buttons.
  const pitch = isNarrow ? 80 : 88;
  // Starts two thumbnails before the visible ones, so that a short scroll back shows no gap.
  // Narrow at offset 400, 400 / 80 is 5, so the window runs from index 3 up to 16.
  const first = Math.max(0, Math.floor(offset / pitch) - 2);
  const drawn = images.slice(first, first + (isNarrow ? 14 : 22));
  // Found by identity, so `selected` must be an object out of `images` itself.
  const place = images.indexOf(selected) * pitch;

  // Scrolls only if the selected thumbnail isn't wholly in view. The offset is no dependency, so
  // the user can scroll away from the selection without being pulled back.
  useEffect(() => {
    const element = strip.current;
    if (!element) return;
    const from = isNarrow ? element.scrollLeft : element.scrollTop;
    const room = isNarrow ? element.clientWidth : element.clientHeight;
    const isVisible = place >= from && place + pitch <= from + room;
    if (!isVisible) element[isNarrow ? 'scrollLeft' : 'scrollTop'] = place;
  }, [place, pitch, isNarrow]);

  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for forms
    <div
      ref={strip}
      role="group"
      aria-label={t('Images in loaded messages', '已加载消息图片列表')}
      onScroll={({ currentTarget }) =>
        setOffset(isNarrow ? currentTarget.scrollLeft : currentTarget.scrollTop)
      }
      className={mergeClasses(
        'shrink-0 overscroll-contain border-kv-line',
        isNarrow ? 'h-[88px] overflow-x-auto border-t' : 'w-[104px] overflow-y-auto border-r',
      )}
    >
      <div
        className="relative"
        style={isNarrow ? { width: images.length * pitch, height: 80 } : { height: images.length * pitch }}
      >
        {drawEach(drawn, (image, index) => {
          // Counts from 1 through the whole list, not through the drawn window.
          const position = first + index + 1;
          const src = thumbnail(image.id);
          // The 4 pixels are half the gap. The fourth image on a narrow strip starts at 3 * 80 + 4
          // = 244.
          const start = (position - 1) * pitch + 4;
          return (
            <button
              key={image.id}
              type="button"
              aria-label={`${t('Image', '图片')} ${position}`}
              aria-pressed={image === selected}
              onClick={() => onSelect(image.id)}
              style={isNarrow ? { left: start, top: 4 } : { top: start, left: 4 }}
              className={mergeClasses(
                'absolute flex flex-col items-center justify-center overflow-hidden rounded-lg border-2 bg-kv-soft',
                isNarrow ? 'h-[72px] w-[72px]' : 'h-20 w-[88px]',
                image === selected ? 'border-kv-ink' : 'border-transparent hover:border-kv-line',
              )}
            >
              {src ? (
                <img src={src} alt="" className="min-h-0 w-full flex-1 object-cover" />
              ) : (
                <span aria-hidden="true" className="flex flex-1 items-center text-xl text-kv-faint">
                  ▧
                </span>
              )}
              <span className="text-[11px] leading-4 text-kv-muted tabular-nums">{position}</span>
            </button>
          );
        })}
      </div>
    </div>
  );
}
