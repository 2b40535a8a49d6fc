/*
 * Draws the search field and the three selects that narrow or order the transactions. The
 * selection in force belongs to the parent and comes in as a prop, while the text being typed is
 * state of this component. Submitting the form and changing a select both hand the parent a
 * complete new selection that includes the current text.
 */
import { Search } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { useText } from '../../core/session/language';
import type { TextPair } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { FieldLabel, Select } from '../../core/ui/controls/fields';
import { IconInput } from '../../core/ui/controls/IconInput';
import type { Labels } from '../../core/ui/texts/labels';
import type { TransactionSelection } from './transactions';
import { transactionTypes } from './transactionTypes';

/**
 * Each name is also a field of the selection: a select reads its value from selection[name] and
 * writes the new one back under the same name.
 */
type Choice = 'type' | 'range' | 'sort';

/**
 * The option values go into the selection as they stand, and the texts are only for show. A
 * transaction type without a filter text maps to an empty array, which flatMap dissolves, so it
 * gets no option; the others follow "all" in the order of transactionTypes.
 */
const choices: { name: Choice; label: TextPair; options: [value: string, text: Labels[string]][] }[] = [
  {
    name: 'type',
    label: ['Type', '交易类型'],
    options: [
      ['all', ['All types', '全部类型']],
      ...Object.entries(transactionTypes).flatMap<[string, Labels[string]]>(([type, { filter }]) =>
        filter ? [[type, filter]] : [],
      ),
    ],
  },
  {
    name: 'range',
    label: ['Time range', '时间范围'],
    options: [
      ['all', ['All time', '全部时间']],
      ['7d', ['Last 7 days', '近 7 天']],
      ['30d', ['Last 30 days', '近 30 天']],
      ['90d', ['Last 90 days', '近 90 天']],
      ['365d', ['Last year', '近 1 年']],
    ],
  },
  {
    name: 'sort',
    label: ['Sort by', '排序'],
    options: [
      ['date', ['Time', '按时间']],
      ['amount', ['Amount', '按金额']],
      ['type', ['Type', '按类型']],
    ],
  },
];

interface TransactionFiltersProps {
  selection: TransactionSelection;
  /** Hears of every choice and search, of the same one again as well. */
  onSelect: (selection: TransactionSelection) => void;
}

/** Which transactions are shown. What is typed counts from the next choice or search on. */
export function TransactionFilters({ selection, onSelect }: TransactionFiltersProps) {
  const t = useText();
  // Kept apart from the selection, so a keystroke redraws the field without calling onSelect.
  const [search, setSearch] = useState('');

  function submit(event: FormEvent) {
    // Without this the browser would submit the form itself and load the page anew.
    event.preventDefault();
    // The spread comes first so that the typed text replaces the earlier search. With the range at
    // "7d" and "rent" typed, the parent gets the same range and type together with search "rent".
    // The selects follow the same pattern and put the changed field last.
    onSelect({ ...selection, search });
  }

  return (
    <Card className="flex flex-col gap-4">
      <form onSubmit={submit} className="flex gap-3">
        <div className="min-w-0 flex-1">
          <IconInput
            icon={Search}
            aria-label={t('Search transactions', '搜索交易')}
            placeholder={t('Search description or reference ID…', '搜索描述或关联编号…')}
            value={search}
            onChange={({ target }) => setSearch(target.value)}
            className="rounded-full"
          />
        </div>
        <Button type="submit" size="lg">
          {t('Search', '搜索')}
        </Button>
      </form>
      <div className="grid grid-cols-[3fr_2fr] gap-3 sm:grid-cols-3">
        {choices.map(({ name, label, options }) => (
          <FieldLabel key={name} className="max-sm:first:col-span-2">
            {t(...label)}
            <Select
              value={selection[name]}
              onChange={({ target }) => onSelect({ ...selection, search, [name]: target.value })}
            >
              {options.map(([value, [english, chinese]]) => (
                <option key={value} value={value}>
                  {t(english, chinese)}
                </option>
              ))}
            </Select>
          </FieldLabel>
        ))}
      </div>
    </Card>
  );
}
