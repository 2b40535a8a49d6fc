const fields = 'textarea, input:not([type=checkbox], [type=radio], [type=file])';

/** Whether somebody can write there: no key presses it. */
export const isField = (element: Element | null): element is HTMLTextAreaElement | HTMLInputElement =>
  !!element?.matches(fields);

/** Whether the keyboard is in a text that somebody has begun: what opens by itself leaves it there. */
export function isWriting() {
  const { activeElement } = document;
  return isField(activeElement) && activeElement.value !== '';
}
