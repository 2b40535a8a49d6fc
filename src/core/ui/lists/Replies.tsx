import { type ReactNode, useRef, useState } from 'react';
import { Button } from '../controls/Button';
import { firstStopIn } from '../focus/focusStops';

interface RepliesProps {
  /** Each with a key. */
  rows: readonly ReactNode[];
  /** How many show at first. */
  first?: number;
  /** The text of the button for the others. */
  more: (hidden: number, all: number) => string;
  /** The text of the button that hides them again, if that is possible. */
  less?: string;
}

/** The answers below a comment: the first few, and the others once somebody asks for them. */
export function Replies({ rows, first = 3, more, less }: RepliesProps) {
  const [isOpen, setOpen] = useState(false);
  const list = useRef<HTMLUListElement>(null);
  if (rows.length === 0) return null;
  const isLong = rows.length > first;

  function toggle() {
    setOpen(!isOpen);
    if (isOpen || less) return;
    // The button goes, and the keyboard goes on with what it brought.
    setTimeout(() => {
      const row = list.current?.children[first];
      if (row) firstStopIn(row)?.focus({ preventScroll: true });
    });
  }

  return (
    <div className="flex flex-col items-start gap-3 border-l-2 border-kv-hair pl-4">
      <ul ref={list} className="flex w-full flex-col gap-3">
        {isOpen ? rows : rows.slice(0, first)}
      </ul>
      {isLong && (!isOpen || less) && (
        <Button variant="ghost" size="sm" aria-expanded={isOpen} onClick={toggle}>
          {isOpen ? less : more(rows.length - first, rows.length)}
        </Button>
      )}
    </div>
  );
}
