/*
 * Describes the three money forms as data and holds the logic they share: the starting values, the
 * test for completeness and the sending. Values are strings until `sendCredits` makes the amount a
 * number. Field names become the names in the request body, so renaming a field changes what the
 * server receives.
 */
import { logFailure } from '../../core/api/logFailure';
import type { Wish } from '../../core/api/sendOnce';
import { creditAPI } from '../../core/api/services';
import { plainNumber } from '../../core/ui/texts/plainAmount';
import { newestMovements } from './credits';

/**
 * `name` must be unique within a form, as it is the key of the typed value. The name 'amount' is
 * special: it gets the money input, must be above 0 and is sent as a number.
 */
interface Field {
  name: string;
  label: string;
  placeholder?: string;
  /** The choices by their value; the first is chosen unless the user says otherwise. */
  options?: Record<string, string>;
  /** Several lines, which may stay empty. */
  isNote?: boolean;
}

export interface CreditForm {
  fields: Field[];
  button: string;
  busy: string;
  failure: string;
  send: (body: object, wish: Wish) => Promise<unknown>;
}

/**
 * Each form needs this field, because `isComplete` and `sendCredits` read it by name; a missing
 * amount would be sent as NaN.
 */
const amount = (label: string, placeholder: string): Field => ({ name: 'amount', label, placeholder });

/**
 * `satisfies` checks each entry but keeps the exact keys, so `creditForms.withdraw` is known to
 * exist.
 */
export const creditForms = {
  recharge: {
    fields: [
      amount('Amount to recharge', 'Enter amount to recharge'),
      {
        name: 'paymentMethod',
        label: 'Payment Method',
        options: { alipay: 'Alipay', wechat: 'WeChat Pay', bank: 'Bank card' },
      },
    ],
    button: 'Confirm Recharge',
    busy: 'Charging......',
    failure: 'Recharge failed',
    send: creditAPI.rechargeCredit,
  },
  withdraw: {
    fields: [
      amount('Amount to withdraw', 'Enter amount to withdraw'),
      {
        name: 'paymentMethod',
        label: 'Withdrawal method',
        options: { alipay: 'Alipay', bank: 'Bank card' },
      },
      { name: 'account', label: 'Receive', placeholder: 'Enter payment account' },
    ],
    button: 'Confirm Withdrawal',
    busy: 'Withdrawing......',
    failure: 'Withdraw failed',
    send: creditAPI.withdrawCredit,
  },
  transfer: {
    fields: [
      { name: 'recipient', label: 'Receive', placeholder: "Enter recipient's username or email" },
      amount('TransferAmount', 'PleaseEnterTransferAmount'),
      { name: 'message', label: 'TransferNote', placeholder: 'PleaseEnterTransferNote', isNote: true },
    ],
    button: 'ConfirmTransfer',
    busy: 'Transfer...',
    failure: 'Transfer failed',
    send: creditAPI.transferCredit,
  },
} satisfies Record<string, CreditForm>;

/** What was typed, by the names of the fields. */
type Typed = Record<string, string>;

/**
 * A withdrawal starts as `{ amount: '', paymentMethod: 'alipay', account: '' }`. Without its first
 * option a select would show a choice that `isComplete` counts as missing.
 */
export const emptyCreditForm = ({ fields }: CreditForm): Typed =>
  Object.fromEntries(fields.map(({ name, options = {} }) => [name, Object.keys(options)[0] ?? '']));

/**
 * An amount of 0 is not enough, and NaN fails the comparison as well. A withdrawal of 20.05 to a
 * bank stays incomplete until the account is filled in.
 */
export const isComplete = ({ fields }: CreditForm, typed: Typed) =>
  Number(plainNumber(typed.amount ?? '', true)) > 0 &&
  fields.every(({ name, isNote }) => isNote || typed[name]);

/** Sends a form as it was typed. */
export function sendCredits({ send, failure }: CreditForm, typed: Typed) {
  // The number has to follow the spread to replace the typed string: '20.05' becomes 20.05. The
  // other values go out untrimmed.
  const body = { ...typed, amount: Number(typed.amount) };
  const { recipient, account } = typed;
  // A transfer reads '5 USD, Jun'; a recharge has neither recipient nor account, so `filter`
  // leaves '5 USD'.
  const name = [`${body.amount} USD`, recipient ?? account].filter(Boolean).join(', ');
  return send(body, { name, newest: newestMovements }).catch(logFailure(`${failure}:`));
}
