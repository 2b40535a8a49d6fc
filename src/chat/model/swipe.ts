const MIN_DISTANCE = 50;

/** What a swipe asks for: 1 for the next picture, -1 for the one before, 0 when it went rather up or down. */
export function swipeStep(dx: number, dy: number): -1 | 0 | 1 {
  const isSideways = Math.abs(dx) >= MIN_DISTANCE && Math.abs(dx) > 1.5 * Math.abs(dy);
  if (!isSideways) return 0;
  return dx < 0 ? 1 : -1;
}
