import { smoothly } from '../../../core/ui/focus/smoothly';
import { isNearEnd } from './scrolling';

/** How far beyond the edges of the view the list is drawn. */
const DRAWN_AROUND_PX = 3000;
/** Of what the reader unfolds, at least so much comes into sight. */
const FIRST_LINES_PX = 120;

type ElementRef = { readonly current: HTMLElement | null };
/** Hears that a block shall be drawn, at once if it is in view, or that only its height shall be left of it. */
type Draw = (gap: number | undefined, isInView?: boolean) => void;

export type ListPlace = ReturnType<typeof createListPlace>;

/**
 * Where the reader is in a long list, and which of its blocks are near enough to be drawn. `tellAtEnd` hears whether
 * that is the end.
 */
export function createListPlace(box: ElementRef, list: ElementRef, tellAtEnd: (isAtEnd: boolean) => void) {
  let isFollowing = true;
  /** The box as it was left: a place that changes while these stay is the reader's doing. */
  let last: Box = { scrollTop: 0, scrollHeight: 0, clientHeight: 0, clientWidth: 0 };
  /** The box with what the reader has just unfolded: that alone doesn't run to the end. */
  let unfolded: Box | undefined;
  /** The row at the upper edge of the view, and how far from it it stands. */
  let held: { row: Element; offset: number } | undefined;
  const blocks = new WeakMap<Element, Draw>();
  let drawn = new Set<Element>();

  const view = () => box.current?.getBoundingClientRect() ?? new DOMRect();

  /**
   * How far the list goes on below the view. A last row that waits until the reader comes (`data-waits`) doesn't belong
   * to it: for whoever has gone on to that row the number is negative.
   */
  function restBelow({ scrollHeight, scrollTop, clientHeight }: Element) {
    const rest = Math.max(0, scrollHeight - scrollTop - clientHeight);
    const row = list.current?.lastElementChild?.lastElementChild;
    return row?.matches('[data-waits]') ? rest - heightOf(row) : rest;
  }

  function isNewestInSight() {
    const messages = list.current?.lastElementChild?.querySelectorAll('[data-kovalo-message]');
    const newest = messages?.[messages.length - 1]?.parentElement;
    return !!newest && newest.getBoundingClientRect().bottom <= view().bottom;
  }

  /** Takes back what has moved the reader besides the reader, and notes the place. */
  function hold(element: HTMLElement) {
    const { top } = view();
    if (held?.row.isConnected) {
      const scrolled = element.scrollTop - last.scrollTop;
      const shift = held.row.getBoundingClientRect().top - top - held.offset + scrolled;
      if (Math.abs(shift) >= 1) element.scrollTop += shift;
    }
    const block = list.current ? firstBelow(list.current.children, top) : undefined;
    // A block that isn't drawn yet grows upwards, away from what is read below it. Where nothing is read yet, it is held
    // itself.
    const row =
      block && (firstBelow(block.children, top) ?? block.nextElementSibling?.firstElementChild ?? block);
    held = row ? { row, offset: row.getBoundingClientRect().top - top } : undefined;
  }

  function drawNear() {
    const { top, bottom } = view();
    const near = new Set<Element>();
    let block: Element | null | undefined =
      list.current && firstBelow(list.current.children, top - DRAWN_AROUND_PX);
    while (block && block.getBoundingClientRect().top <= bottom + DRAWN_AROUND_PX) {
      near.add(block);
      block = block.nextElementSibling;
    }
    // A row that has the keyboard stays: with it, the keys that scroll the list would go.
    const { activeElement } = document;
    for (const one of drawn) if (one.contains(activeElement)) near.add(one);
    const heights = [...drawn].filter((one) => !near.has(one)).map((one) => [one, heightOf(one)] as const);
    for (const [one, height] of heights) blocks.get(one)?.(height);
    for (const one of near) {
      const place = one.getBoundingClientRect();
      // The reader may be there before it was drawn.
      const isMissed = !one.firstElementChild && place.bottom > top && place.top < bottom;
      if (isMissed || !drawn.has(one)) blocks.get(one)?.(undefined, isMissed);
    }
    drawn = near;
  }

  /** The reader's place is settled: from here on it is held. */
  function settle(element: HTMLElement) {
    if (isFollowing) held = undefined;
    else hold(element);
    last = measured(element);
    tellAtEnd(isFollowing || isNearEnd(restBelow(element)) || isNewestInSight());
    drawNear();
  }

  function goToEnd(element: HTMLElement) {
    unfolded = undefined;
    element.scrollTop += restBelow(element);
    settle(element);
  }

  return {
    isFollowing: () => isFollowing,

    /** Something has changed its height: the reader stays at the end, or with the same row. */
    restore() {
      if (!box.current) return;
      if (isFollowing && !isSameLayout(measured(box.current), unfolded)) goToEnd(box.current);
      else settle(box.current);
    },

    /** Takes note of where the reader went. */
    note() {
      if (!box.current) return;
      const now = measured(box.current);
      const rest = restBelow(box.current);
      // The first step up ends the following, so that a growing reply doesn't pull the reader back.
      if (now.scrollTop >= last.scrollTop) isFollowing = rest > -2 && (isFollowing || isNearEnd(rest));
      else if (isSameLayout(now, last) && rest > 2) isFollowing = false;
      settle(box.current);
    },

    /**
     * The reader unfolds or folds something, which `change` does at once. The list doesn't run to its end then: what
     * was unfolded begins where it was pressed, and what was folded leaves its button there. Only where the first lines
     * are under the text box, they come out.
     */
    unfold(button: Element, change: () => void) {
      const isFolding = button.getAttribute('aria-expanded') === 'true';
      const { top } = button.getBoundingClientRect();
      const before = box.current?.scrollHeight ?? 0;
      change();
      if (!box.current) return;
      const now = button.getBoundingClientRect();
      const added = Math.min(FIRST_LINES_PX, box.current.scrollHeight - before);
      if (isFolding) box.current.scrollTop += now.top - top;
      else if (now.top === top) box.current.scrollTop += Math.max(0, now.bottom + added - view().bottom);
      const rest = restBelow(box.current);
      isFollowing = rest > -2 && isNearEnd(rest);
      held = undefined;
      settle(box.current);
      unfolded = last;
    },

    follow() {
      isFollowing = true;
      if (box.current) goToEnd(box.current);
    },

    /** To the end: smoothly from nearby, at once from far away. */
    toEnd() {
      if (!box.current) return;
      const rest = restBelow(box.current);
      const isFar = rest > 3 * box.current.clientHeight;
      isFollowing = true;
      box.current.scrollBy({ top: rest, behavior: isFar ? 'auto' : smoothly() });
    },

    addBlock(block: Element, isDrawn: boolean, draw: Draw) {
      blocks.set(block, draw);
      if (isDrawn) drawn.add(block);
      return () => void drawn.delete(block);
    },
  };
}

type Box = Record<'scrollTop' | 'scrollHeight' | 'clientHeight' | 'clientWidth', number>;

const isSameLayout = (one: Box, other: Box | undefined) =>
  one.scrollHeight === other?.scrollHeight &&
  one.clientHeight === other.clientHeight &&
  one.clientWidth === other.clientWidth;

const measured = ({ scrollTop, scrollHeight, clientHeight, clientWidth }: Element): Box => ({
  scrollTop,
  scrollHeight,
  clientHeight,
  clientWidth,
});

const heightOf = (element: Element) => element.getBoundingClientRect().height;

/** The first of some elements, which stand one below the other, that reaches below a line. */
function firstBelow(elements: HTMLCollection, line: number): Element | undefined {
  let [low, high] = [0, elements.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((elements[middle]?.getBoundingClientRect().bottom ?? 0) > line) high = middle;
    else low = middle + 1;
  }
  return elements[low];
}
