import { useEffect, useEffectEvent } from 'react';
import { isCalledOff, wasDeclined } from '../../core/api/errors';
import { isEcho } from '../../core/api/queries';
import { Toaster } from '../../core/ui/dialogs/toasts';

/**
 * Hears of each load that failed, unless an action had failed just before it, or the session has ended: the operator
 * knows by then.
 */
export function useFailedLoad(error: Error | null, tell: (error: Error) => void) {
  const hear = useEffectEvent(tell);
  useEffect(() => {
    if (error && !isEcho(error) && !isCalledOff(error)) hear(error);
  }, [error]);
}

/** The page's own text in a toast, unless the server merely says no: what stands in place of the rows is enough. */
export function tellFailedLoad(error: unknown, text: string) {
  if (!wasDeclined(error)) Toaster.error(text);
}
