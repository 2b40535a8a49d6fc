/*
 * Turns a list of tuples into a grid of linked icon cards and leaves out those whose target
 * `hasScreen` turns down. When none is left, the empty grid is still drawn.
 */
import { useHasScreen } from '../../core/ui/controls/screens';
import { IconCard } from './IconCard';

/**
 * The open tail lets callers pass longer tuples; what follows `to` is ignored here.
 */
type PageCard = readonly [icon: string, title: string, line: string, to: string, ...unknown[]];

/** The ways to pages that the sidebar doesn't list. */
export function PageCards({ cards }: { cards: readonly PageCard[] }) {
  const hasScreen = useHasScreen();
  return (
    <div className="grid gap-3 md:grid-cols-2 xl:grid-cols-3">
      {cards
        .filter(([, , , to]) => hasScreen(to))
        .map(([icon, title, line, to]) => (
          <IconCard key={to} icon={icon} to={to}>
            <span className="min-w-0 flex-1">
              <strong className="block font-semibold">{title}</strong>
              <span className="text-[13px] text-kv-muted">{line}</span>
            </span>
            <span aria-hidden="true" className="text-kv-faint">
              →
            </span>
          </IconCard>
        ))}
    </div>
  );
}
