import { createContext, useContext, useEffect, useEffectEvent, useState } from 'react';

type Guard = () => boolean;

interface Leaving {
  guards: Set<Guard>;
  /** Goes on if every part may be left; else the dialog says that something is unfinished. */
  leave: (go: () => void) => void;
}

export const LeavingContext = createContext<Leaving | null>(null);

/**
 * Asks `mayLeave` before the dialog around this part closes or shows something else. Outside of a dialog that knows
 * guards nobody asks.
 */
export function useLeaveGuard(mayLeave: Guard) {
  const guards = useContext(LeavingContext)?.guards;
  const latest = useEffectEvent(mayLeave);
  useEffect(() => {
    const guard = () => latest();
    guards?.add(guard);
    return () => void guards?.delete(guard);
  }, [guards]);
}

/** For every way out of a part that stands in such a dialog. */
export const useLeave = () => useContext(LeavingContext)?.leave ?? goOn;
const goOn = (go: () => void) => go();

/** For the dialog itself: the value of its `LeavingContext`, and whether a part has just refused. */
export function useLeaving() {
  const [isRefused, setRefused] = useState(false);
  const [leaving] = useState((): Leaving => {
    const guards = new Set<Guard>();
    return {
      guards,
      leave(go) {
        const allowed = [...guards].every((guard) => guard());
        setRefused(!allowed);
        if (allowed) go();
      },
    };
  });
  return { leaving, leave: leaving.leave, isRefused };
}
