import { flushSync } from 'react-dom';

/** Changes a text while somebody types in it, and leaves the cursor there: the browser would send it to the end. */
export function keepCursor(change: () => void) {
  const field = document.activeElement;
  if (!(field instanceof HTMLTextAreaElement)) return change();
  const { selectionStart, selectionEnd } = field;
  flushSync(change);
  field.setSelectionRange(selectionStart, selectionEnd);
}
