import { usd } from '../kit/formats';

/** The sum of a field whose amounts are numbers or texts; one that can't be read counts as 0. */
export const sumOf = <Name extends string>(
  rows: { [name in Name]?: number | string | null }[],
  name: Name,
): number => rows.reduce((sum, row) => sum + (Number.parseFloat(String(row[name])) || 0), 0);

/** What one of several came to. */
export const average = (sum: number, count: number) => (count ? usd(sum / count) : 'US$0');
