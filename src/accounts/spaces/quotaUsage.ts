/** A space's tokens of this month, as the server counts them. */
export interface TokenUsage {
  billable_total_tokens?: unknown;
  effective_quota?: unknown;
  remaining_tokens?: unknown;
  is_capped?: unknown;
}

export interface QuotaUsage {
  used: number;
  effective: number;
  remaining: number;
  isCapped: boolean;
  percent: number;
}

const isCount = (value: unknown) =>
  value !== null && value !== undefined && Number.isFinite(Number(value)) && Number(value) >= 0;

const count = (value: unknown) => (isCount(value) ? Math.trunc(Number(value)) : 0);

/** Whether the server counted at all; an answer without its numbers is no usage of zero. */
export const isTokenUsage = (usage: TokenUsage | undefined) =>
  [usage?.billable_total_tokens, usage?.effective_quota, usage?.remaining_tokens].every(isCount);

export function computeQuotaUsage(usage: TokenUsage = {}): QuotaUsage {
  const used = count(usage.billable_total_tokens);
  const effective = count(usage.effective_quota);
  return {
    used,
    effective,
    remaining: count(usage.remaining_tokens),
    isCapped: usage.is_capped === true,
    percent: effective > 0 ? Math.min(100, (used / effective) * 100) : 0,
  };
}
