import { decimal } from '../kit/formats';

/** One movement of a user's wallet. Amounts are US dollars. */
export interface AdminLedgerEntry {
  id?: number | string;
  type?: string;
  amount?: number | string;
  balanceAfter?: number | string;
  description?: string;
  createdAt: string;
}

const ledgerTypeLabels: Record<string, string> = {
  income: '收入',
  expense: '支出',
  credit: '充值',
  withdraw: '提现',
  freeze: '冻结',
  unfreeze: '解冻',
  transfer: '转账',
  reward: '奖励',
  bonus: '分红',
  admin_adjustment: '管理员调整',
  task_payment: '任务支付',
  skill_hire: '技能雇佣',
  refund: '退款',
};

/** The kinds of movement that can be looked at alone. */
export const ledgerFilters = {
  all: '全部',
  income: '收入',
  expense: '支出',
  credit: '充值',
  withdraw: '提现',
};

export const ledgerTypeLabel = (type = '') =>
  Object.hasOwn(ledgerTypeLabels, type) ? ledgerTypeLabels[type] : type || '未知';

/** The amount with its sign. Only expenses are turned negative; all others are as the server has them. */
export function signedAmount({ type, amount, description }: AdminLedgerEntry) {
  const value = Number(amount) || 0;
  const isExpense = type === 'expense' || !!description?.includes('支出');
  const signed = isExpense ? -Math.abs(value) : value;
  return { text: `${signed > 0 ? '+' : ''}${decimal(signed)}`, isGain: signed > 0 };
}
