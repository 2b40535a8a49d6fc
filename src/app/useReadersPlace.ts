import { useLayoutEffect, useRef } from 'react';
import { createPath, useLocation, useNavigationType } from 'react-router';
import { queryClient } from '../core/api/queries';
import { pageBox } from '../core/ui/pageBox';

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
    if (shown.current !== pathname || left !== undefined) pageBox().scrollTop = 0;
    shown.current = pathname;
    if (section) document.getElementById(section)?.scrollIntoView();

    const place = left ?? 0;
    let isReturning = place > 0;
    /** Where the page was put. Whoever is elsewhere has scrolled. */
    let put: number | undefined;
    function goThere() {
      if (!isReturning) return;
      pageBox().scrollTop = place;
      const isThere = pageBox().scrollTop > place - 1;
      const isLoading = queryClient.isFetching() > 0;
      if (isLoading && !isThere) pageBox().scrollTop = 0;
      put = pageBox().scrollTop;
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
      if (isReturning && (put === undefined || pageBox().scrollTop === put)) return;
      stay();
      places.set(entry, pageBox().scrollTop);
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
    window.addEventListener('scroll', note, { signal, capture: true });
    // Who does something meanwhile is never moved.
    window.addEventListener('keydown', stay, { signal });
    window.addEventListener('pointerdown', stay, { signal });
    return () => {
      stay();
      listeners.abort();
    };
  }, [entry, pathname, isReturn, section]);
}
