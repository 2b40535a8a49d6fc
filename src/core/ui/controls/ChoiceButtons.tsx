import type { ReactNode } from 'react';
import { drawEach } from './Boundary';
import { mergeClasses } from './mergeClasses';

const looks = {
  /** One bar, for views of the same thing. On a phone it scrolls sideways. */
  bar: {
    row: 'w-fit max-w-full min-w-0 gap-1 rounded-3xl bg-kv-chip p-1 max-sm:flex-nowrap max-sm:overflow-x-auto max-sm:[scrollbar-width:none]',
    button:
      'min-h-8 rounded-full px-3.5 max-sm:shrink-0 max-sm:scroll-mx-10 text-kv-body hover:text-kv-ink aria-pressed:bg-white aria-pressed:text-kv-ink aria-pressed:shadow-xs',
  },
  /** Names on a line, for the parts of a card. */
  tabs: {
    row: 'gap-x-1 border-b border-kv-line',
    button:
      '-mb-px min-h-11 border-b-2 border-transparent px-2.5 text-kv-body hover:text-kv-ink aria-pressed:border-kv-ink aria-pressed:text-kv-ink',
  },
  /** Small buttons of their own, for filters and plans. */
  chips: {
    row: 'gap-2',
    button:
      'min-h-9 rounded-full border border-kv-line bg-white px-3.5 hover:bg-kv-soft aria-pressed:border-kv-ink aria-pressed:bg-kv-ink aria-pressed:text-white',
  },
  /** Large fields in columns, for amounts and ways of paying. */
  tiles: {
    row: 'grid grid-cols-2 gap-2.5 sm:grid-cols-3',
    button:
      'min-h-13 justify-center rounded-2xl border border-kv-line bg-white px-3 py-2.5 hover:bg-kv-soft aria-pressed:border-kv-ink aria-pressed:bg-kv-soft aria-pressed:ring-1 aria-pressed:ring-kv-ink',
  },
};

interface ChoiceButtonsProps<Value extends string | number> {
  /** What is chosen here. */
  label?: string;
  options: readonly (readonly [Value, ReactNode])[];
  /** Several may be pressed where this is a list. */
  value: Value | readonly Value[] | undefined;
  onChange: (value: Value) => void;
  look?: keyof typeof looks;
  disabled?: boolean;
  /** What is chosen can't be pressed again. */
  addOnly?: boolean;
  className?: string;
}

/** A row of buttons that show what is chosen. */
export function ChoiceButtons<Value extends string | number>({
  label,
  options,
  value: chosen,
  onChange,
  look = 'bar',
  disabled,
  addOnly = false,
  className,
}: ChoiceButtonsProps<Value>) {
  const { row, button } = looks[look];
  return (
    <fieldset
      aria-label={label}
      disabled={disabled}
      className={mergeClasses('flex flex-wrap text-sm font-medium', row, className)}
    >
      {drawEach(options, ([value, content]) => {
        const isChosen = Array.isArray(chosen) ? chosen.includes(value) : value === chosen;
        const isDone = addOnly && isChosen;
        return (
          <button
            key={value}
            type="button"
            aria-pressed={isChosen}
            // One that is disabled would lose the keyboard.
            aria-disabled={isDone || undefined}
            onClick={({ currentTarget }) => {
              if (!isDone) onChange(value);
              // One at the edge of a row that scrolls comes out whole.
              currentTarget.scrollIntoView({ block: 'nearest', inline: 'nearest' });
            }}
            className={mergeClasses(
              'inline-flex items-center gap-2 transition-colors disabled:cursor-not-allowed disabled:opacity-50 aria-disabled:cursor-default',
              button,
            )}
          >
            {content}
          </button>
        );
      })}
    </fieldset>
  );
}
