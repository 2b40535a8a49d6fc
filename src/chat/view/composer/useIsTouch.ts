import { useMediaQuery } from '../../../core/ui/useMediaQuery';

/** People type with their fingers here: Enter makes a new line, and a button sends. */
export function useIsTouch() {
  const isCoarse = useMediaQuery('(pointer: coarse)');
  const { userAgent, maxTouchPoints } = navigator;
  // A tablet may say that it is a Mac.
  const isTablet = /macintosh/i.test(userAgent) && maxTouchPoints > 1;
  return isCoarse || isTablet || /android|iphone|ipad|ipod/i.test(userAgent);
}
