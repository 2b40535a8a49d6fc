import { plainNumber } from '../../core/ui/texts/plainAmount';

interface FeeRate {
  level: number;
  /** The part of the amount that is kept. */
  rate: number;
  /** Some levels have a name, the same in every language. */
  name?: string;
}

const firstRate = 0.01;

/** What a withdrawal costs, by the user's level. */
export const withdrawalFeeRates: readonly FeeRate[] = [
  { level: 1, rate: firstRate },
  { level: 2, rate: 0.009, name: 'Junior' },
  { level: 3, rate: 0.008 },
  { level: 4, rate: 0.007, name: 'Advanced' },
  { level: 5, rate: 0.006 },
  { level: 6, rate: 0.005, name: 'Expert' },
  { level: 7, rate: 0.005 },
];

/** The rate of a level; one that isn't in the table pays as much as the first, without its name. */
export const feeRateOf = (level: number): Pick<FeeRate, 'rate' | 'name'> =>
  withdrawalFeeRates.find((one) => one.level === level) ?? { rate: firstRate };

/** 0.009 as "0.9". */
export const percent = (rate: number) => (rate * 100).toFixed(1);

/** What a typed amount would cost and bring; the server decides. */
export function previewFee(typed: string, rate: number) {
  const amount = Number(plainNumber(typed, true)) || 0;
  const fee = amount * rate;
  return { amount, fee, net: amount - fee };
}
