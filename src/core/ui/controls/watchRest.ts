/**
 * A ref for a box that scrolls: it has `data-more-below` or `data-more-right` as long as something is out of sight there,
 * so that nobody takes what they see for the whole.
 */
export function watchRest(box: HTMLElement | null) {
  if (!box) return;
  function mark() {
    if (!box) return;
    box.toggleAttribute('data-more-below', box.scrollTop + box.clientHeight < box.scrollHeight - 1);
    box.toggleAttribute('data-more-right', box.scrollLeft + box.clientWidth < box.scrollWidth - 1);
  }
  const observer = new ResizeObserver(mark);
  for (const one of [box, ...box.children]) observer.observe(one);
  box.addEventListener('scroll', mark, { passive: true });
  return () => {
    observer.disconnect();
    box.removeEventListener('scroll', mark);
  };
}
