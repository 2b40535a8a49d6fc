import type { NumberCard } from '../kit/NumberCards';

/** One page of a list, with the figures of all its states. */
export interface CountedPage<Row> {
  list?: Row[];
  total?: number;
  totalPages?: number;
  stats?: Record<string, number> | null;
}

/** Reads such a page for `useAdminList`. */
export const readCounted = <Row>({ list, total, totalPages, stats }: CountedPage<Row>) => ({
  rows: list,
  total: total ?? 0,
  totalPages,
  stats: stats ?? {},
});

/** The number cards of such a list: a label for each figure. */
export const countersOf = (labels: Record<string, string>): NumberCard<Record<string, number>>[] =>
  Object.entries(labels).map(([name, label]) => ({ label, figure: (stats) => stats[name] ?? 0 }));
