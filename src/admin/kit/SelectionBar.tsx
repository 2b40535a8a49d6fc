import type { ReactNode } from 'react';
import type { Selection } from './useSelection';

/** What can be done with the ticked rows; it stands there while there are any. */
export function SelectionBar({
  selection,
  unit,
  children,
}: {
  selection: Selection;
  /** What is counted: "个用户". */
  unit: string;
  children: ReactNode;
}) {
  if (selection.ids.length === 0) return null;
  return (
    <section
      aria-label="批量操作"
      className="flex flex-wrap items-center gap-2 rounded-2xl border border-kv-line bg-white px-4 py-2 text-[13px]"
    >
      <span className="mr-1 font-medium">
        已选 {selection.ids.length} {unit}
      </span>
      {children}
    </section>
  );
}
