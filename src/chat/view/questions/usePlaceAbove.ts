/*
 * Keeps a floating panel just above the element marked as its anchor. The hook measures once
 * before the first paint, then again on window resize, on scrolling and when the anchor changes
 * size; until an anchor is found, a fixed fallback applies.
 */
import { type CSSProperties, useLayoutEffect, useState } from 'react';

const EDGE_PX = 8;
const ANCHOR = '[data-private-question-anchor]';

const unplaced: CSSProperties = { left: 16, right: 16, bottom: 16, maxHeight: 360 };

/**
 * An anchor at left 200, top 700, width 900 in a 1200 × 800 window gives left 200, width 640,
 * bottom 108 and maxHeight 360. With top 100 the height stops at its floor of 120.
 */
function placeAbove(anchor: Element): CSSProperties {
  const { left, width, top } = anchor.getBoundingClientRect();
  return {
    left: Math.max(EDGE_PX, left),
    width: Math.min(640, width, window.innerWidth - 2 * EDGE_PX),
    bottom: Math.max(EDGE_PX, window.innerHeight - top + EDGE_PX),
    maxHeight: Math.min(360, Math.max(120, top - 24)),
  };
}

/** The place above the composer, wherever that moves. */
export function usePlaceAboveComposer(): CSSProperties {
  const [place, setPlace] = useState(unplaced);
  useLayoutEffect(() => {
    const measure = () => {
      const anchor = document.querySelector(ANCHOR);
      if (anchor) setPlace(placeAbove(anchor));
      return anchor;
    };
    const observer = new ResizeObserver(measure);
    window.addEventListener('resize', measure);
    // Scroll events of inner elements don't bubble; only capturing brings them to the window.
    // Removal needs the same flag.
    window.addEventListener('scroll', measure, true);
    const anchor = measure();
    if (anchor) observer.observe(anchor);
    return () => {
      observer.disconnect();
      window.removeEventListener('resize', measure);
      window.removeEventListener('scroll', measure, true);
    };
  }, []);
  return place;
}
