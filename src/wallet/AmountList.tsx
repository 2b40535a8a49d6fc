import type { ReactNode } from 'react';

/** Amounts below each other, each with what it is. */
export const AmountList = ({ rows }: { rows: [label: string, amount: ReactNode][] }) => (
  <dl className="flex flex-col gap-2 rounded-2xl bg-kv-soft px-4 py-3.5">
    {rows.map(([label, amount]) => (
      <div key={label} className="flex flex-wrap items-baseline justify-between gap-x-4">
        <dt className="text-sm text-kv-body">{label}</dt>
        <dd className="font-medium wrap-anywhere tabular-nums">{amount}</dd>
      </div>
    ))}
  </dl>
);
