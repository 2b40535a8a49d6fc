import { useEffect, useRef } from 'react';
import { useLocation, useNavigationType } from 'react-router';
import { forgetFocus, isLost } from '../core/ui/focus/focusKeeper';

const LOOK_MS = 100;

/**
 * After a link the keyboard goes on at the heading of the new page, which says where one is. The page may still load, and
 * take the keyboard itself; its reader may do something meanwhile; and nobody who goes back is moved.
 */
export function useNewPage() {
  const { pathname } = useLocation();
  const isReturn = useNavigationType() === 'POP';
  const shown = useRef(pathname);

  useEffect(() => {
    if (shown.current === pathname) return;
    shown.current = pathname;
    const link = document.activeElement;
    if (isLost()) forgetFocus();
    // Some addresses share a page, and the console's menu is gone through from page to page.
    else if (link?.closest('main, aside')) return;
    if (isReturn) return;

    let known: Element | null = null;
    const looking = setInterval(() => {
      const heading = document.querySelector('h1');
      if (document.activeElement !== link) stay();
      else if (heading && heading === known) {
        stay();
        heading.tabIndex = -1;
        heading.focus({ preventScroll: true });
      }
      known = heading;
    }, LOOK_MS);
    const listeners = new AbortController();
    function stay() {
      clearInterval(looking);
      listeners.abort();
    }
    for (const act of ['keydown', 'pointerdown']) window.addEventListener(act, stay, listeners);
    return stay;
  }, [pathname, isReturn]);
}
