/**
 * Browsers answer these calls with a promise now, of which TypeScript's own types don't know yet. An effect must not
 * return it: React would call it when the screen closes.
 */
type Scrolled = Promise<void> | void;
type Place = [options?: ScrollToOptions] | [x: number, y: number];

interface Element {
  scrollIntoView(how?: boolean | ScrollIntoViewOptions): Scrolled;
  scrollTo(...place: Place): Scrolled;
  scrollBy(...way: Place): Scrolled;
}

interface Window {
  scrollTo(...place: Place): Scrolled;
  scrollBy(...way: Place): Scrolled;
}
