/*
 * Shows one picture of the chat in a window over the whole page, with a strip to choose others.
 * `ImageGallery` collects the pictures from the messages and finds the selected one; `Viewer`
 * draws it. The selection itself belongs to the parent: a press in the strip or a swipe calls
 * `onSelect`, and the new id comes back as `selectedId`. Pictures already shown by messages arrive
 * through the `loaded` store and are handed to `useGalleryPicture`.
 */
import { ArrowDownToLine, X } from 'lucide-react';
import { type TouchEvent, useEffect, useMemo, useRef } from 'react';
import { createPortal } from 'react-dom';
import { useStore } from 'zustand';
import type { StoreApi } from 'zustand/vanilla';
import { IconButton } from '../../../core/ui/controls/Button';
import { saveAs } from '../../../core/ui/controls/saveAs';
import { useFocusTrap } from '../../../core/ui/focus/useFocusTrap';
import { collectGalleryImages, type GalleryImage } from '../../model/gallery';
import { swipeStep } from '../../model/swipe';
import { useChatText, useOpenChat } from '../openChat';
import { useIsNarrow } from '../useIsNarrow';
import { GalleryStrip } from './GalleryStrip';
import type { LoadedPicture } from './galleryContext';
import { useGalleryPicture } from './useGalleryPicture';

interface ViewerProps {
  onSelect: (imageId: string) => void;
  onClose: () => void;
  /** What the messages on the page show. */
  loaded: StoreApi<ReadonlyMap<string, LoadedPicture>>;
}

/** Steps through the pictures of a space, in the order of their messages. */
export function ImageGallery({ selectedId, ...viewer }: ViewerProps & { selectedId: string }) {
  const { spaceId, store } = useOpenChat().conversation;
  const messages = useStore(store, (state) => state.messages);
  // Collected anew only when the messages or the space change, not at each step from picture to
  // picture.
  const images = useMemo(() => collectGalleryImages(messages, spaceId), [messages, spaceId]);
  // Taken out of `images`, so that looking it up there by identity works in the viewer and the
  // strip.
  const selected = images.find(({ id }) => id === selectedId);
  const { onClose } = viewer;
  const isGone = !selected;
  // If the picture is no longer among the messages, nothing is drawn and the parent is told to
  // close. This waits for an effect, because a parent's state must not be changed while a child is
  // being drawn.
  useEffect(() => {
    if (isGone) onClose();
  }, [isGone, onClose]);
  return selected && <Viewer images={images} selected={selected} {...viewer} />;
}

interface ImagesProps {
  images: readonly GalleryImage[];
  selected: GalleryImage;
}

function Viewer({ images, selected, onSelect, onClose, loaded }: ViewerProps & ImagesProps) {
  const t = useChatText();
  const isNarrow = useIsNarrow();
  // Without a selector this follows the whole map, so a picture that a message lends later reaches
  // the open window.
  const lent = useStore(loaded);
  const picture = useGalleryPicture(selected, images, lent);
  const closeButton = useRef<HTMLButtonElement>(null);
  // The focus starts on the close button, and Escape closes the window.
  const dialog = useFocusTrap<HTMLDivElement>({ initial: closeButton, onEscape: onClose });
  // Steps past either end find nothing: at index 0 a step of -1 reads `images[-1]`, which is
  // undefined, and the selection stays.
  const swipe = useSwipe((step) => {
    const next = images[images.indexOf(selected) + step];
    if (next) onSelect(next.id);
  }, selected.id);

  // The name that came with the lent picture goes before the one collected from the message.
  const name = lent.get(selected.id)?.name ?? selected.name;
  // The portal puts the window into the body, but React events still bubble to the component that
  // opened it. Stopping the keys here keeps them from React handlers of the chat around it.
  return createPortal(
    <div
      ref={dialog}
      role="dialog"
      aria-modal="true"
      aria-label={t('Chat images', '聊天图片')}
      onKeyDown={(event) => event.stopPropagation()}
      className="kovalo-window fixed inset-0 z-50 flex flex-col bg-white pb-[env(safe-area-inset-bottom)]"
    >
      <div className="flex items-center gap-1 border-b border-kv-line py-2 pr-2 pl-4">
        <p className="mr-auto flex min-w-0 text-sm">
          <span className="truncate">{name}</span>
          <span className="shrink-0 whitespace-pre text-kv-muted tabular-nums">
            {` · ${images.indexOf(selected) + 1} / ${images.length}`}
          </span>
        </p>
        <IconButton
          label={t('Download image', '下载图片')}
          disabled={!picture.url}
          onClick={() => picture.url && saveAs(picture.url, name || 'image')}
        >
          <ArrowDownToLine size={18} />
        </IconButton>
        <IconButton ref={closeButton} label={t('Close images', '关闭图片')} onClick={onClose}>
          <X size={18} />
        </IconButton>
      </div>
      <div className="flex min-h-0 flex-1 flex-col-reverse md:flex-row">
        <GalleryStrip
          // A strip that changes its direction starts at its beginning.
          key={String(isNarrow)}
          isNarrow={isNarrow}
          images={images}
          selected={selected}
          onSelect={onSelect}
          thumbnail={picture.thumbnail}
        />
        <div
          {...(isNarrow && swipe)}
          className="flex min-h-0 min-w-0 flex-1 touch-pan-y touch-pinch-zoom items-center justify-center bg-kv-soft p-3"
        >
          {picture.failure ? (
            <p role="status" className="text-kv-muted">
              {picture.failure === 'expired'
                ? t('Image expired', '图片已过期')
                : t('Image failed to load', '图片加载失败')}
            </p>
          ) : picture.url ? (
            <img
              src={picture.url}
              alt={name}
              onError={picture.fail}
              className="max-h-full max-w-full rounded-lg object-contain"
            />
          ) : (
            <p role="status" className="text-kv-muted">
              {t('Loading…', '正在加载…')}
            </p>
          )}
        </div>
      </div>
    </div>,
    document.body,
  );
}

/** Hears sideways swipes of one finger that begin and end on the same picture. */
function useSwipe(onStep: (step: number) => void, pictureId: string) {
  // Where the one finger went down and on which picture; null when no swipe is under way. A ref
  // will do, as nothing drawn depends on it.
  const start = useRef<{ x: number; y: number; pictureId: string }>(null);
  return {
    onTouchStart({ touches }: TouchEvent) {
      const finger = touches[0];
      // A second finger clears the start, so a pinch doesn't end as a swipe.
      start.current =
        finger && touches.length === 1 ? { x: finger.clientX, y: finger.clientY, pictureId } : null;
    },
    // The browser took the touch over, for scrolling for example, so no end will follow for it.
    onTouchCancel() {
      start.current = null;
    },
    onTouchEnd({ touches, changedTouches }: TouchEvent) {
      const from = start.current;
      const finger = changedTouches[0];
      // Cleared before the checks, so a refused gesture leaves no start behind for the next one.
      start.current = null;
      // Asks for a known start, no finger left on the screen and exactly one lifted. The id is
      // that of the latest drawing, so if the picture changed during the touch, the swipe doesn't
      // count for the new one.
      if (!from || !finger || touches.length || changedTouches.length !== 1 || from.pictureId !== pictureId)
        return;
      // Gets the way from start to end, sideways and down; a result of 0 means no step.
      const step = swipeStep(finger.clientX - from.x, finger.clientY - from.y);
      if (step) onStep(step);
    },
  };
}
