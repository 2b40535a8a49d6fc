import { useEffect, useRef } from 'react';

/** What a screen is about, for work that ends later: nothing stands there once the screen was left. */
export function useShown(id: string) {
  const shown = useRef<string>(undefined);
  useEffect(() => {
    shown.current = id;
    return () => {
      shown.current = undefined;
    };
  }, [id]);
  return shown;
}
