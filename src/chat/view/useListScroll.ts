import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useStore } from 'zustand';
import type { Conversation } from '../engine/openConversation';
import { isScrolledToBottom, wantsOlder } from '../model/scrolling';

/**
 * The place of the reader in the message list. At the end, the list follows what comes; anywhere else, what is being
 * read stays where it is. `blocks` are the parts of the list: the first of them is held when older ones come above.
 */
export function useListScroll({ store, loadOlder }: Conversation, blocks: readonly unknown[]) {
  const box = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLDivElement>(null);
  const isFollowing = useRef(true);
  const lastWish = useRef(0);
  const first = useRef<{ element: HTMLElement; top: number }>(undefined);
  const [isAtEnd, setAtEnd] = useState(true);
  const sendingId = useStore(store, (state) => state.sendingId);

  const follow = () => {
    if (box.current && isFollowing.current) box.current.scrollTop = box.current.scrollHeight;
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: other blocks are the reason
  useLayoutEffect(() => {
    const held = first.current;
    if (isFollowing.current) follow();
    else if (box.current && held?.element.isConnected) {
      box.current.scrollTop += held.element.offsetTop - held.top;
    }
    const element = list.current?.firstElementChild;
    first.current = element instanceof HTMLElement ? { element, top: element.offsetTop } : undefined;
  }, [blocks]);

  // Whatever makes the list longer or its box smaller: a text that is being written, a picture, the keyboard.
  // biome-ignore lint/correctness/useExhaustiveDependencies: `follow` reads nothing but refs
  useEffect(() => {
    const observer = new ResizeObserver(follow);
    for (const { current } of [box, list]) if (current) observer.observe(current);
    return () => observer.disconnect();
  }, []);

  // biome-ignore lint/correctness/useExhaustiveDependencies: `follow` reads nothing but refs
  useEffect(() => {
    if (!sendingId) return;
    isFollowing.current = true;
    follow();
  }, [sendingId]);

  return {
    box,
    list,
    isAtEnd,
    onScroll() {
      const { current } = box;
      if (!current) return;
      isFollowing.current = isScrolledToBottom(current);
      setAtEnd(isFollowing.current);
      const { phase, hasOlder } = store.getState();
      if (phase !== 'ready' || !hasOlder || !wantsOlder(current, lastWish.current, Date.now())) return;
      lastWish.current = Date.now();
      void loadOlder();
    },
    toEnd: () => box.current?.scrollTo({ top: box.current.scrollHeight, behavior: 'smooth' }),
  };
}
