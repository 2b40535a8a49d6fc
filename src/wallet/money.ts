const grouped = new Intl.NumberFormat('en-US', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** "US$1,234.50"; a dash for what is no amount. */
export function formatUsd(value: unknown) {
  const amount = Number(value);
  return Number.isFinite(amount) ? `US$${grouped.format(amount)}` : '—';
}

/** "1,000", as both languages write it; cents only where there are some. */
export const formatWhole = (amount: number) => amount.toLocaleString('en-US');

/** Dollars as whole cents, for sums and comparisons that fractions would blur. */
export const inCents = (amount: number) => Math.round(amount * 100);

/** "1234.50", for amounts with their unit beside them; what is no amount counts as 0. */
export const formatAmount = (value: unknown) => (Number(value) || 0).toFixed(2);

/** The same, with a dash for what nobody knows. */
export const amountOrDash = (amount: number | undefined) =>
  amount === undefined ? '—' : formatAmount(amount);
