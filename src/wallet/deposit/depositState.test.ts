/*
 * Checks the deposit reducer and the amount rule as plain functions, without a page or a provider.
 * Events are folded over a start state, and the state that comes out is compared.
 */
import { expect, test } from 'vitest';
import {
  amountProblem,
  type DepositEvent,
  type DepositState,
  depositAfter,
  reduceDeposit,
} from './depositState';

const after = (events: DepositEvent[], start: DepositState = depositAfter(undefined)) => {
  // movedBy keeps the event that last changed the step; without it, states compare by what they
  // hold and not by how they were reached.
  const { movedBy, ...state } = events.reduce(reduceDeposit, start);
  return state;
};

// A refused text leaves the old amount: "12.345" has three decimals, so "12.34" stays. "." and "1
// 0" may stand while typing, and amountProblem stops them.
test.each([
  ['', '5', '5'],
  ['12.3', '12.34', '12.34'],
  ['5', '', ''],
  ['', '.', '.'],
  ['12.34', '12.345', '12.34'],
  ['12', '12a', '12'],
  ['1.2', '1.2.', '1.2'],
  ['7', '-7', '7'],
  ['1', '1 0', '1 0'],
])('in a field with "%s", "%s" gives "%s"', (amount, typed, shown) => {
  expect(after([{ type: 'typed', amount: typed }], { step: 'amount', amount })).toMatchObject({
    amount: shown,
  });
});

// "." and "1 0" turn into NaN, which fails the check for at least 1 just as 0.5 does. Both limits
// belong to the allowed range.
test.each([
  ['.', 'Please enter a valid USD amount'],
  ['1 0', 'Please enter a valid USD amount'],
  ['0.5', 'Please enter a valid USD amount'],
  ['49.99', 'Minimum deposit: 50 USD ($50)'],
  ['50', undefined],
  ['50000', undefined],
  ['50000.01', 'Maximum single deposit: US$50,000'],
])('what speaks against %s: %s', (amount, problem) => expect(amountProblem(amount)).toBe(problem));

test('of a payment that was left only its success counts, with its own amount', () => {
  const first = { id: 'first', amount: 50, channel: 'airwallex_googlepay' };
  const second = { id: 'second', amount: 80, channel: 'alipay' };
  const left: DepositEvent[] = [
    { type: 'started', attempt: first },
    { type: 'went', to: 'method' },
    { type: 'started', attempt: second },
  ];
  const open = after(left);
  expect(open).toMatchObject({ step: 'paying', attempt: second });
  // Lateness is judged by object identity, not by id, so these events carry the very object that
  // was started.
  const late: DepositEvent[] = [
    { type: 'ordered', attempt: first, path: { page: 'https://pay.example' } },
    { type: 'failed', attempt: first, error: 'Too late' },
  ];
  expect(after([...left, ...late])).toEqual(open);

  const paid = after([...left, { type: 'paid', attempt: first }, { type: 'credited' }]);
  expect(paid).toMatchObject({ step: 'result', paid: first });
  expect(after([{ type: 'paid', attempt: first }], paid)).toEqual(paid);
});
