import { type FocusEvent, useEffect, useEffectEvent, useRef } from 'react';
import { useOpenChat } from '../openChat';
import { useIsTouch } from './useIsTouch';

/** For an element of the chat that may go: if it has the keyboard then, it leaves it to the text box. */
export function useFocusHeir() {
  const { composer } = useOpenChat().conversation;
  const isTouch = useIsTouch();
  const hasFocus = useRef(false);
  const leave = useEffectEvent(() => {
    if (hasFocus.current && document.activeElement === document.body && !isTouch) composer.focus();
  });
  useEffect(() => () => leave(), []);
  return {
    onFocus: () => {
      hasFocus.current = true;
    },
    // Another window may take the focus for a while, and a button has none while its work goes on.
    onBlur: ({ target }: FocusEvent) => {
      hasFocus.current = document.activeElement === target || target.matches(':disabled');
    },
  };
}
