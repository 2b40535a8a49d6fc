/*
 * Keeps the top and height of the visual viewport in state, measured on mount and again when it
 * resizes or scrolls or the window resizes.
 */
import { useEffect, useState } from 'react';

/** The part of the window that no on-screen keyboard covers, for what is pinned to it. */
export function useVisibleBox() {
  const [box, setBox] = useState<{ top: number; height: string }>({ top: 0, height: '100dvh' });
  useEffect(() => {
    const viewport = window.visualViewport;
    // A viewport 500 high at offset 20 in a window of 800 gives top 20 and "500px".
    const measure = () =>
      setBox({
        top: viewport?.offsetTop ?? 0,
        height: `${Math.min(window.innerHeight, viewport?.height ?? window.innerHeight)}px`,
      });
    measure();
    window.addEventListener('resize', measure);
    viewport?.addEventListener('resize', measure);
    viewport?.addEventListener('scroll', measure);
    return () => {
      window.removeEventListener('resize', measure);
      viewport?.removeEventListener('resize', measure);
      viewport?.removeEventListener('scroll', measure);
    };
  }, []);
  return box;
}
