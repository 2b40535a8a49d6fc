import type { SpaceTier } from '../../accounts/spaces/spaceOrder';
import type { TeamGroup } from '../../chat/model/records';
import { serverTime } from '../../core/api/serverClock';
import { readDate } from '../../core/ui/texts/dates';

type Plan = Pick<TeamGroup, 'tier' | 'tierStartDate'>;

const DAY_MS = 86_400_000;
const MONTH_DAYS = 30;
const PRO_PRICE = 29;
const MAX_PRICE = 59;

export const tierOf = ({ tier }: Pick<TeamGroup, 'tier'>) => tier || 'free';

/** What is left of the month that was paid last, in whole dollars. */
export function remainingCredit(plan: Plan) {
  const start = readDate(plan.tierStartDate);
  if (!start || tierOf(plan) === 'free') return 0;
  const today = new Date(serverTime()).setHours(0, 0, 0, 0);
  const daysGone = Math.max(0, Math.floor((today - start.getTime()) / DAY_MS));
  return Math.round((Math.max(0, MONTH_DAYS - daysGone) / MONTH_DAYS) * PRO_PRICE);
}

/** A change of plan with its price, in whole dollars. */
export interface PlanChange {
  from: string;
  to: SpaceTier;
  charge: number;
  /** What is left of the old plan and counts here. */
  offset?: number;
}

/** What a change costs where the server names no price. Only who moves from Pro to Max pays less for what is left. */
export function planChange(plan: Plan, to: SpaceTier): PlanChange {
  const from = tierOf(plan);
  if (to !== 'max') return { from, to, charge: PRO_PRICE };
  if (from !== 'pro') return { from, to, charge: MAX_PRICE };
  const offset = remainingCredit(plan);
  return { from, to, charge: Math.max(0, MAX_PRICE - offset), offset };
}
