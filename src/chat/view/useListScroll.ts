import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import type { Conversation } from '../engine/openConversation';
import { isScrolledToBottom, wantsOlder } from '../model/scrolling';

/** How far beyond the edges of the view the list is drawn. */
const DRAWN_AROUND_PX = 3000;

/**
 * The place of the reader in the message list. At the end, the list follows what comes; anywhere else, what is being
 * read stays where it is, whatever changes above it.
 */
export function useListScroll({ store, loadOlder }: Conversation) {
  const box = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const [isAtEnd, setAtEnd] = useState(true);
  const [place] = useState(() => createPlace(box, list));
  const lastWish = useRef(0);
  const sendingId = useStore(store, (state) => state.sendingId);

  // Whatever changes heights: new and older messages, a text that is being written, a picture, the keyboard.
  useEffect(() => {
    const observer = new ResizeObserver(place.restore);
    for (const { current } of [box, list]) if (current) observer.observe(current);
    return () => observer.disconnect();
  }, [place]);

  useEffect(() => {
    if (sendingId) place.follow();
  }, [sendingId, place]);

  return {
    box,
    list,
    isAtEnd,
    place,
    onScroll() {
      const { current } = box;
      if (!current) return;
      setAtEnd(place.note());
      const { phase, hasOlder } = store.getState();
      if (phase !== 'ready' || !hasOlder || !wantsOlder(current, lastWish.current, Date.now())) return;
      lastWish.current = Date.now();
      void loadOlder();
    },
  };
}

export type ListPlace = ReturnType<typeof createPlace>;

type ElementRef = { readonly current: HTMLElement | null };

function createPlace(box: ElementRef, list: ElementRef) {
  let isFollowing = true;
  let lastTop = 0;
  /** The row at the upper edge of the view, and how far from it it stands. */
  let held: { row: Element; offset: number } | undefined;

  const edge = () => box.current?.getBoundingClientRect().top ?? 0;

  function rowInView() {
    const top = edge();
    const reachesIn = (element: Element) => element.getBoundingClientRect().bottom > top;
    const block = [...(list.current?.children ?? [])].find(reachesIn);
    return block && ([...block.children].find(reachesIn) ?? block);
  }

  function hold() {
    const row = isFollowing ? undefined : rowInView();
    held = row && { row, offset: row.getBoundingClientRect().top - edge() };
  }

  function restore() {
    if (!box.current) return;
    if (isFollowing) box.current.scrollTop = box.current.scrollHeight;
    else if (held?.row.isConnected) {
      box.current.scrollTop += held.row.getBoundingClientRect().top - edge() - held.offset;
    }
    lastTop = box.current.scrollTop;
  }

  const neighbours = new WeakMap<Element, (isNear: boolean, height: number) => void>();
  let observer: IntersectionObserver | undefined;

  return {
    restore,
    isFollowing: () => isFollowing,

    /** Takes note of where the reader went, and tells whether it is the end. Only a way up leaves it. */
    note() {
      if (!box.current) return true;
      const wentUp = box.current.scrollTop < lastTop;
      isFollowing = isScrolledToBottom(box.current) || (isFollowing && !wentUp);
      lastTop = box.current.scrollTop;
      hold();
      return isFollowing;
    },

    follow() {
      isFollowing = true;
      restore();
    },

    /** To the end: smoothly from nearby, at once from far away. */
    toEnd() {
      if (!box.current) return;
      const { scrollHeight, scrollTop, clientHeight } = box.current;
      const isFar = scrollHeight - scrollTop > 4 * clientHeight;
      isFollowing = true;
      box.current.scrollTo({ top: scrollHeight, behavior: isFar ? 'auto' : 'smooth' });
    },

    /** Tells an element of the list whenever it comes near the view or leaves its surroundings. */
    watch(element: Element, onChange: (isNear: boolean, height: number) => void) {
      observer ??= new IntersectionObserver(
        (entries) => {
          for (const { target, isIntersecting, boundingClientRect } of entries)
            neighbours.get(target)?.(isIntersecting, boundingClientRect.height);
        },
        { root: box.current, rootMargin: `${DRAWN_AROUND_PX}px 0px` },
      );
      neighbours.set(element, onChange);
      observer.observe(element);
      return () => observer?.unobserve(element);
    },
  };
}
