import { usd } from '../kit/formats';
import type { NumberCard } from '../kit/NumberCards';

export type Amount = number | string | null;

/** The sum of a field whose amounts are numbers or texts; one that can't be read counts as 0. */
export const sumOf = <Name extends string>(rows: { [name in Name]?: Amount }[], name: Name): number =>
  rows.reduce((sum, row) => sum + (Number(row[name]) || 0), 0);

/** What one of several came to. */
export const average = (sum: number, count: number) => (count ? usd(sum / count) : 'US$0');

/** The cards of a list whose amounts are added up. */
export const sumCards = <Name extends string>(
  total: string,
  count: string,
  name: Name,
): NumberCard<{ [name in Name]?: Amount }[]>[] => [
  { label: total, figure: (rows) => usd(sumOf(rows, name)) },
  { label: count, figure: (rows) => rows.length },
  { label: '平均每笔', figure: (rows) => average(sumOf(rows, name), rows.length) },
];
