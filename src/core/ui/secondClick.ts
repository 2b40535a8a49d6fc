import type { MouseEvent as Press } from 'react';

const DOUBLE_CLICK_MS = 500;
const SAME_PLACE_PX = 8;

const nameOf = (button: Element) => button.getAttribute('aria-label') ?? button.textContent;

/**
 * For a button that goes, moves or becomes another one when it is pressed: the second click of a double click is not
 * meant for what has come under the pointer.
 */
export function absorbSecondClick({ currentTarget: button, clientX: x, clientY: y }: Press) {
  // The keyboard presses nowhere.
  if (!x && !y) return;
  const name = nameOf(button);
  const absorb = (click: MouseEvent) => {
    const isMeant = button.contains(click.target as Node) && nameOf(button) === name;
    if (isMeant || Math.hypot(click.clientX - x, click.clientY - y) > SAME_PLACE_PX) return;
    click.preventDefault();
    click.stopPropagation();
  };
  document.addEventListener('click', absorb, true);
  setTimeout(() => document.removeEventListener('click', absorb, true), DOUBLE_CLICK_MS);
}
