import { isAsking } from '../../api/client';
import { isComposing } from '../controls/inputMethod';
import { drop } from '../controls/onePress';
import { firstStopIn, isUsable, stopsIn } from './focusStops';
import { isField } from './isWriting';

/*
 * The keyboard never loses its place: when the control that has it goes or is disabled, the browser drops it, and the
 * keeper gives it back to
 *
 * - the control itself, once it is enabled again
 * - what the person had before a dialog, a form or a menu took the keyboard, once that has closed
 *
 * Where neither is left, whoever pressed with the keyboard is led on to the nearest control, or to the next row if
 * theirs has gone. For everybody else Tab goes on from the place: who uses a mouse presses the blank to scroll, and no
 * button that they haven't chosen, nor once more the one that they have. Who writes in a field that is disabled meanwhile
 * waits for it.
 *
 * Who presses beside everything has left the keyboard's place, and nothing gets it.
 */

interface Stay {
  control: HTMLElement;
  /** Begins where the control stands, or stood. */
  place: Range;
  /** Neither Tab nor a press led here: something opened and took the keyboard. */
  isLed: boolean;
}

/** Where the keyboard has been, the last place last. */
let trail: Stay[] = [];
const TRAIL_LENGTH = 100;

/** How often the keeper looks while the keyboard has no place. */
const LOOK_MS = 50;
/**
 * Once no answer is on its way: screens need a moment for the last one. Disabled controls need a longer one, as a lost
 * answer is asked for again after half a second.
 */
const LOOKS_BEFORE_MOVE = 2;
const LOOKS_FOR_DISABLED = 15;

/** Whoever is led on has to see it first: until then, Enter is meant for the control before. */
const READING_MS = 600;
let lead: { control?: HTMLElement; at: number } = { at: 0 };

/** Tab, a press or the keeper itself is about to move the keyboard. */
let isMoving = false;

/** How what has the keyboard, or had it last, was pressed. A screen reader presses as the keys do. */
let pressedBy: 'keys' | 'pointer' | undefined;

/** The last press was that of Return in a field, which presses the button of the form. */
let isReturn = false;
export const wasReturn = () => isReturn;

/** Nothing has the keyboard. */
export const isLost = () => !document.activeElement || document.activeElement.matches('body, :disabled');

/**
 * The next row itself gets the keyboard, and none of its controls: whoever goes on pressing does nothing to it, and Tab
 * goes on to the first of them.
 */
function rowBefore(control: HTMLElement, lost: Node) {
  const row = control.closest<HTMLElement>('li, tr, article');
  if (!row || row.contains(lost)) return control;
  if (row.hasAttribute('tabindex')) return row;
  row.tabIndex = -1;
  row.addEventListener('blur', () => row.removeAttribute('tabindex'), { once: true });
  return row;
}

/** What came in place of a control, else what stands behind it, else what is further around. */
function nearest({ startContainer, startOffset }: Range) {
  let beside: Node | undefined = startContainer.childNodes[startOffset - 1];
  let around = startContainer as Element | null;
  while (around && around !== document.body) {
    const control = firstStopIn(around, beside);
    if (control) return rowBefore(control, startContainer);
    // A row without a control leaves it to the table: the next row's would do the same elsewhere.
    const table = around.matches('tr') && around.closest<HTMLElement>('[tabindex]');
    if (table && isUsable(table)) return table;
    beside = around;
    around = around.parentElement;
  }
  return undefined;
}

/** The place that is lost, or the one from which something took the keyboard that has closed. */
function findOrigin(at = trail.length - 1): Stay | undefined {
  const stay = trail[at];
  if (!stay || stay.control.isConnected) return stay;
  // What has gone together was opened together. The dialog around it may still be there, and cover the page.
  const opened = trail.findIndex(({ control }) => control.getRootNode() === stay.control.getRootNode());
  const origin = trail[opened]?.isLed && findOrigin(opened - 1);
  return origin && !origin.control.closest('[inert]') ? origin : stay;
}

function moveTo(control: HTMLElement) {
  const was = pressedBy;
  isMoving = true;
  control.focus({ preventScroll: true });
  isMoving = false;
  pressedBy = was;
}

/** Leads whoever has pressed with the keyboard on to what is next. */
export function leadOn(control: HTMLElement | undefined) {
  if (!control || pressedBy !== 'keys') return;
  moveTo(control);
  lead = { control, at: performance.now() };
}

/** For what closes: the keyboard is back at once where it was before, if that is still there. */
export function returnFocus(to = findOrigin()?.control) {
  if (to && trail.length && isLost() && isUsable(to)) moveTo(to);
}

/** Nothing gets the keyboard until somebody takes it, or until a dialog closes that covers its place. */
export function forgetFocus() {
  trail = trail.filter(({ control }) => control.closest('[inert]'));
}

/** Closes the keyboard on the screen of a phone. */
export function putKeyboardAway() {
  (document.activeElement as HTMLElement).blur();
  forgetFocus();
}

