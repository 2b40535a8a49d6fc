const controls =
  'a[href], button:not(:disabled), input:not(:disabled), select:not(:disabled), textarea:not(:disabled), [tabindex]:not([tabindex="-1"])';

const isRadio = (element: HTMLElement): element is HTMLInputElement =>
  element instanceof HTMLInputElement && element.type === 'radio' && element.name !== '';

/** Where Tab stops: on visible controls, and once in each group of radio buttons. */
export function stopsIn(container: Element | null) {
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
