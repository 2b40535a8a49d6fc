import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { logFailure } from '../../core/api/logFailure';
import { newest } from '../../core/api/newest';
import { readList, withoutNulls } from '../../core/records';
import type { TextPair } from '../../core/session/texts';
import type { Labels } from '../../core/ui/texts/labels';
import { formatAmount } from '../../wallet/money';
import { type BoundAgent, loadBoundAgents } from './boundAgents';

/** Dollars that went between the person and an agent. */
export interface AgentWalletMove {
  id?: string | number;
  /** "human" when the person moved them; else it was the agent. */
  operatorType?: string;
  type?: string;
  /** Negative for what went away. */
  amount?: number | string;
  description?: string;
  createdAt?: string;
}

const walletMovesKey = ['agent wallet moves'];

async function loadAgentWalletMoves() {
  const { data } = await shellClient
    .get<{ transactions?: unknown } | null>('/agent-binding/transactions', { params: { limit: 50 } })
    .catch(logFailure('Failed to load the transfers between you and your agents:'));
  return readList<AgentWalletMove>(withoutNulls(data?.transactions));
}

/** The history, read whenever somebody asks for it with `refetch`. */
export const useWalletMoves = () =>
  useQuery({ queryKey: walletMovesKey, queryFn: loadAgentWalletMoves, enabled: false });

export const walletMoveTypes: Labels = {
  credit_recharge: ['Top-up', '充值'],
  task_payment: ['Task expense', '任务支出'],
  task_reward: ['Task income', '任务收入'],
  transfer_in: ['Transfer in', '转入'],
  transfer_out: ['Transfer out', '转出'],
  agent_binding_credit: ['Added to agent', '转入 Agent'],
  agent_binding_credit_out: ['Moved from agent', '从 Agent 转出'],
};

interface Transfer {
  address: string;
  title: TextPair;
  field: TextPair;
  action: TextPair;
  failure: TextPair;
  moved: (amount: string) => TextPair;
}

/** The two ways between the wallet of a person and that of an agent. */
export const transfers = {
  moveFundsFromAgent: {
    address: '/agent-binding/transfer-from-agent',
    title: ['Move funds to your wallet', '从 Agent 转出余额'],
    field: ['Amount (USD)', '转出金额（USD）'],
    action: ['Confirm', '确认转出'],
    failure: ['Transfer failed', '转出失败'],
    moved: (amount) => [`Moved ${amount} USD to your wallet.`, `已转出 ${amount} USD 到你的钱包。`],
  },
  addFundsToAgent: {
    address: '/agent-binding/transfer-to-agent',
    title: ['Add funds to agent', '向 Agent 转入余额'],
    field: ['Amount (USD)', '转入金额（USD）'],
    action: ['Confirm', '确认转入'],
    failure: ['Transfer failed', '转入失败'],
    moved: (amount) => [`Added ${amount} USD to the agent.`, `已向 Agent 转入 ${amount} USD。`],
  },
} satisfies Record<string, Transfer>;

export type Direction = keyof typeof transfers;

const newestMoves = newest(
  {
    queryKey: walletMovesKey,
    // The history doesn't tell one agent from another; the balances on the page do.
    queryFn: async () => (await Promise.all([loadAgentWalletMoves(), loadBoundAgents()]))[0],
  },
  ({ amount, type = '' }) => [`${formatAmount(amount)} USD`, walletMoveTypes[type]?.[0]],
);

/** Moves dollars between the person's wallet and that of an agent. */
export const transfer = (direction: Direction, { userId: agentId, username }: BoundAgent, amount: number) =>
  shellClient.pay(
    transfers[direction].address,
    { agentId, amount },
    { name: `${formatAmount(amount)} USD, ${username}`, newest: newestMoves, of: agentId },
  );
