import { type KeyboardEvent, useEffect, useRef } from 'react';
import { usePressOutside } from './usePressOutside';

/**
 * What every menu does while it is open: it has the focus, the arrows lead through its entries, and Escape, Tab and a
 * press elsewhere close it. `page` says what it shows, nothing while it is closed. The first button in `root` opens it.
 */
export function useMenu(page: string | boolean | undefined, close: () => void) {
  const root = useRef<HTMLDivElement>(null);
  const menu = useRef<HTMLDivElement>(null);
  usePressOutside(root, !!page, close);

  useEffect(() => {
    const find = (entry: string) => menu.current?.querySelector<HTMLElement>(entry);
    if (page) (find('[aria-checked=true]') ?? find('button:not(:disabled)'))?.focus();
  }, [page]);

  function onKeyDown(event: KeyboardEvent<HTMLDivElement>) {
    if (event.key === 'Escape') {
      close();
      root.current?.querySelector('button')?.focus();
      return;
    }
    if (event.key === 'Tab') close();
    const step = event.key === 'ArrowDown' ? 1 : event.key === 'ArrowUp' ? -1 : 0;
    if (!step) return;
    event.preventDefault();
    const entries = [...event.currentTarget.querySelectorAll<HTMLElement>('button:not(:disabled)')];
    const index = entries.indexOf(document.activeElement as HTMLElement) + step;
    entries.at(index % entries.length)?.focus();
  }

  return { root, menu: { ref: menu, tabIndex: -1, onKeyDown } };
}
