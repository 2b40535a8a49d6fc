import { type FormEvent, type ReactNode, useState } from 'react';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { Input } from '../../core/ui/controls/fields';
import type { Choices } from '../../core/ui/controls/Options';
import { SmallSelect } from './SmallSelect';
import type { Filters } from './useAdminList';

/** What filters need of a list. */
interface Filtered<F> {
  filters: F;
  change: (changes: Partial<F>) => void;
}

/** A choice between values with their labels ('' stands for all), or a search box where there are none. */
export interface FilterField<F> {
  name: keyof F & string;
  label: string;
  options?: Choices;
  /**
   * What is typed counts only with the button; until then the list keeps the text that was sent last. Without it, each
   * letter loads the list, or waits for the next load if the list says so (`wait`).
   */
  held?: boolean;
}

interface FilterBarProps<F extends Filters> {
  list: Filtered<F> & { open: (page: number) => void };
  fields: FilterField<F>[];
  /** The text of the button. Enter in the search box does the same; without a button it does nothing. */
  button?: string;
  /** What the button does instead of loading page 1. */
  onButton?: () => void;
  children?: ReactNode;
}

export function FilterBar<F extends Filters>({
  list,
  fields,
  button,
  onButton = () => list.open(1),
  children,
}: FilterBarProps<F>) {
  const [held, setHeld] = useState<Partial<F>>({});

  function submit(event: FormEvent) {
    event.preventDefault();
    if (!button) return;
    const names = fields.filter((field) => field.held).map(({ name }) => name);
    if (names.length === 0) return onButton();
    list.change(
      Object.fromEntries(names.map((name) => [name, held[name] ?? list.filters[name]])) as Partial<F>,
    );
    setHeld({});
  }

  return (
    <form onSubmit={submit} className="flex flex-wrap items-center gap-2 text-[13px]">
      {fields.map(({ name, label, options, held: isHeld }) => {
        const control = {
          'aria-label': label,
          value: String(held[name] ?? list.filters[name] ?? ''),
          onChange: ({ target }: { target: { value: string } }) => {
            const change = { [name]: target.value } as Partial<F>;
            if (isHeld) setHeld({ ...held, ...change });
            else list.change(change);
          },
        };
        return options ? (
          <SmallSelect key={name} options={options} {...control} />
        ) : (
          <Input
            key={name}
            type="search"
            placeholder={label}
            size={label.length}
            compact
            className="sm:w-auto sm:min-w-64"
            {...control}
          />
        );
      })}
      {button && (
        <Button type="submit" variant="secondary" size="sm">
          {button}
        </Button>
      )}
      {children}
    </form>
  );
}

export const periods = { today: '今日', week: '本周', month: '本月', all: '全部' };

interface FilterButtonsProps<F extends Filters> {
  list: Filtered<F>;
  name: keyof F & string;
  options: Record<string, string>;
}

/** A filter whose values stand side by side. */
export function FilterButtons<F extends Filters>({ list, name, options }: FilterButtonsProps<F>) {
  return (
    <ChoiceButtons
      options={Object.entries(options)}
      value={String(list.filters[name])}
      onChange={(value) => list.change({ [name]: value } as Partial<F>)}
      className="text-[13px]"
    />
  );
}
