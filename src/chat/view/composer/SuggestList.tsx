import { type ComponentProps, type ReactNode, useEffect, useRef } from 'react';
import { mergeClasses } from '../../../core/ui/controls/mergeClasses';
import { GrowingList } from '../../../core/ui/lists/GrowingList';

export const suggestListId = 'composer-suggestions';
export const suggestionId = (index: number) => `${suggestListId}-${index}`;

interface SuggestListProps<Entry> extends Omit<ComponentProps<'div'>, 'onSelect' | 'children'> {
  label: string;
  entries: readonly Entry[];
  keyOf: (entry: Entry) => string;
  /** The highlighted entry; the text box moves it with the arrow keys and keeps the focus. */
  index: number;
  onPick: (entry: Entry) => void;
  children: (entry: Entry) => ReactNode;
}

/** What the text box suggests, above it and over whatever stands there: nothing moves when it opens. */
export function SuggestList<Entry>({
  label,
  entries,
  keyOf,
  index,
  onPick,
  children,
  className,
  ...rest
}: SuggestListProps<Entry>) {
  const list = useRef<HTMLDivElement>(null);
  useEffect(() => {
    list.current?.children[index]?.scrollIntoView({ block: 'nearest' });
  }, [index]);
  return (
    <div
      ref={list}
      id={suggestListId}
      role="listbox"
      aria-label={label}
      className={mergeClasses(
        'absolute inset-x-0 bottom-full z-10 mb-2 max-h-[min(21rem,0.45*var(--chat-height))] animate-kv-rise overflow-y-auto overscroll-contain rounded-2xl border border-kv-line bg-white p-1.5 shadow-kv-float',
        className,
      )}
      {...rest}
    >
      <GrowingList items={entries} reach={index}>
        {(drawn) =>
          drawn.map((entry, place) => (
            // biome-ignore lint/a11y/useKeyWithClickEvents: the text box has the keyboard
            // biome-ignore lint/a11y/useFocusableInteractive: the text box has the focus
            <div
              key={keyOf(entry)}
              id={suggestionId(place)}
              role="option"
              aria-selected={place === index}
              data-testid={`slash-item-${keyOf(entry)}`}
              data-slash-index={place}
              onMouseDown={(event) => event.preventDefault()}
              onClick={() => onPick(entry)}
              className="cursor-pointer rounded-xl px-3 py-2 hover:bg-kv-soft aria-selected:bg-kv-accent-bg"
            >
              {children(entry)}
            </div>
          ))
        }
      </GrowingList>
    </div>
  );
}
