import { useQuery } from '@tanstack/react-query';
import { apiClient } from '../../core/api/clients';
import { reload } from '../../core/api/queries';
import type { Amount } from '../../core/api/usePaidOrder';
import type { PlanId } from './computerPlans';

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

/** What thirty days of a plan cost now, and how soon a new computer is there. */
export interface AiComputerQuote {
  amount: Amount;
  available?: boolean;
  provisioning?: string;
  readyWithinMinutes?: number;
}

export type AiComputerQuotes = Partial<Record<PlanId, AiComputerQuote>>;

export const computersKey = ['ai-computers'];
export const quotesKey = ['ai-computer-quotes'];

export const reloadComputers = () => reload(computersKey);

export const isBeingSetUp = ({ displayState }: PersonalAiComputer) =>
  displayState === 'provisioning' || displayState === 'starting';

const isBeingResized = ({ resizeState }: PersonalAiComputer) =>
  resizeState === 'queued' || resizeState === 'in_progress';

/** The user's AI computers, followed for as long as something happens to one of them. */
export const useComputers = ({ enabled = true } = {}) =>
  useQuery({
    queryKey: computersKey,
    queryFn: async ({ signal }) =>
      (await apiClient.get<PersonalAiComputer[]>('/personal-ai', { signal })).data ?? [],
    enabled,
    refetchOnMount: 'always',
    refetchInterval: ({ state: { data } }) =>
      data?.some((computer) => isBeingSetUp(computer) || isBeingResized(computer)) ? 10_000 : false,
    refetchIntervalInBackground: true,
  });

const loadQuote = (plan: PlanId) =>
  apiClient.get<AiComputerQuote>('/personal-ai/quote', { params: { plan } }).then(
    ({ data }) => data,
    () => undefined,
  );

/** The prices of all plans; a plan whose price can't be had has none until somebody looks again. */
export const useComputerQuotes = () =>
  useQuery({
    queryKey: quotesKey,
    queryFn: async (): Promise<AiComputerQuotes> => {
      const [basic, pro, max] = await Promise.all([loadQuote('basic'), loadQuote('pro'), loadQuote('max')]);
      return { basic, pro, max };
    },
    refetchOnMount: ({ state: { data } }) => (data?.basic && data.pro && data.max ? false : 'always'),
  }).data ?? {};
