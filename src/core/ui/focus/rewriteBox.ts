import { changeBetween } from '../../changeBetween';

/** Changes a text box in which somebody may be writing: the caret stays with its words. */
export function rewriteBox(box: HTMLTextAreaElement | null, text: string) {
  if (!box || box !== document.activeElement || box.value === text) return;
  const { move } = changeBetween(box.value, text);
  const [start, end] = [move(box.selectionStart), move(box.selectionEnd)];
  box.value = text;
  box.setSelectionRange(start, end);
}
