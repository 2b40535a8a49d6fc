import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { isWriting } from './isWriting';

interface FocusTrap {
  /** Gets the focus first; else the first control inside. */
  initial?: RefObject<HTMLElement | null>;
  onEscape?: () => void;
  /** Keys that belong to something inside, Escape and Tab as well. */
  yields?: (event: KeyboardEvent) => boolean;
  /** Whether the focus returns at the end to where it was; else nothing has it. */
  givesBack?: () => boolean;
  /** The page beside it stays in use: what is pressed there belongs to the page, and who writes there goes on. */
  beside?: boolean;
}

const controls =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex]:not([tabindex="-1"])';

const isRadio = (element: HTMLElement): element is HTMLInputElement =>
  element instanceof HTMLInputElement && element.type === 'radio' && element.name !== '';

/** Where Tab stops: on visible controls, and once in each group of radio buttons. */
function stopsIn(container: Element | null) {
  const elements = [...(container?.querySelectorAll<HTMLElement>(controls) ?? [])];
  return elements.filter((element) => {
    if (element.checkVisibility?.() === false) return false;
    if (!isRadio(element)) return true;
    const group = elements.filter(isRadio).filter(({ name }) => name === element.name);
    return element === (group.find(({ checked }) => checked) ?? group[0]);
  });
}

/** The element itself where Tab stops there, else a control inside: the first one, or the one next to a part of it. */
export function firstStopIn(element: Element, nextTo?: Element) {
  const stops = stopsIn(element.parentElement).filter((stop) => element.contains(stop));
  const isBehind = (stop: Element) =>
    !nextTo || nextTo.compareDocumentPosition(stop) === Node.DOCUMENT_POSITION_FOLLOWING;
  return stops.find(isBehind) ?? stops.at(-1);
}

/** The dialogs that are open, the one that has the keyboard last. */
const open: Element[] = [];

/** Where the focus belongs when the dialogs that still cover it have gone, too: several may close at once. */
let owed: Element | undefined;

/** What lies under a dialog stays where it is, and nothing there can take the keyboard. Only the toasts lie above. */
function coverPage() {
  const top = open.at(-1);
  for (const layer of document.body.children) {
    layer.toggleAttribute('inert', !!top && !layer.contains(top) && !layer.matches('.kovalo-toasts'));
  }
  const { classList, clientWidth } = document.documentElement;
  const isCovered = !!top;
  if (classList.contains('kovalo-covered') === isCovered) return;
  classList.toggle('kovalo-gutter', isCovered && clientWidth < window.innerWidth);
  classList.toggle('kovalo-covered', isCovered);
}

/**
 * Keeps the keyboard inside the element that gets the returned ref, and gives the focus back at the end. Only the
 * trap opened last listens, so dialogs can stand on dialogs.
 */
export function useFocusTrap<T extends HTMLElement>({
  initial,
  onEscape,
  yields,
  givesBack,
  beside = false,
}: FocusTrap = {}) {
  const container = useRef<T>(null);
  const [atFirst] = useState(() => document.activeElement);
  // Development mounts everything twice: the second time the focus returns to where it was inside.
  const inside = useRef<HTMLElement>(null);
  const leave = useEffectEvent(() => onEscape?.());
  const yieldsNow = useEffectEvent((event: KeyboardEvent) => yields?.(event) ?? false);
  const givesBackNow = useEffectEvent(() => givesBack?.() ?? true);

  useEffect(() => {
    const element = container.current;
    if (!element) return;
    // A field with `autoFocus` has taken the focus by now.
    const before = element.contains(document.activeElement) ? atFirst : document.activeElement;
    if (!beside) open.push(element);
    coverPage();
    if (!element.contains(document.activeElement) && !(beside && isWriting()))
      (inside.current ?? initial?.current ?? stopsIn(element)[0] ?? element).focus();

    const onKeyDown = (event: KeyboardEvent) => {
      const hasKeyboard = beside ? element.contains(document.activeElement) : open.at(-1) === element;
      if (!hasKeyboard || event.isComposing || yieldsNow(event)) return;
      if (event.key === 'Escape') {
        event.preventDefault();
        event.stopPropagation();
        leave();
      }
      if (event.key !== 'Tab') return;
      const stops = stopsIn(element);
      const { activeElement } = document;
      const ahead = event.shiftKey ? Node.DOCUMENT_POSITION_PRECEDING : Node.DOCUMENT_POSITION_FOLLOWING;
      const isAhead = (stop: Element) =>
        !!activeElement && activeElement.compareDocumentPosition(stop) & ahead;
      if (element.contains(activeElement) && stops.some(isAhead)) return;
      event.preventDefault();
      stops.at(event.shiftKey ? -1 : 0)?.focus();
    };
    document.addEventListener('keydown', onKeyDown, true);
    return () => {
      document.removeEventListener('keydown', onKeyDown, true);
      if (!beside) open.splice(open.indexOf(element), 1);
      coverPage();
      const { activeElement } = document;
      inside.current =
        activeElement instanceof HTMLElement && element.contains(activeElement) ? activeElement : null;
      const isElsewhere = beside && activeElement !== document.body && !inside.current;
      const place = before?.isConnected ? before : owed;
      owed = place?.closest('[inert]') ? place : undefined;
      if (place instanceof HTMLElement && place.isConnected && !isElsewhere && givesBackNow()) place.focus();
    };
  }, [initial, atFirst, beside]);

  return container;
}
