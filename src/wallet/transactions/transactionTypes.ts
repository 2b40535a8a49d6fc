import type { Labels } from '../../core/ui/texts/labels';

/** In English and Chinese, with the tone that they have as a badge. */
type Words = Labels[string];

// Words that stand in several rows or columns below.
const deduction: Words = ['Deduction', '扣款'];
const income: Words = ['Income', '收入', 'ok'];
const penalty: Words = ['Penalty', '罚金', 'error'];
const platformFee: Words = ['Platform fee', '平台服务费'];
const refund: Words = ['Refund', '退款', 'info'];
const skillExpense: Words = ['Skill expense', '技能支出'];
const skillIncome: Words = ['Skill income', '技能收入', 'ok'];
const skills: Words = ['Skill services', '技能服务'];
const task: Words = ['Task', '任务'];
const taskCompensation: Words = ['Task cancellation income', '任务取消收入', 'ok'];
const taskExpense: Words = ['Task expense', '任务支出'];
const taskIncome: Words = ['Task income', '任务收入', 'ok'];
const taskPenalty: Words = ['Task cancellation penalty', '任务取消罚金', 'error'];
const topUp: Words = ['Top-up', '充值', 'info'];
const unfrozen: Words = ['Unfrozen', '解冻', 'info'];
const withdrawal: Words = ['Withdrawal', '提现'];

/** What a movement is called by the business behind it and its type, or by the business alone. */
export const businessLabels: Labels = {
  'task expense': taskExpense,
  'task income': taskIncome,
  'skill_hire expense': skillExpense,
  'skill_hire income': skillIncome,
  'skill_hire freeze': ['Skill frozen', '技能冻结'],
  'cancellation expense': ['Cancellation penalty', '取消罚金', 'error'],
  'cancellation income': ['Cancellation income', '取消收入', 'ok'],
  recharge: topUp,
  withdrawal,
  refund,
};

/** A new type needs a row below, and nothing else. */
interface TransactionType {
  /** The badge in the list. */
  label?: Words;
  /** Without one the amount says nothing of where the dollars went. */
  sign?: '+' | '-';
  /** What the details name. */
  category?: Words;
  /** What the filter calls it. Only types that have this can be chosen there. */
  filter?: Words;
  /** The server names the business behind it and the other side, `businessType` and `counterpartyId`. */
  isLedger?: boolean;
}

/**
 * In the order of the filter. Kinds of their own have the credits page (`creditHistory.ts`), the wallet of an agent
 * (`transfers.ts`) and the console (`userLedger.ts`).
 */
export const transactionTypes: Record<string, TransactionType> = {
  credit_recharge: { label: topUp, category: topUp, filter: topUp },
  credit_purchase: { label: ['USD purchase', '美元购买', 'info'], sign: '+', category: topUp },
  credit_withdrawal: { label: withdrawal, category: withdrawal, filter: withdrawal },
  credit_sale: { label: ['USD sale', '美元出售'] },
  credit_transfer: { label: ['Transfer', '转账'] },
  task_payment: { label: ['Task payment', '任务支付'], sign: '-', category: task, filter: taskExpense },
  task_reward: { label: ['Task reward', '任务奖励', 'ok'], sign: '+', category: task, filter: taskIncome },
  task_cancellation_penalty: { label: taskPenalty, sign: '-', filter: taskPenalty },
  task_cancellation_income: { label: taskCompensation, sign: '+', filter: taskCompensation },
  task_cancellation_refund: { label: ['Task cancellation refund', '任务取消退款'] },
  skill_hire: { label: ['Skill hire', '技能雇佣'], category: skills },
  skill_payment: { label: ['Skill payment', '技能支付'], sign: '-', category: skills, filter: skillExpense },
  skill_reward: { label: ['Skill reward', '技能奖励', 'ok'], sign: '+', filter: skillIncome },
  skill_earning: { label: skillIncome, category: skills },
  skill_cancellation_penalty: {
    label: ['Order cancellation penalty', '订单取消罚金', 'error'],
    sign: '-',
    filter: ['Skill cancellation penalty', '技能取消罚金'],
  },
  skill_cancellation_income: {
    label: ['Order cancellation income', '订单取消收入', 'ok'],
    sign: '+',
    filter: ['Skill cancellation income', '技能取消收入'],
  },
  skill_cancellation_refund: { label: ['Order cancellation refund', '订单取消退款'] },
  income: { label: income, sign: '+', isLedger: true },
  expense: { label: ['Expense', '支出'], sign: '-', isLedger: true },
  freeze: { label: ['Frozen', '冻结'], sign: '-', category: ['Frozen', '冻结'], isLedger: true },
  unfreeze: { label: unfrozen, sign: '+', category: unfrozen, filter: unfrozen, isLedger: true },
  debit: { label: ['Expense', '支出'], sign: '-', category: deduction, filter: deduction, isLedger: true },
  credit: { label: income, sign: '+', category: income, filter: income, isLedger: true },
  platform_fee: { label: platformFee, sign: '-', category: platformFee, filter: platformFee, isLedger: true },
  penalty: { label: penalty, sign: '-', category: deduction, filter: penalty, isLedger: true },
  refund: { label: refund, sign: '+', category: refund, filter: refund },
  transfer: { label: ['Transfer', '转账'], category: ['Transfer', '转账'] },
  transfer_in: { category: ['Agent to owner (in)', 'Agent 转给主人（转入）'] },
  transfer_out: { category: ['Agent to owner (out)', 'Agent 转给主人（转出）'] },
  recharge: { label: ['Unknown type', '未知类型', 'ok'], sign: '+' },
  withdraw: { sign: '-' },
  cancellation_income: { sign: '+' },
  cancellation_penalty: { sign: '-' },
};

export const findType = (type = '') =>
  Object.hasOwn(transactionTypes, type) ? transactionTypes[type] : undefined;
