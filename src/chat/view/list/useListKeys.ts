import { type RefObject, useEffect } from 'react';
import { stopsIn } from '../../../core/ui/focus/focusStops';

/**
 * The message list by keyboard. It is one stop: Tab leads to the message that was read last, on to that message's own
 * buttons, and out of the list. The arrows lead from message to message, and through one that is longer than the view.
 */
export function useListKeys(box: RefObject<HTMLElement | null>, list: RefObject<HTMLElement | null>) {
  useEffect(() => {
    const listeners = new AbortController();
    if (box.current && list.current)
      document.addEventListener('keydown', listKeys(box.current, list.current), listeners);
    return () => listeners.abort();
  }, [box, list]);
}

/** They have arrows of their own. */
const ownArrows = 'input, textarea, select, video';

function listKeys(box: HTMLElement, list: HTMLElement) {
  let current: HTMLElement | undefined;

  /** What is drawn of the list, from the button for earlier messages on. */
  const rows = () => [
    ...(box.firstElementChild?.querySelectorAll('button') ?? []),
    ...[...list.children].flatMap((block) => [...block.children] as HTMLElement[]),
  ];
  const rowOf = (element: Element | null) => rows().find((row) => row.contains(element));

  function isInView(row: Element) {
    const [view, { top, bottom }] = [box.getBoundingClientRect(), row.getBoundingClientRect()];
    return bottom > view.top && top < view.bottom;
  }

  /** Whoever is faster than the list is drawn doesn't jump over what is missing. */
  function isBeside(row: Element, next: Element) {
    const blocks = [...list.children];
    const [from, to] = [row, next].map((one) => blocks.findIndex((block) => block.contains(one)));
    return Math.abs(Number(from) - Number(to)) <= 1;
  }

  function read(row: HTMLElement | undefined) {
    if (!row) return undefined;
    if (current) current.tabIndex = -1;
    row.tabIndex = 0;
    current = row;
    return row;
  }

  /** Where Tab goes, if not where the browser would go by itself. */
  function nextStop(from: Element, step: number) {
    const known = current && isInView(current) ? current : rows().findLast(isInView);
    const row = read(rowOf(from) ?? known ?? rows().at(-1));
    const stops = stopsIn(document.body).filter((stop) => !box.contains(stop) || row?.contains(stop));
    const next = stops.includes(from as HTMLElement) && stops[stops.indexOf(from as HTMLElement) + step];
    return next && (box.contains(next) || box.contains(from)) ? next : undefined;
  }

  function nextRow(from: Element, step: number) {
    if (!box.contains(from) || from.matches(ownArrows)) return undefined;
    const row = rowOf(from);
    if (!row || !isInView(row)) return read(step > 0 ? rows().find(isInView) : rows().findLast(isInView));
    const [view, { top, bottom }] = [box.getBoundingClientRect(), row.getBoundingClientRect()];
    const goesOn = step > 0 ? bottom > view.bottom + 1 : top < view.top - 1;
    const next = rows()[rows().indexOf(row) + step];
    return goesOn || !next || !isBeside(row, next) ? undefined : read(next);
  }

  return function onKeyDown(event: KeyboardEvent) {
    const { key, shiftKey, altKey, ctrlKey, metaKey, defaultPrevented } = event;
    const { activeElement: from } = document;
    if (!from || defaultPrevented || altKey || ctrlKey || metaKey) return;
    if (!list.firstElementChild || box.closest('[inert]')) return;
    let next: HTMLElement | undefined;
    if (key === 'Tab') next = nextStop(from, shiftKey ? -1 : 1);
    else if (key === 'ArrowDown' && !shiftKey) next = nextRow(from, 1);
    else if (key === 'ArrowUp' && !shiftKey) next = nextRow(from, -1);
    if (!next) return;
    event.preventDefault();
    next.focus({ preventScroll: true });
    next.scrollIntoView({ block: 'nearest' });
  };
}
