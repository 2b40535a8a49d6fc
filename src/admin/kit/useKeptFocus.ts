import { type FocusEvent, useEffect, useRef } from 'react';

/**
 * For a part of a page whose controls may go, with the row or the step that they belong to: the keyboard then goes on
 * at that part. Gives its properties.
 */
export function useKeptFocus<T extends HTMLElement = HTMLElement>() {
  const part = useRef<T>(null);
  const isInside = useRef(false);
  // Not earlier: below a dialog that is just closing nothing can take the focus.
  useEffect(() => {
    if (isInside.current && document.activeElement === document.body)
      part.current?.focus({ preventScroll: true });
  });
  return {
    ref: part,
    tabIndex: -1,
    onFocus: () => {
      isInside.current = true;
    },
    // A dialog that was opened here gives the focus back, if its button is still there. What is hidden loses it, too.
    onBlur: ({ target, relatedTarget }: FocusEvent) => {
      const isHidden = target.checkVisibility?.({ visibilityProperty: true }) === false;
      isInside.current = isHidden || !!relatedTarget?.closest('[aria-modal]');
    },
  };
}
