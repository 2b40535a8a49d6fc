import { type FocusEvent, type SyntheticEvent, useEffect, useEffectEvent, useRef } from 'react';
import { isTouch } from '../../../core/ui/controls/useIsTouch';
import { useOpenChat } from '../openChat';

/** Leaves the keyboard to the text box when an element of the chat goes that has it. */
export function useFocusHeir() {
  const { composer } = useOpenChat().conversation;
  const hasFocus = useRef(false);
  const leave = useEffectEvent(() => {
    if (hasFocus.current && document.activeElement === document.body && !isTouch()) composer.focus();
  });
  useEffect(() => () => leave(), []);
  // React reports what happens in a dialog here as well, which is no part of the element. What was typed there for somebody
  // else must not go on in the text box.
  const note = ({ target, currentTarget }: SyntheticEvent) => {
    hasFocus.current = currentTarget.contains(target as Node);
  };
  return {
    onFocus: note,
    // In Safari, a button or an option that is pressed with the mouse doesn't get the focus.
    onMouseUp: (event: SyntheticEvent) => (event.target as Element).closest('button, label') && note(event),
    // Another window may take the focus for a while, and a button has none while its work goes on.
    onBlur: ({ target, currentTarget }: FocusEvent) => {
      hasFocus.current =
        currentTarget.contains(target) && (document.activeElement === target || target.matches(':disabled'));
    },
  };
}
