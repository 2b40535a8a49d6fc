const SCROLL_BOTTOM_THRESHOLD_PX = 80;
const OLDER_PAUSE_MS = 300;

/** While so little is left below the view, it follows what comes. */
export const isNearEnd = (restBelow: number) => restBelow <= SCROLL_BOTTOM_THRESHOLD_PX;

/** Near the top older messages are loaded, with a pause between two batches. */
export const wantsOlder = ({ scrollTop }: { scrollTop: number }, lastWish: number, now: number) =>
  scrollTop <= SCROLL_BOTTOM_THRESHOLD_PX && now - lastWish >= OLDER_PAUSE_MS;
