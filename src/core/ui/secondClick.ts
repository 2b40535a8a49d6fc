import type { MouseEvent as Press } from 'react';

const DOUBLE_CLICK_MS = 500;
const SAME_PLACE_PX = 8;

/**
 * For a button that goes when it is pressed, so that another one moves under the pointer: the second click of a double
 * click is not meant for that one.
 */
export function absorbSecondClick({ currentTarget: button, clientX: x, clientY: y }: Press) {
  // The keyboard presses nowhere.
  if (!x && !y) return;
  const absorb = (click: MouseEvent) => {
    if (button.isConnected || Math.hypot(click.clientX - x, click.clientY - y) > SAME_PLACE_PX) return;
    click.preventDefault();
    click.stopPropagation();
  };
  document.addEventListener('click', absorb, true);
  setTimeout(() => document.removeEventListener('click', absorb, true), DOUBLE_CLICK_MS);
}
