import type { KeyboardEvent } from 'react';

/**
 * Whether a key belongs to the word that an input method is putting together. Some browsers end the composition before
 * they report the Enter that ended it; 229 still marks it.
 */
export const isComposing = ({ nativeEvent, keyCode }: KeyboardEvent) =>
  nativeEvent.isComposing || keyCode === 229;

/** Whether this key sends what was written: Enter, while Shift+Enter makes a new line. */
export const isSendKey = (event: KeyboardEvent) =>
  event.key === 'Enter' && !event.shiftKey && !isComposing(event);

/** For a text box whose Enter sends the form that it stands in. */
export function submitOnSendKey(event: KeyboardEvent<HTMLTextAreaElement>) {
  if (!isSendKey(event)) return;
  event.preventDefault();
  event.currentTarget.form?.requestSubmit();
}
