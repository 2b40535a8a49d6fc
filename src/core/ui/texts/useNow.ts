import { useEffect, useState } from 'react';
import { serverTime } from '../../api/serverClock';

/** The server's time in milliseconds, drawn again each period while `active`. */
export function useNow(periodMs: number, active = true) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    if (!active) return;
    setNow(Date.now());
    const timer = setInterval(() => setNow(Date.now()), periodMs);
    return () => clearInterval(timer);
  }, [periodMs, active]);
  return serverTime(now);
}
