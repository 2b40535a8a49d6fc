import { isAsking } from '../../api/client';
import { firstStopIn, isUsable } from './focusStops';

/*
 * The keyboard never loses its place: when the control that has it goes or is disabled, the browser drops it, and the
 * keeper finds out where it goes on. That is
 *
 * - the control itself, if it was disabled only while its work went on
 * - what the person had before a dialog, a form or a menu took the keyboard, once that has closed
 * - else the nearest control: what came in its place, then what stands behind it, then what is further around
 *
 * Who presses beside everything has left the keyboard's place, and nothing gets it.
 */

interface Stay {
  control: HTMLElement;
  /** Neither Tab nor a press led here: something opened and took the keyboard. */
  isLed: boolean;
  /** The control and all that is around it, each with what stands before it. */
  places: { element: Element; before: Element | null }[];
}

/** Where the keyboard has been, the last place last. */
let trail: Stay[] = [];
const TRAIL_LENGTH = 20;

/** How often the keeper looks while the keyboard has no place. */
const LOOK_MS = 50;
/** Once no answer is on its way: screens need a moment for the last one, and disabled controls a longer one. */
const LOOKS_BEFORE_MOVE = 2;
const LOOKS_FOR_DISABLED = 10;

/** Tab, a press or the keeper itself is about to move the keyboard. */
let isMoving = false;

/** Nothing has the keyboard. */
export const isLost = () => !document.activeElement || document.activeElement.matches('body, :disabled');

function placesOf(control: Element) {
  const places: Stay['places'] = [];
  let element: Element | null = control;
  while (element && element !== document.body) {
    places.push({ element, before: element.previousElementSibling });
    element = element.parentElement;
  }
  return places;
}

/** A text field would open the keyboard of a phone. */
const isQuiet = (control: Element) =>
  !window.matchMedia('(pointer: coarse)').matches || !control.matches(':read-write');

/** Gives the control that is nearest to where one was; of `all`, one may be disabled for now. */
function nearest(places: Stay['places'], all: boolean) {
  let beside: Element | null = null;
  for (const { element, before } of places) {
    if (element.isConnected) {
      const control = firstStopIn(element, beside?.isConnected ? beside : null, all);
      if (control && isQuiet(control)) return control;
      // A row without a control leaves it to the table: the next row's would do the same elsewhere.
      const table = element.matches('tr') && element.closest<HTMLElement>('[tabindex]');
      if (table && isUsable(table)) return table;
    }
    beside = element.isConnected ? element : before;
  }
  return undefined;
}

/** Where the keyboard goes on after a place of the trail. */
function heirOf(at: number, all = false): HTMLElement | undefined {
  const stay = trail[at];
  if (!stay) return undefined;
  const { control, places } = stay;
  if (isUsable(control, all)) return control;
  if (!control.isConnected) {
    // What has gone together was opened together. The dialog around it may still be there, and cover the page.
    const opened = trail.findIndex((one) => one.control.getRootNode() === control.getRootNode());
    if (trail[opened]?.isLed && opened > 0) return heirOf(opened - 1, all) ?? nearest(places, all);
  }
  return nearest(places, all) ?? heirOf(at - 1, all);
}

function moveTo(control: HTMLElement | undefined) {
  isMoving = true;
  control?.focus({ preventScroll: true });
  isMoving = false;
}

/** For what closes: the keyboard is back at once where it was before, if that is still there. */
export function returnFocus() {
  const heir = heirOf(trail.length - 1);
  if (isLost() && trail.some(({ control }) => control === heir)) moveTo(heir);
}

/** Nothing gets the keyboard until somebody takes it, or until a dialog closes that covers its place. */
export function forgetFocus() {
  trail = trail.filter(({ control }) => control.closest('[inert]'));
}

/** Follows the keyboard through the page until the returned function is called. */
export function keepFocus() {
  const ending = new AbortController();
  const listening = { capture: true, signal: ending.signal };
  let timer: ReturnType<typeof setTimeout> | undefined;
  let isPressing = false;
  let looks = 0;

  function lookLater() {
    if (isLost() && trail.length) timer ??= setTimeout(look, LOOK_MS);
  }
  function look() {
    timer = undefined;
    if (!isLost() || isPressing) return;
    looks = isAsking() ? 0 : looks + 1;
    const heir = heirOf(trail.length - 1, looks < LOOKS_FOR_DISABLED);
    if (looks < LOOKS_BEFORE_MOVE || heir?.matches(':disabled')) lookLater();
    else moveTo(heir);
  }

  function note({ target }: FocusEvent) {
    const control = target as HTMLElement;
    looks = 0;
    const before = trail.findIndex((stay) => stay.control === control);
    const isLed = trail[before]?.isLed ?? !isMoving;
    // Whoever is back forgets what came since.
    trail = [
      ...trail.slice(0, before < 0 ? undefined : before),
      { control, isLed, places: placesOf(control) },
    ];
    trail = trail.slice(-TRAIL_LENGTH);
  }
  function press() {
    isMoving = isPressing = true;
  }
  function release() {
    isMoving = isPressing = false;
    if (isLost()) forgetFocus();
  }
  document.addEventListener('focusin', note, listening);
  document.addEventListener('keydown', ({ key }) => (isMoving = key === 'Tab'), listening);
  document.addEventListener('mousedown', press, listening);
  document.addEventListener('mouseup', release, listening);
  const changes = new MutationObserver(lookLater);
  changes.observe(document, { subtree: true, childList: true, attributeFilter: ['disabled', 'hidden'] });

  return () => {
    ending.abort();
    changes.disconnect();
    clearTimeout(timer);
    trail = [];
  };
}
