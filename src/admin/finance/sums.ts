import { usd } from '../kit/formats';

export type Amount = number | string | null;

/** The sum of a field whose amounts are numbers or texts; one that can't be read counts as 0. */
export const sumOf = <Name extends string>(rows: { [name in Name]?: Amount }[], name: Name): number =>
  rows.reduce((sum, row) => sum + (Number(row[name]) || 0), 0);

/** What one of several came to. */
export const average = (sum: number, count: number) => (count ? usd(sum / count) : 'US$0');
