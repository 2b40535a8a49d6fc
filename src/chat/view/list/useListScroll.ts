import { useEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import type { Conversation } from '../../engine/openConversation';
import { createListPlace } from './listPlace';
import { wantsOlder } from './scrolling';

const RETRY_MS = 5000;

/**
 * The place of the reader in the message list. At the end, the list follows what comes; anywhere else, what is being
 * read stays where it is, whatever changes above it.
 */
export function useListScroll({ store, loadOlder }: Conversation) {
  const box = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const [isAtEnd, setAtEnd] = useState(true);
  const [place] = useState(() => createListPlace(box, list, setAtEnd));
  const lastWish = useRef(0);
  const writtenId = useStore(store, (state) => state.writtenId);

  // Whatever changes heights: new and older messages, a text that is being written, a picture, the keyboard.
  useEffect(() => {
    const observer = new ResizeObserver(place.restore);
    for (const { current } of [box, list]) if (current) observer.observe(current);
    return () => observer.disconnect();
  }, [place]);

  useEffect(() => {
    if (writtenId) place.follow();
  }, [writtenId, place]);

  const retry = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(retry.current), []);

  function askForOlder() {
    clearTimeout(retry.current);
    const { phase, hasOlder } = store.getState();
    if (!box.current || phase !== 'ready' || !hasOlder) return;
    const now = Date.now();
    if (wantsOlder(box.current, lastWish.current, now)) {
      lastWish.current = now;
      if (document.visibilityState !== 'hidden') void loadOlder();
      // It may fail, and at the very top no further scrolling would ask again.
      retry.current = setTimeout(askForOlder, RETRY_MS);
    } else if (wantsOlder(box.current, 0, now)) {
      // Too soon after the last batch.
      retry.current = setTimeout(askForOlder, 100);
    }
  }

  function onScroll() {
    place.note();
    askForOlder();
  }

  return { box, list, isAtEnd, place, onScroll };
}
