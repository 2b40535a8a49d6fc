const controls = 'a[href], button, input, select, textarea, summary, [tabindex]';

const isRadio = (element: HTMLElement): element is HTMLInputElement =>
  element instanceof HTMLInputElement && element.type === 'radio' && element.name !== '';

/** Safari before 17.4 can't say it by itself, and Chrome before 121 knows only this name of the option. */
const isVisible = (element: HTMLElement) =>
  element.checkVisibility?.({ checkVisibilityCSS: true }) ?? element.getClientRects().length > 0;

/** Whether an element can have the keyboard now. */
export const isUsable = (element: HTMLElement) =>
  element.isConnected && !element.matches(':disabled') && !element.closest('[inert]') && isVisible(element);

/** Where Tab stops: on usable controls, and once in each group of radio buttons. */
export function stopsIn(container: Element | null) {
  const elements = [...(container?.querySelectorAll<HTMLElement>(controls) ?? [])];
  return elements.filter((element) => {
    if (element.tabIndex < 0 || !isUsable(element)) return false;
    if (!isRadio(element)) return true;
    const group = elements.filter(isRadio).filter(({ name }) => name === element.name);
    return element === (group.find(({ checked }) => checked) ?? group[0]);
  });
}

/**
 * The element itself where Tab stops there, else a control inside: the first one, or the one next to a part of it,
 * behind that if possible.
 */
export function firstStopIn(element: Element, nextTo?: Node) {
  const stops = stopsIn(element.parentElement).filter((stop) => element.contains(stop));
  const isBehind = (stop: Element) =>
    !nextTo || nextTo.compareDocumentPosition(stop) === Node.DOCUMENT_POSITION_FOLLOWING;
  return stops.find(isBehind) ?? stops.find((stop) => nextTo?.contains(stop)) ?? stops.at(-1);
}
