const DOUBLE_CLICK_MS = 500;
/** The second tap of a finger lands at most this far from the first one. */
const SAME_PLACE_PX = 20;

const controls = 'a, button, input, select, textarea, summary, label';
const states = ['aria-label', 'aria-expanded', 'aria-pressed', 'aria-checked'];

/** What a control says, and whether it is open or on. */
const look = (control: Element) =>
  [
    control.textContent,
    control.matches(':checked, [open] > summary, [data-open] *'),
    ...states.map((name) => control.getAttribute(name)),
  ].join();

/** Where a key that is held down goes on with what it does: it writes, or scrolls. Elsewhere it presses something. */
const goesOnIn: Record<string, string> = {
  Enter: 'textarea',
  ' ': ':not(a, button, select, summary)',
  Escape: ':not(*)',
};

function drop(event: Event) {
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
    const control = target.closest(controls) ?? target;
    // The keyboard presses nowhere, and a label presses its field with a click of its own.
    if ((!x && !y) || (control instanceof HTMLLabelElement && control.control)) return;
    const isSecond = at - last.at < DOUBLE_CLICK_MS && Math.hypot(x - last.x, y - last.y) < SAME_PLACE_PX;
    // Who has missed a control hits what is around it, and then the control itself.
    const isMeant =
      !isSecond ||
      // It selects a word, also in a text that is still being written.
      (press.type === 'mousedown' && control === last.control) ||
      (last.control.contains(control) && look(last.control) === last.look);
    if (!isMeant) drop(press);
    // Who goes on pressing something else is heard after a pause.
    if (press.type === 'click') last = isMeant ? { control, look: look(control), x, y, at } : { ...last, at };
  }

  function onKeyDown(press: KeyboardEvent) {
    if (!press.repeat) key = press;
    const place = goesOnIn[press.key];
    if (!press.repeat || !place || press.isComposing) return;
    const target = press.target as Element;
    // The Enter that took a word from an input method has done its work.
    const isWriting = target.matches(place) && !key?.defaultPrevented && key?.keyCode !== 229;
    const isRemote = target.closest('[role=application]');
    if (target !== key?.target || !(isWriting || isRemote)) drop(press);
  }

  window.addEventListener('mousedown', onPress, true);
  window.addEventListener('click', onPress, true);
  window.addEventListener('keydown', onKeyDown, true);
}
