import { useEffect, useEffectEvent } from 'react';
import { reload } from '../../core/api/queries';
import { balanceKey } from '../balance';

/**
 * Sends the browser to the page of a payment as soon as there is one. People who go back find this page as they left it:
 * `onReturn` then ends the waiting, and the balance tells whether they have paid.
 */
export function useDeparture(page: string | undefined, onReturn: () => void) {
  const comeBack = useEffectEvent(onReturn);

  useEffect(() => {
    if (!page) return;
    const onPageShow = ({ persisted }: PageTransitionEvent) => {
      if (!persisted) return;
      comeBack();
      void reload(balanceKey);
    };
    window.addEventListener('pageshow', onPageShow);
    window.location.assign(page);
    return () => window.removeEventListener('pageshow', onPageShow);
  }, [page]);
}
