/*
 * Checks the rules of newTask.ts with worked figures: the tenth held as a deposit, which template
 * fields reach the form by each way, and how a budget range and a deadline are derived.
 */
import { expect, test, vi } from 'vitest';
import { depositFor, fromAddress, fromPicker, missingFor } from './newTask';

test('exactly a tenth of the budget is enough, for every whole amount', () => {
  const amounts = Array.from({ length: 1000 }, (_, place) => place + 1);
  expect(amounts.filter((budget) => missingFor(budget, Number((budget / 10).toFixed(2))) > 0)).toEqual([]);
  expect(missingFor('100', 4.5)).toBe(5.5);
  expect(missingFor(1, 0)).toBe(0.1);
  expect(depositFor(50.55)).toBe(5.06);
});

test('the address hands over more of a template than the picker, and nothing that is empty', () => {
  const template = {
    id: 1,
    titleTemplate: '',
    title: 'Lamp',
    category: 'robotics',
    budget: 12,
    maxWorkers: 2,
  };
  expect(fromAddress(template)).toEqual({
    title: 'Lamp',
    category: 'robotics',
    type: 'robotics',
    budget: 12,
    maxWorkers: 2,
  });
  expect(fromPicker(template)).toEqual({ title: 'Lamp', type: 'robotics' });
});

// A maximum of 0 is dropped like a missing one, and a range that arrives as text is not parsed, so
// neither proposes a budget.
test.each([
  [500, 500],
  [{ min: 100, max: 1000 }, 1000],
  [{ min: 100 }, 100],
  [{ max: 0 }, undefined],
  ['{"min":100}' as unknown as number, undefined],
])('a budget of %o proposes %s', (budgetRange, budget) => {
  expect(fromPicker({ id: 1, budgetRange }).budget).toBe(budget);
});

test('the deadline of a picked template is counted in days of the calendar at hand', () => {
  // Month 1 is February, which has 28 days in 2027, so seven days after the 26th is 5 March.
  vi.useFakeTimers({ now: new Date(2027, 1, 26, 0, 30) });
  const { deadline, requirements } = fromPicker({
    id: 1,
    estimatedDays: 7,
    requiredSkills: ['Origami', 'Glue'],
  });
  // The real clock returns before the expectation, so that a failure cannot leave later tests on
  // the fake one.
  vi.useRealTimers();
  expect([deadline, requirements]).toEqual(['2027-03-05', 'Required skills: Origami, Glue\nWorkers: 1']);
});
