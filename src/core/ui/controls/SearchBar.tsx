/*
 * Combines a search form with an optional filter panel that a button opens and closes. The text
 * lives in the parent: typing goes up through onType and comes back as a prop, and a submit passes
 * the current text to onSearch. Only the open state of the panel is kept here.
 */
import { type FormEvent, type ReactNode, useId, useRef, useState } from 'react';
import { Button, IconButton } from './Button';
import { Card } from './Card';
import { Input } from './fields';
import { mergeClasses } from './mergeClasses';

interface SearchBarProps {
  placeholder: string;
  text: string;
  /**
   * Hears every change of the box and has to update the text, or typing would have no visible
   * effect.
   */
  onType: (text: string) => void;
  onSearch: (text: string) => void;
  /** No other search can begin now. */
  busy?: boolean;
  /** What the button says meanwhile. */
  searching?: string;
  /** The filters, which stand behind a button. */
  children?: ReactNode;
  /** They have an effect as the page opens, and so they show. */
  isFiltered?: boolean;
}

/** The search of a market, or of the forum. */
export function SearchBar({
  placeholder,
  text,
  onType,
  onSearch,
  busy = false,
  searching = 'Search',
  children,
  isFiltered = false,
}: SearchBarProps) {
  // Read on the first render only; a later change of isFiltered neither opens nor closes the
  // panel.
  const [isOpen, setOpen] = useState(isFiltered);
  const box = useRef<HTMLInputElement>(null);
  // Ties the filter button to its panel through aria-controls.
  const panel = useId();

  function submit(event: FormEvent) {
    // Keeps the browser from sending the form itself and loading the page anew.
    event.preventDefault();
    // The button is merely aria-disabled while busy, so it keeps the focus but can still submit,
    // as can Enter in the box; this check is what stops a second search.
    if (!busy) onSearch(text);
  }

  function clear() {
    onSearch('');
    // The clear button disappears once the text is empty, and the keyboard focus would be lost
    // with it.
    box.current?.focus();
  }

  return (
    <search className="flex flex-col gap-3">
      <form onSubmit={submit} className="flex flex-wrap gap-2">
        <div className={mergeClasses('relative min-w-0 flex-1', children ? 'basis-72' : 'basis-24')}>
          <Input
            ref={box}
            aria-label={placeholder}
            placeholder={placeholder}
            enterKeyHint="search"
            value={text}
            onChange={({ target }) => onType(target.value)}
            className="pr-12"
          />
          {text && (
            <IconButton label="Clear" size={40} onClick={clear} className="absolute top-1 right-1 text-xs">
              ❌
            </IconButton>
          )}
        </div>
        <Button type="submit" aria-disabled={busy} className="min-h-12">
          {busy ? searching : 'Search'}
        </Button>
        {children && (
          <Button
            variant="outline"
            aria-expanded={isOpen}
            aria-controls={panel}
            onClick={() => setOpen(!isOpen)}
            className="min-h-12"
          >
            {isOpen ? '▲' : '▼'} Filter
          </Button>
        )}
      </form>
      {isOpen && (
        <Card id={panel} tone="soft" className="flex flex-col items-start gap-4">
          {children}
        </Card>
      )}
    </search>
  );
}
