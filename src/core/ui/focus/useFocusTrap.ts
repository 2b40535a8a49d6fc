import { type RefObject, useEffect, useEffectEvent, useRef } from 'react';
import { isComposing } from '../controls/inputMethod';
import { forgetFocus, returnFocus } from './focusKeeper';
import { stopsIn } from './focusStops';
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

/** The dialogs that are open, the one that has the keyboard last. */
const open: Element[] = [];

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
  classList.toggle('kovalo-uncovered', !isCovered);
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
  const leave = useEffectEvent(() => onEscape?.());
  const yieldsNow = useEffectEvent((event: KeyboardEvent) => yields?.(event) ?? false);
  const givesBackNow = useEffectEvent(() => givesBack?.() ?? true);

  useEffect(() => {
    const element = container.current;
    if (!element) return;
    if (!beside) open.push(element);
    coverPage();
    const writer = beside && isWriting() ? (document.activeElement as HTMLElement) : undefined;
    if (!element.contains(document.activeElement) && !writer)
      (initial?.current ?? stopsIn(element)[0] ?? element).focus();

    const onKeyDown = (event: KeyboardEvent) => {
      const hasKeyboard = beside ? element.contains(document.activeElement) : open.at(-1) === element;
      if (!hasKeyboard || isComposing(event) || yieldsNow(event)) return;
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
      if (element.isConnected) return;
      if (givesBackNow()) returnFocus(writer);
      else forgetFocus();
    };
  }, [initial, beside]);

  return container;
}
