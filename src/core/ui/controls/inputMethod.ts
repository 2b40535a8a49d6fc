import type { KeyboardEvent as ReactKeyboardEvent } from 'react';

/**
 * Whether a key belongs to the word that an input method is putting together. Safari ends the composition before it
 * reports the Enter or Escape that ended it; 229 still marks it.
 */
export const isComposing = ({ isComposing, keyCode }: KeyboardEvent) => isComposing || keyCode === 229;

/** Whether this key sends what was written: Enter, while Shift+Enter makes a new line. */
export const isSendKey = (event: ReactKeyboardEvent) =>
  event.key === 'Enter' && !event.shiftKey && !isComposing(event.nativeEvent);

/** For a text box whose Enter sends the form that it stands in. */
export function submitOnSendKey(event: ReactKeyboardEvent<HTMLTextAreaElement>) {
  if (!isSendKey(event)) return;
  event.preventDefault();
  event.currentTarget.form?.requestSubmit();
}
