import { isComposing } from './inputMethod';

const DOUBLE_CLICK_MS = 500;
/** The second tap of a finger lands at most this far from the first one. */
const SAME_PLACE_PX = 20;

const controls = 'a, button, input, select, textarea, summary, label';
const states = ['aria-label', 'aria-expanded', 'aria-pressed'];

/** What a control says, and whether it is open or on. A tick box hears every click: the second one takes the tick back. */
const look = (control: Element) =>
  [
    control.textContent,
    control.matches('[open] > summary, [data-open] *'),
    ...states.map((name) => control.getAttribute(name)),
  ].join();

/** Where a key that is held down goes on with what it does: it writes, or scrolls. Elsewhere it presses something. */
const goesOnIn: Record<string, string> = {
  Enter: 'textarea',
  ' ': ':not(a, button, select, summary)',
  Escape: ':not(*)',
};

/** The screen of another computer knows double clicks and held keys of its own. */
const isRemote = (target: Element) => target.closest('[role=application]') !== null;

export function drop(event: Event) {
  event.preventDefault();
  event.stopImmediatePropagation();
}

/**
 * One press does one thing. It changes what lies under the pointer or has the focus, and neither the second click of a
 * double click nor the key that is still held down is meant for that.
 */
export function guardPresses() {
  let last = { control: document.body as Element, look: '', x: 0, y: 0, at: Number.NEGATIVE_INFINITY };
  let key: KeyboardEvent | undefined;

  function onPress(press: MouseEvent) {
    const { clientX: x, clientY: y, timeStamp: at } = press;
    const target = press.target as Element;
    // The keyboard presses nowhere, or in Safari somewhere, but counts no clicks.
    if ((!x && !y) || !press.detail) return;
    // A remote screen captures the mouse: its clicks arrive at the body.
    if (isRemote(target) || target === document.body) return;
    const hit = target.closest(controls) ?? target;
    const control = (hit instanceof HTMLLabelElement && hit.control) || hit;
    const isSecond = at - last.at < DOUBLE_CLICK_MS && Math.hypot(x - last.x, y - last.y) < SAME_PLACE_PX;
    // Who has missed a control hits what is around it, and then the control itself.
    const isMeant =
      !isSecond ||
      // It selects a word, also in a text that is still being written.
      (press.type === 'mousedown' && control === last.control) ||
      (last.control.contains(control) && look(last.control) === last.look);
    if (!isMeant) drop(press);
    else if (press.type === 'click') last = { control, look: look(control), x, y, at };
  }

  function onKeyDown(press: KeyboardEvent) {
    if (!press.repeat) key = press;
    const place = goesOnIn[press.key];
    if (!press.repeat || !place || isComposing(press)) return;
    const target = press.target as Element;
    // The Enter that took a word from an input method has done its work.
    const isWriting = target.matches(place) && !key?.defaultPrevented && !(key && isComposing(key));
    if (target !== key?.target || !(isWriting || isRemote(target))) drop(press);
  }

  window.addEventListener('mousedown', onPress, true);
  window.addEventListener('click', onPress, true);
  window.addEventListener('keydown', onKeyDown, true);
}
