/*
 * Lists the changes of some figure with reason, time and signed amount. It is not bound to one
 * kind of figure: the caller maps its records to Entry and gives the title, the unit and the text
 * for an empty list. Entries appear in the order they are given, without sorting, and their times
 * are written for the chosen language.
 */
import { TrendingDown, TrendingUp } from 'lucide-react';
import { useLanguage } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Card } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { formatDateTime } from '../../core/ui/texts/dates';

interface Entry {
  /**
   * The React key of the row, so it has to be unique among the entries.
   */
  id: number | string;
  /**
   * The field must be passed, though its value may be undefined. A caller whose records name it
   * otherwise thus gets a type error instead of a list of zeros.
   */
  change: number | undefined;
  reason?: string;
  createdAt?: string;
}

interface HistoryCardProps {
  title: string;
  entries: readonly Entry[];
  /** What stands there without entries. */
  empty: string;
  /**
   * Follows the number directly, so a unit that needs a space in front must bring it along.
   */
  unit?: string;
}

/** What has raised or lowered a figure. */
export function HistoryCard({ title, entries, empty, unit = '' }: HistoryCardProps) {
  const { language } = useLanguage();
  return (
    <Card as="section">
      <h2>{title}</h2>
      {entries.length === 0 && <EmptyState description={empty} />}
      <ul className="mt-2 divide-y divide-kv-hair empty:hidden">
        {drawEach(entries, ({ id, change = 0, reason, createdAt }) => {
          const Icon = change > 0 ? TrendingUp : TrendingDown;
          // Colours the icon and the amount alike. The amount gets its plus by hand, 5 becoming
          // "+5", while a negative number already prints its minus.
          const tone = change > 0 ? 'text-kv-ok' : 'text-kv-err';
          return (
            <li key={id} className="flex items-center gap-3 py-3">
              <span
                className={mergeClasses(
                  'flex size-9 shrink-0 items-center justify-center rounded-full',
                  change > 0 ? 'bg-kv-ok-bg' : 'bg-kv-err-bg',
                  tone,
                )}
              >
                <Icon aria-hidden="true" className="size-4" />
              </span>
              <div className="min-w-0 flex-1">
                <p title={reason} className="truncate text-sm font-medium">
                  {reason}
                </p>
                <p className="text-[13px] text-kv-muted tabular-nums">
                  {formatDateTime(createdAt, language)}
                </p>
              </div>
              <span className={mergeClasses('font-semibold whitespace-nowrap tabular-nums', tone)}>
                {change > 0 && '+'}
                {change}
                {unit}
              </span>
            </li>
          );
        })}
      </ul>
    </Card>
  );
}
