/** Whether the keyboard is in a text that somebody has begun: what opens by itself leaves it there. */
export function isWriting() {
  const { activeElement } = document;
  const isText =
    activeElement instanceof HTMLTextAreaElement ||
    (activeElement instanceof HTMLInputElement && activeElement.selectionStart !== null);
  return isText && activeElement.value !== '';
}
