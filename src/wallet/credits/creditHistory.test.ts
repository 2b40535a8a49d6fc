/*
 * Pins down how `readEntry` words an entry by its type and status, including unknown and missing
 * ones.
 */
import { expect, test } from 'vitest';
import { readEntry } from './creditHistory';

// Sign and colour are checked apart: 'task' is green with a minus, 'task_reward' has a plus and is
// not green.
test.each([
  ['recharge', 'Recharge', '+5.00 credits', true],
  ['task', 'Task Reward', '-5.00 credits', true],
  ['task_reward', 'Task Reward', '+5.00 credits', false],
  ['transfer_out', 'Sent', '-5.00 credits', false],
  ['lottery', 'Unknown', '-5.00 credits', false],
  [undefined, 'Unknown', '-5.00 credits', false],
])('an entry of the type %s reads %s, %s', (type, label, amount, isGreen) => {
  const entry = readEntry({ type, amount: 5 });
  expect([entry.type.text[0], entry.amount, entry.isGreen]).toEqual([label, amount, isGreen]);
});

test.each([
  ['completed', 'Completed'],
  ['pending', 'Pending'],
  ['processing', 'Failed'],
  [undefined, 'Failed'],
])('the status %s reads %s', (status, label) => {
  expect(readEntry({ status }).status.text[0]).toBe(label);
});
