import type { FormEvent, ReactNode } from 'react';
import { Button } from '../../core/ui/Button';
import { ChoiceButtons } from '../../core/ui/ChoiceButtons';
import { Input } from '../../core/ui/fields';
import { SmallSelect } from './SmallSelect';
import type { Filters } from './useAdminList';

/** What filters need of a list. */
interface Filtered<F> {
  filters: F;
  change: (changes: Partial<F>) => void;
}

/** A choice between values with their labels ('' stands for all), or a search box where there are none. */
export interface Field<F> {
  name: keyof F & string;
  label: string;
  options?: Record<string, string>;
}

interface FilterBarProps<F extends Filters> {
  list: Filtered<F> & { open: (page: number) => void };
  fields: Field<F>[];
  /** The button that loads page 1; Enter in the search box does the same. */
  button: string;
  children?: ReactNode;
}

export function FilterBar<F extends Filters>({ list, fields, button, children }: FilterBarProps<F>) {
  function submit(event: FormEvent) {
    event.preventDefault();
    list.open(1);
  }

  return (
    <form onSubmit={submit} className="flex flex-wrap items-center gap-2 text-[13px]">
      {fields.map(({ name, label, options }) => {
        const control = {
          'aria-label': label,
          value: String(list.filters[name] ?? ''),
          onChange: (event: { target: { value: string } }) =>
            list.change({ [name]: event.target.value } as Partial<F>),
        };
        return options ? (
          <SmallSelect key={name} options={options} {...control} />
        ) : (
          <Input key={name} type="search" placeholder={label} compact className="sm:w-64" {...control} />
        );
      })}
      <Button type="submit" variant="secondary" size="sm">
        {button}
      </Button>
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
