import { type UseQueryResult, useQueries, useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { newest } from '../../core/api/newest';
import { quoteIn } from '../../core/api/orders';
import { reload } from '../../core/api/queries';
import { readList } from '../../core/records';
import { pageText } from '../../core/session/texts';
import { formatDate } from '../../core/ui/texts/dates';
import { startOf } from '../../core/ui/texts/wording';
import { planLabel } from '../plans';
import type { AiComputerQuote, PlanId } from './computerPlans';

/** An AI computer, which belongs to a chat space of its own. */
export interface PersonalAiComputer {
  teamId: string | number;
  agentName?: string;
  name?: string;
  plan: PlanId;
  /** The plan that the next renewal buys; without one, the plan in force. */
  renewPlan?: PlanId | '';
  /** The plan that takes over when the period ends. */
  pendingPlan?: PlanId | null;
  /** What the owner sees: "provisioning", "starting", "available", "paused", "failed", "deleted". */
  displayState: string;
  /** Where it stands in its life: "queued" to "active", "suspended", "failed", "deleted". */
  state: string;
  /** The move to a larger server: "queued", "in_progress", "done". */
  resizeState?: string;
  endsAt?: string | null;
  renewable?: boolean;
  autoRenew?: boolean;
  /** The code of the last renewal that failed by itself. */
  autoRenewFailure?: string | null;
  /** "manual": people set it up. */
  provisioning?: string;
  readyBy?: string | null;
  suspendReason?: string | null;
  deleteAfter?: string | null;
}

export type AiComputerQuotes = Partial<Record<PlanId, AiComputerQuote>>;

export const computersKey = ['ai-computers'];
export const quotesKey = ['ai-computer-quotes'];

export const reloadComputers = () => reload(computersKey);

export const titleOf = ({ agentName, name }: PersonalAiComputer) => agentName || name;

export const isBeingSetUp = ({ displayState }: PersonalAiComputer) =>
  displayState === 'provisioning' || displayState === 'starting';

const isBeingResized = ({ resizeState }: PersonalAiComputer) =>
  resizeState === 'queued' || resizeState === 'in_progress';

const loadComputers = async ({ signal }: { signal?: AbortSignal }) =>
  readList<PersonalAiComputer>((await apiClient.get('/personal-ai', { signal })).data).filter(
    ({ teamId }) => teamId,
  );

/** How it stands with a computer that something is paid for. */
export const standingOf = (computer: PersonalAiComputer) =>
  [
    startOf(titleOf(computer) ?? '', 24),
    planLabel(computer.plan),
    computer.endsAt &&
      pageText(`until ${formatDate(computer.endsAt)}`, `到期日 ${formatDate(computer.endsAt, true)}`),
  ]
    .filter(Boolean)
    .join(', ');

/** Tells whether something was paid for one of them. */
export const newestComputers = newest({ queryKey: computersKey, queryFn: loadComputers }, (computer) => [
  standingOf(computer),
]);

/** The user's AI computers, followed for as long as something happens to one of them. */
export const useComputers = ({ enabled = true } = {}) =>
  useQuery({
    queryKey: computersKey,
    queryFn: loadComputers,
    enabled,
    refetchInterval: ({ state: { data } }) =>
      data?.some((computer) => isBeingSetUp(computer) || isBeingResized(computer)) ? 10_000 : false,
    refetchIntervalInBackground: true,
  });

/** The prices of the plans; one that can't be had is missing until somebody looks again. */
export const useComputerQuotes = (): AiComputerQuotes =>
  useQueries({
    queries: (['basic', 'pro', 'max'] as const).map((plan) => ({
      queryKey: [...quotesKey, plan],
      queryFn: async () =>
        quoteIn(await apiClient.get<AiComputerQuote>('/personal-ai/quote', { params: { plan } })),
    })),
    combine: combineQuotes,
  });

function combineQuotes(results: UseQueryResult<AiComputerQuote>[]): AiComputerQuotes {
  const [basic, pro, max] = results.map(({ data, isError }) => (isError ? undefined : data));
  return { basic, pro, max };
}
