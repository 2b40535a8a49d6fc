/*
 * Lists the operations of an order as a vertical timeline. Each record becomes one entry, whose
 * action and operator role are translated into an icon and texts by the vocabulary. Entries stand
 * in the sequence in which they arrive, since nothing is sorted here.
 */
import { drawEach } from '../../../core/ui/controls/Boundary';
import { formatMinute } from '../../../core/ui/texts/dates';
import type { HireOperation } from './records';
import { operationOf, operatorOf } from './vocabulary';

/** Everything that was done with an order, the oldest first. */
export const HireTimeline = ({ operations }: { operations: HireOperation[] }) => (
  <ol className="flex flex-col">
    {drawEach(operations, (operation) => (
      <HireTimelineEntry operation={operation} />
    ))}
  </ol>
);

/**
 * The line below each icon stretches with the height of the entry and so reaches the next one;
 * group-last removes it, and the bottom padding, from the last entry.
 */
function HireTimelineEntry({ operation }: { operation: HireOperation }) {
  const { action, operator_role, content, createdAt } = operation;
  const [icon, label] = operationOf(action);
  // Used twice: in full as the name, and by its first character as the round sign, so 'Buyer'
  // would give 'B'.
  const operator = operatorOf(operator_role);
  return (
    <li className="group flex gap-3 text-sm">
      <div aria-hidden="true" className="flex flex-col items-center">
        <span className="grid size-8 shrink-0 place-items-center rounded-full bg-kv-soft">{icon}</span>
        <span className="w-0.5 flex-1 bg-kv-line group-last:hidden" />
      </div>
      <div className="min-w-0 flex-1 pt-1 pb-5 group-last:pb-0">
        <div className="flex flex-wrap items-baseline justify-between gap-x-4 gap-y-0.5">
          <p className="font-medium wrap-anywhere">{label}</p>
          <p className="text-[13px] text-kv-muted tabular-nums">{formatMinute(createdAt) || '-'}</p>
        </div>
        <p className="mt-1 flex items-center gap-1.5 text-[13px] text-kv-muted">
          <span
            aria-hidden="true"
            className="grid size-5 place-items-center rounded-full bg-kv-chip text-[11px] font-semibold text-kv-ink"
          >
            {operator[0]}
          </span>
          {operator}
        </p>
        {content && (
          <p className="mt-2 rounded-2xl bg-kv-soft px-4 py-2.5 whitespace-pre-wrap wrap-anywhere text-kv-body">
            {content}
          </p>
        )}
      </div>
    </li>
  );
}
