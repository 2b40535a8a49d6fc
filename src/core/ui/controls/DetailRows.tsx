import type { ReactNode } from 'react';

/** A record's fields, each with its label; what is missing shows as "-". */
export function DetailRows({ rows }: { rows: [label: string, value: ReactNode][] }) {
  return (
    <dl className="grid grid-cols-[fit-content(40%)_minmax(0,1fr)] items-baseline gap-x-6 gap-y-2.5 text-sm">
      {rows.map(([label, value]) => (
        <div key={label} className="contents">
          <dt className="text-kv-muted">{label}</dt>
          <dd className="break-words">{value || value === 0 ? value : '-'}</dd>
        </div>
      ))}
    </dl>
  );
}
