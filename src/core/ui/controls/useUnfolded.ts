import { createContext, type MouseEvent, useContext, useState } from 'react';
import { flushSync } from 'react-dom';

/** What the reader has unfolded or folded, by the key of each part, where a part may go and come back. */
export const UnfoldedContext = createContext<Map<string, boolean> | undefined>(undefined);

/** Does what a press on a button unfolds or folds; around it, the list keeps the reader's place. */
export const UnfoldContext = createContext((_button: Element, change: () => void) => change());

/**
 * Whether the reader has unfolded a part of a row, and what a press on its button does. Far from the view the row isn't
 * drawn, and this outlives it. `key` names the part in the whole conversation or page.
 */
export function useUnfolded(key: string, atFirst = false) {
  const unfolded = useContext(UnfoldedContext);
  const unfold = useContext(UnfoldContext);
  const [isOpen, setOpen] = useState(() => unfolded?.get(key) ?? atFirst);
  const toggle = ({ currentTarget }: MouseEvent) => {
    unfolded?.set(key, !isOpen);
    unfold(currentTarget, () => flushSync(() => setOpen(!isOpen)));
  };
  return [isOpen, toggle] as const;
}
