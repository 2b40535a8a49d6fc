import { flushSync } from 'react-dom';

/** For a text that changes while somebody types in it: the browser would send the cursor to its end. */
export function keepCursor(change: () => void) {
  const field = document.activeElement;
  if (!(field instanceof HTMLTextAreaElement)) return change();
  const { selectionStart, selectionEnd } = field;
  flushSync(change);
  field.setSelectionRange(selectionStart, selectionEnd);
}
