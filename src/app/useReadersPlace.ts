import { useLayoutEffect, useRef } from 'react';
import { createPath, useLocation, useNavigationType } from 'react-router';
import { queryClient } from '../core/api/queries';

/** How far down the reader was in each entry of the browser's history. */
const places = new Map<string, number>();

/** A new page begins at its top. Whoever goes back or forward finds the place that they left. */
export function useReadersPlace() {
  const location = useLocation();
  const { pathname } = location;
  const entry = location.key + createPath(location);
  const isReturn = useNavigationType() === 'POP';
  const shown = useRef('');
  // Each press on a link to a section is a return to an entry without a key of its own.
  const section = location.key === 'default' ? location.hash.slice(1) : '';

  useLayoutEffect(() => {
    // The browser would go there before the page is high enough.
    window.history.scrollRestoration = 'manual';
    const left = isReturn && !section ? places.get(entry) : undefined;
    if (shown.current !== pathname || left !== undefined) window.scrollTo(0, 0);
    shown.current = pathname;
    if (section) document.getElementById(section)?.scrollIntoView();

    const place = left ?? 0;
    let isReturning = place > 0;
    /** Where the page was put. Whoever is elsewhere has scrolled. */
    let put: number | undefined;
    function goThere() {
      if (!isReturning) return;
      window.scrollTo(0, place);
      const isThere = window.scrollY > place - 1;
      const isLoading = queryClient.isFetching() > 0;
      if (isLoading && !isThere) window.scrollTo(0, 0);
      put = window.scrollY;
      if (isThere && !isLoading) stay();
    }
    const page = new ResizeObserver(goThere);
    let forgetLoads = () => {};
    function stay() {
      isReturning = false;
      page.disconnect();
      forgetLoads();
    }
    function note() {
      if (isReturning && (put === undefined || window.scrollY === put)) return;
      stay();
      places.set(entry, window.scrollY);
    }

    if (isReturning) {
      page.observe(document.body);
      // The last answer may change nothing in the height.
      forgetLoads = queryClient.getQueryCache().subscribe(() => {
        if (queryClient.isFetching() === 0) goThere();
      });
    } else note();
    const listeners = new AbortController();
    const { signal } = listeners;
    window.addEventListener('scroll', note, { signal });
    // Who does something meanwhile is never moved.
    window.addEventListener('keydown', stay, { signal });
    window.addEventListener('pointerdown', stay, { signal });
    return () => {
      stay();
      listeners.abort();
    };
  }, [entry, pathname, isReturn, section]);
}
