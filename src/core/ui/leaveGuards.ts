import { createContext, useContext, useEffect, useEffectEvent, useState } from 'react';

type Guard = () => boolean;

export const LeaveGuardContext = createContext<Set<Guard> | null>(null);

/**
 * Asks `mayLeave` before the dialog around this part closes or shows something else. Outside of a dialog that knows
 * guards nobody asks.
 */
export function useLeaveGuard(mayLeave: Guard) {
  const guards = useContext(LeaveGuardContext);
  const latest = useEffectEvent(mayLeave);
  useEffect(() => {
    const guard = () => latest();
    guards?.add(guard);
    return () => void guards?.delete(guard);
  }, [guards]);
}

/** For the dialog: the value of its `LeaveGuardContext`, and whether every part of it may be left. */
export function useLeaveGuards() {
  const [guards] = useState(() => new Set<Guard>());
  return { guards, mayLeave: () => [...guards].every((guard) => guard()) };
}
