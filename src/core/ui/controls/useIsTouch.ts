import { useMediaQuery } from './useMediaQuery';

const COARSE = '(pointer: coarse)';

/** People type with their fingers here: Enter makes a new line, and a button sends. */
export function isTouch() {
  const { userAgent, maxTouchPoints } = navigator;
  // A tablet may say that it is a Mac.
  const isTablet = /macintosh/i.test(userAgent) && maxTouchPoints > 1;
  return matchMedia(COARSE).matches || isTablet || /android|iphone|ipad|ipod/i.test(userAgent);
}

/** Tells a component whether people type with their fingers, also when a mouse comes or goes. */
export function useIsTouch() {
  useMediaQuery(COARSE);
  return isTouch();
}
