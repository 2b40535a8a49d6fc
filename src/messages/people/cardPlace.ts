const width = 288;
const room = 400;
const gap = 8;

/**
 * Where the card of a trigger stands in the window: below it, or above it where only that has room. A card above
 * gets its full room, and its content stands at the lower end.
 */
export function cardPlace(
  trigger: { left: number; top: number; bottom: number },
  view: { width: number; height: number },
  narrow: boolean,
) {
  const above = view.height - trigger.bottom < room && trigger.top > room;
  const inside = narrow && trigger.left + width > view.width ? view.width - width - 16 : trigger.left;
  return {
    left: Math.min(narrow ? Math.max(gap, inside) : inside, view.width - 300),
    top: above ? trigger.top - room - gap : trigger.bottom + gap,
    height: above ? room : undefined,
  };
}
