import type { ReactNode } from 'react';
import { mergeClasses } from '../core/ui/controls/mergeClasses';

interface PlanOptionProps {
  /** The options of one group share it. */
  group: string;
  label: string;
  price: string;
  /** What the plan holds, line by line. */
  facts: string[];
  badge?: ReactNode;
  note?: ReactNode;
  checked: boolean;
  onChoose: () => void;
}

/** A plan to pick: a card that is a radio button. */
export function PlanOption({ group, label, price, facts, badge, note, checked, onChoose }: PlanOptionProps) {
  return (
    <label
      className={mergeClasses(
        'flex cursor-pointer flex-col gap-1 rounded-2xl border border-kv-line p-4 text-sm',
        'has-focus-visible:outline-2 has-disabled:cursor-not-allowed has-disabled:opacity-60',
        checked && 'border-kv-ink bg-kv-soft ring-1 ring-kv-ink',
      )}
    >
      <input type="radio" name={group} checked={checked} onChange={onChoose} className="sr-only" />
      <span className="flex items-center justify-between gap-2">
        <strong className="text-base">{label}</strong>
        {badge}
      </span>
      <span>{price}</span>
      {facts.map((fact) => (
        <span key={fact} className="text-kv-muted">
          {fact}
        </span>
      ))}
      {note}
    </label>
  );
}
