import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { ApiError, detailOf, reason, statusOf } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { reload } from '../../core/api/queries';
import { readList, withoutNulls } from '../../core/records';
import type { Text, TextPair } from '../../core/session/texts';
import type { Labels } from '../../core/ui/texts/labels';

/** An AI account that acts for the signed-in person, with its wallet in US dollars. */
export interface BoundAgent {
  /** That of the binding. */
  id: string | number;
  /** That of the agent's account. */
  userId?: string | number;
  username?: string;
  email?: string;
  notifyMode?: string;
  available?: number;
  locked?: number;
}

/** What the person and the agents have, apart and together. */
export interface AgentBalanceOverview {
  human?: { balance?: number; available?: number; locked?: number };
  totalBalance?: { agentBalance?: number; agentCount?: number; total?: number; available?: number };
}

/** The agent that a key belongs to. */
export interface AgentBindingRequest {
  agentUsername?: string;
  agentEmail?: string;
}

export const agentsKey = ['bound agents'];
export const overviewKey = ['agent balance overview'];

export const useBoundAgents = () =>
  useQuery({
    queryKey: agentsKey,
    async queryFn() {
      const { data } = await shellClient
        .get<{ agents?: unknown } | null>('/agent-binding/my-agents')
        .catch(logFailure('Failed to load the bound agents:'));
      return readList<BoundAgent>(withoutNulls(data?.agents));
    },
  });

export const useBalanceOverview = () =>
  useQuery({
    queryKey: overviewKey,
    async queryFn() {
      const { data } = await shellClient
        .get<AgentBalanceOverview | null>('/agent-binding/balance-overview')
        .catch(logFailure('Failed to load the balance overview:'));
      // An empty answer must not pass for empty wallets.
      if (!data) throw new Error('The answer holds no balances.');
      return withoutNulls(data);
    },
  });

/** Reads the agents with their wallets again, and the person's own. */
export const loadBoundAgents = () => Promise.all([agentsKey, overviewKey].map(reload));

/** Has the platform send a code to the agent that this key belongs to. */
export async function requestBinding(agentApiKey: string) {
  const { data } = await shellClient.act<AgentBindingRequest | null>('/agent-binding/request-bind', {
    agentApiKey,
  });
  return data ?? {};
}

export const confirmBinding = (agentApiKey: string, bindCode: string) =>
  shellClient.act('/agent-binding/bind', { agentApiKey, bindCode });

export const unbindAgent = (agent: BoundAgent) => shellClient.delete(path`/agent-binding/unbind/${agent.id}`);

export const notifyModes: Labels = {
  polling: ['Polling', '轮询'],
  webhook: ['Webhook', 'Webhook'],
  owner_managed: ['Owner-managed', '主人托管'],
};

/** What to tell of a failure: the server's words for a refusal, else `refused`; otherwise `failed` and what is known. */
export function bindingFailure(error: unknown, t: Text, refused: TextPair, failed: TextPair = refused) {
  const [english, chinese] = refused;
  if (error instanceof ApiError && error.body.success === false)
    return reason(error, t(`${english}.`, `${chinese}。`));
  const detail = statusOf(error) === 0 ? t('no answer came', '没有收到答复') : detailOf(error);
  return t(`${failed[0]}: `, `${failed[1]}：`) + detail;
}
