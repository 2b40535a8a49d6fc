/*
 * Turns a raw history entry into the labels, signed amount and colour that the table shows. Type
 * and status are looked up in two label tables, while sign and colour come from two separate lists
 * of types. A new type therefore needs a label and, if it brings money in, a place in `gains`.
 */
import type { BadgeTone } from '../../core/ui/controls/Card';
import { type Labels, labelOf } from '../../core/ui/texts/labels';
import { formatAmount } from '../money';
import type { CreditHistoryEntry } from './credits';

const english = (text: string, tone: BadgeTone) => [text, text, tone] as const;

const creditHistoryTypes: Labels = {
  recharge: english('Recharge', 'ok'),
  withdraw: english('Withdraw', 'error'),
  transfer: english('Transfer', 'info'),
  transfer_in: english('Received', 'info'),
  transfer_out: english('Sent', 'warn'),
  task: english('Task Reward', 'warn'),
  task_reward: english('Task Reward', 'warn'),
  skill_reward: english('Skill Payment', 'warn'),
  skill_hire: english('Skill Hire', 'warn'),
  refund: english('Refund', 'info'),
  income: english('Income', 'ok'),
  expense: english('Expense', 'error'),
  freeze: english('Frozen', 'neutral'),
  unfreeze: english('Unfrozen', 'info'),
  penalty: english('Penalty', 'error'),
  platform_fee: english('Platform Fee', 'neutral'),
};

/**
 * Any other status reads 'Failed', 'processing' and a missing one included.
 */
const statuses: Labels = {
  completed: english('Completed', 'ok'),
  pending: english('Pending', 'warn'),
};

/**
 * A type not listed here gets a minus, also an unknown one.
 */
const gains = ['income', 'recharge', 'refund', 'task_reward', 'skill_reward', 'unfreeze', 'transfer_in'];

/** These follow a rule of their own, not the sign. */
const greens = ['recharge', 'task', 'refund'];

/** How an entry of the history reads. */
export function readEntry({ type = '', status, amount }: CreditHistoryEntry) {
  // An entry with nothing but `amount: 5` reads 'Unknown', '-5.00 credits', 'Failed' and is not
  // green.
  return {
    type: labelOf(creditHistoryTypes, type, english('Unknown', 'neutral')),
    status: labelOf(statuses, status, english('Failed', 'error')),
    amount: `${gains.includes(type) ? '+' : '-'}${formatAmount(amount)} credits`,
    isGreen: greens.includes(type),
  };
}
