const SCROLL_BOTTOM_THRESHOLD_PX = 80;
const OLDER_PAUSE_MS = 300;

type ScrollBox = { scrollHeight: number; scrollTop: number; clientHeight: number };

/** While the view sits at its end, it follows what comes. */
export const isScrolledToBottom = ({ scrollHeight, scrollTop, clientHeight }: ScrollBox) =>
  !(scrollHeight - scrollTop - clientHeight > SCROLL_BOTTOM_THRESHOLD_PX);

/** Near the top older messages are loaded, with a pause between two batches. */
export const wantsOlder = ({ scrollTop }: ScrollBox, lastWish: number, now: number) =>
  scrollTop <= SCROLL_BOTTOM_THRESHOLD_PX && now - lastWish >= OLDER_PAUSE_MS;
