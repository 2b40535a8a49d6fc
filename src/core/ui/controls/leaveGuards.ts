import { createContext, useContext, useEffect, useState } from 'react';

interface Leaving {
  /** Keeps the dialog as it is, until the returned release. */
  hold: () => () => void;
  /** Goes on if every part may be left; else the dialog says that something is unfinished. */
  leave: (go: () => void) => void;
}

export const LeavingContext = createContext<Leaving | null>(null);

/**
 * While this part is unfinished, the dialog around it neither closes nor shows something else. Outside of a dialog that
 * knows guards nobody asks.
 */
export function useLeaveGuard(isUnfinished: boolean) {
  const hold = useContext(LeavingContext)?.hold;
  useEffect(() => (isUnfinished ? hold?.() : undefined), [hold, isUnfinished]);
}

/** Leaves a part of such a dialog, unless something there is unfinished: every way out of one uses it. */
export const useLeave = () => useContext(LeavingContext)?.leave ?? goOn;
const goOn = (go: () => void) => go();

/** For the dialog itself: the value of its `LeavingContext`, and whether a part that refused is still unfinished. */
export function useLeaving() {
  const [isRefused, setRefused] = useState(false);
  const [leaving] = useState((): Leaving => {
    let unfinished = 0;
    return {
      hold() {
        unfinished += 1;
        return () => {
          unfinished -= 1;
          if (unfinished === 0) setRefused(false);
        };
      },
      leave(go) {
        if (unfinished > 0) setRefused(true);
        else go();
      },
    };
  });
  return { leaving, leave: leaving.leave, isRefused };
}
