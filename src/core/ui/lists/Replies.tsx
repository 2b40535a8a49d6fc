import { type ReactNode, useRef, useState } from 'react';
import { Button } from '../controls/Button';
import { goOnAfter } from '../focus/goOnAfter';

/** How many show at first. */
const FIRST = 3;

interface RepliesProps {
  /** Each with a key. */
  rows: readonly ReactNode[];
  /** The text of the button for the others. */
  more: (hidden: number, all: number) => string;
  /** The text of the button that hides them again, if that is possible. */
  less?: string;
}

/** The answers below a comment: the first few, and the others once somebody asks for them. */
export function Replies({ rows, more, less }: RepliesProps) {
  const [isOpen, setOpen] = useState(false);
  const list = useRef<HTMLUListElement>(null);
  if (rows.length === 0) return null;
  const isLong = rows.length > FIRST;

  function toggle() {
    const goOn = goOnAfter(list);
    setOpen(!isOpen);
    // Without a way back the button goes.
    if (!isOpen && !less) goOn();
  }

  return (
    <div className="flex flex-col items-start gap-3 border-l-2 border-kv-hair pl-4">
      <ul ref={list} className="flex w-full flex-col gap-3">
        {isOpen ? rows : rows.slice(0, FIRST)}
      </ul>
      {isLong && (!isOpen || less) && (
        <Button variant="ghost" size="sm" aria-expanded={isOpen} onClick={toggle}>
          {isOpen ? less : more(rows.length - FIRST, rows.length)}
        </Button>
      )}
    </div>
  );
}