/** Follows the keyboard through the page until the returned function is called. */
export function keepFocus() {
  const ending = new AbortController();
  const listening = { capture: true, signal: ending.signal };
  let timer: ReturnType<typeof setTimeout> | undefined;
  let looks = 0;
  /** A mouse or a finger was used last. */
  let isPointed = false;
  /** The program moves the keyboard. Screen readers do it, too, before they press: there nothing has opened. */
  let isScripted = false;
  /** Return is down in a field, and has pressed nothing so far. */
  let returning: KeyboardEvent | undefined;

  function lookLater() {
    if (isLost() && trail.length) timer ??= setTimeout(look, LOOK_MS);
  }
  function look() {
    timer = undefined;
    const origin = findOrigin();
    if (!origin || !isLost() || isMoving) return;
    looks = isAsking() ? 0 : looks + 1;
    const isBack = isUsable(origin.control);
    const isDisabled = !isBack && origin.control.isConnected;
    const isWaiting = isDisabled && isField(origin.control) && origin.control.matches(':disabled');
    if (looks < (isDisabled ? LOOKS_FOR_DISABLED : LOOKS_BEFORE_MOVE)) lookLater();
    else if (isBack) {
      // What was pressed with the mouse would be pressed again by the blank.
      const wasPressed = pressedBy === 'pointer' && trail.at(-1)?.control === origin.control;
      if (!wasPressed || isField(origin.control)) moveTo(origin.control);
    } else if (pressedBy === 'keys' && !isWaiting) {
      leadOn(nearest(origin.place) ?? trail.findLast(({ control }) => isUsable(control))?.control);
    }
  }

  /** Comes before `note`: no microtask runs between the two while a script waits for them. */
  function noteScript({ relatedTarget }: FocusEvent) {
    isScripted = true;
    // From nowhere it comes when the window does, in which something may have opened meanwhile.
    if (relatedTarget) queueMicrotask(() => (isScripted = false));
  }
  function note({ target }: FocusEvent) {
    const control = target as HTMLElement;
    const place = document.createRange();
    place.setStartBefore(control);
    const known = trail.findLast((stay) => stay.control === control);
    trail = [...trail.slice(1 - TRAIL_LENGTH), { isLed: isScripted && !isMoving, ...known, control, place }];
    isMoving = false;
    pressedBy = undefined;
    looks = 0;
  }
  /** Left to itself, the browser goes on from where a dialog stood that has closed. */
  function goOn(press: KeyboardEvent) {
    const place = findOrigin()?.place;
    const side = press.shiftKey ? -1 : 1;
    const stops = stopsIn(document.body).filter((stop) => place?.comparePoint(stop, 0) === side);
    const next = stops.at(press.shiftKey ? -1 : 0);
    if (!next) return;
    next.focus();
    drop(press);
  }
  function pressKey(press: KeyboardEvent) {
    const { key, target } = press;
    const isEarly = target === lead.control && performance.now() - lead.at < READING_MS;
    if (isEarly && (key === 'Enter' || key === ' ')) {
      lead.at = performance.now();
      return drop(press);
    }
    returning = key === 'Enter' && isField(target as Element) ? press : undefined;
    isMoving = key === 'Tab';
    isPointed = false;
    if (key === 'Escape') pressedBy = 'keys';
    if (isMoving && isLost()) goOn(press);
  }
  /** On a touch screen, Return that presses nothing puts the keyboard away: the form's button is disabled, say. */
  function releaseKey() {
    const isIdle =
      returning &&
      !returning.defaultPrevented &&
      !isComposing(returning) &&
      (returning.target as Element).matches('input:focus');
    returning = undefined;
    if (isIdle && matchMedia('(pointer: coarse)').matches) putKeyboardAway();
  }
  function point({ detail }: MouseEvent) {
    isMoving = true;
    // The presses of a screen reader are not counted.
    isPointed = detail > 0;
  }
  function click({ target }: MouseEvent) {
    // Nobody presses the link that saves a file.
    if ((target as Element).matches('[download]')) return;
    isReturn = returning !== undefined;
    // A question of the browser would swallow the end of the press.
    returning = undefined;
    pressedBy = isPointed ? 'pointer' : 'keys';
    // A label presses its field with a click of its own, which belongs to this one.
    setTimeout(() => (isPointed = false));
    // Whoever follows a link within the page goes on in the section there, as the browser does by itself.
    if ((target as Element).closest('a[href^="#"]')) forgetFocus();
  }
  function release() {
    isMoving = false;
    if (isLost()) forgetFocus();
  }
  document.addEventListener('focusin', noteScript, listening);
  document.addEventListener('focusin', note, listening);
  document.addEventListener('keydown', pressKey, listening);
  document.addEventListener('keyup', releaseKey, listening);
  document.addEventListener('mousedown', point, listening);
  document.addEventListener('mouseup', release, listening);
  document.addEventListener('click', click, listening);
  const changes = new MutationObserver(lookLater);
  changes.observe(document, { subtree: true, childList: true, attributeFilter: ['disabled', 'hidden'] });

  return () => {
    ending.abort();
    changes.disconnect();
    clearTimeout(timer);
    trail = [];
  };
}
