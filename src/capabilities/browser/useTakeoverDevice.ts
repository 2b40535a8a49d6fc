import { useMediaQuery } from '../../core/ui/controls/useMediaQuery';

/** What the viewer has to fit: a phone's window, fingers, an upright screen. */
export function useTakeoverDevice() {
  const isNarrow = useMediaQuery('(max-width: 639px)');
  const isPhoneOnItsSide = useMediaQuery(
    '(max-width: 1023px) and (max-height: 639px) and (any-pointer: coarse)',
  );
  const hasFingers = useMediaQuery('(any-pointer: coarse)');
  const portrait = useMediaQuery('(orientation: portrait)');
  return {
    mobile: isNarrow || isPhoneOnItsSide,
    touch: hasFingers || navigator.maxTouchPoints > 0,
    portrait,
  };
}

export type TakeoverDevice = ReturnType<typeof useTakeoverDevice>;
