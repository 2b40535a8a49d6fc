import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';

interface FocusTrap {
  /** Gets the focus first; else the first control inside. */
  initial?: RefObject<HTMLElement | null>;
  onEscape?: () => void;
  /** Keys that belong to something inside, Escape and Tab as well. */
  yields?: (event: KeyboardEvent) => boolean;
  /** The page beside it stays in use: what is pressed there belongs to the page. */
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

/** The traps that are open, the one that has the keyboard last. */
const open: symbol[] = [];

/** What lies under a dialog stays where it is. */
function coverPage() {
  const { classList, clientWidth } = document.documentElement;
  const isCovered = open.length > 0;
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
  beside = false,
}: FocusTrap = {}) {
  const container = useRef<T>(null);
  const [atFirst] = useState(() => document.activeElement);
  // Development mounts everything twice: the second time the focus returns to where it was inside.
  const inside = useRef<HTMLElement>(null);
  const leave = useEffectEvent(() => onEscape?.());
  const yieldsNow = useEffectEvent((event: KeyboardEvent) => yields?.(event) ?? false);

  useEffect(() => {
    const trap = Symbol();
    const element = container.current;
    // A field with `autoFocus` has taken the focus by now.
    const before = element?.contains(document.activeElement) ? atFirst : document.activeElement;
    if (!beside) open.push(trap);
    coverPage();
    if (!element?.contains(document.activeElement))
      (inside.current ?? initial?.current ?? stopsIn(element)[0] ?? element)?.focus();

    const onKeyDown = (event: KeyboardEvent) => {
      const hasKeyboard = beside ? element?.contains(document.activeElement) : open.at(-1) === trap;
      if (!hasKeyboard || event.isComposing || yieldsNow(event)) return;
      if (event.key === 'Escape') {
        event.preventDefault();
        event.stopPropagation();
        leave();
      }
      if (event.key !== 'Tab') return;
      const stops = stopsIn(element);
      const edge = event.shiftKey ? stops[0] : stops.at(-1);
      const next = event.shiftKey ? stops.at(-1) : stops[0];
      const { activeElement } = document;
      const leaves = activeElement === edge || (activeElement === element && event.shiftKey);
      if (!leaves && element?.contains(activeElement)) return;
      event.preventDefault();
      next?.focus();
    };
    document.addEventListener('keydown', onKeyDown, true);
    return () => {
      document.removeEventListener('keydown', onKeyDown, true);
      if (!beside) open.splice(open.indexOf(trap), 1);
      coverPage();
      const { activeElement } = document;
      inside.current =
        activeElement instanceof HTMLElement && element?.contains(activeElement) ? activeElement : null;
      const isElsewhere = beside && activeElement !== document.body && !inside.current;
      if (before instanceof HTMLElement && before.isConnected && !isElsewhere) before.focus();
    };
  }, [initial, atFirst, beside]);

  return container;
}
