import type { FormEvent, ReactNode } from 'react';
import { Button } from '../../core/ui/Button';
import { Input } from '../../core/ui/fields';
import { mergeClasses } from '../../core/ui/mergeClasses';
import { SmallSelect } from './SmallSelect';
import type { Filters } from './useAdminList';

/** A search box, or a choice between everything and one of some values with their labels. */
export type Field<F> = { name: keyof F & string } & (
  | { placeholder: string }
  | { all: string; options: Record<string, string> }
);

interface FilterBarProps<F extends Filters> {
  list: { filters: F; change: (changes: Partial<F>) => void; open: (page: number) => void };
  fields: Field<F>[];
  /** The button that loads page 1; Enter in the search box does the same. */
  button: string;
  children?: ReactNode;
}

export function FilterBar<F extends Filters>({ list, fields, button, children }: FilterBarProps<F>) {
  const { filters, change, open } = list;

  function submit(event: FormEvent) {
    event.preventDefault();
    open(1);
  }

  return (
    <form onSubmit={submit} className="flex flex-wrap items-center gap-2 text-[13px]">
      {fields.map((field) => {
        const control = {
          value: String(filters[field.name] ?? ''),
          onChange: (event: { target: { value: string } }) =>
            change({ [field.name]: event.target.value } as Partial<F>),
        };
        return 'options' in field ? (
          <SmallSelect key={field.name} aria-label={field.all} {...control}>
            <option value="">{field.all}</option>
            {Object.entries(field.options).map(([value, label]) => (
              <option key={value} value={value}>
                {label}
              </option>
            ))}
          </SmallSelect>
        ) : (
          <Input
            key={field.name}
            type="search"
            aria-label={field.placeholder}
            placeholder={field.placeholder}
            className="min-h-9 rounded-xl text-[13px] sm:w-64"
            {...control}
          />
        );
      })}
      <Button type="submit" variant="secondary" size="sm">
        {button}
      </Button>
      {children}
    </form>
  );
}

const periods = { today: '今日', week: '本周', month: '本月', all: '全部' };

/** The time that a list covers: its filter `period`. */
export function PeriodButtons({
  list,
}: {
  list: { filters: { period: string }; change: (changes: { period: string }) => void };
}) {
  return (
    <fieldset className="flex w-fit gap-1 rounded-full bg-kv-chip p-1 text-[13px]">
      {Object.entries(periods).map(([period, label]) => {
        const chosen = list.filters.period === period;
        return (
          <button
            key={period}
            type="button"
            aria-pressed={chosen}
            onClick={() => list.change({ period })}
            className={mergeClasses(
              'rounded-full px-3.5 py-1 text-kv-body',
              chosen && 'bg-white font-medium text-kv-ink shadow-kv-float',
            )}
          >
            {label}
          </button>
        );
      })}
    </fieldset>
  );
}
