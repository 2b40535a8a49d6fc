import { useState } from 'react';
import { useOpenChat } from './openChat';

/** Whether the reader has unfolded a part of a row. Far from the view the row isn't drawn, and this outlives it. */
export function useUnfolded(key: string, atFirst = false) {
  const { unfolded } = useOpenChat();
  const [isOpen, setOpen] = useState(() => unfolded.get(key) ?? atFirst);
  const toggle = () => {
    unfolded.set(key, !isOpen);
    setOpen(!isOpen);
  };
  return [isOpen, toggle] as const;
}
