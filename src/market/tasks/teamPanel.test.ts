/*
 * Checks which step is offered for a role and a status, and how a long description is shortened.
 */
import { expect, test } from 'vitest';
import { excerpt, nextStep } from './teamPanel';

test.each([
  ['worker', 'in_progress', ['📤 Submit Deliverable']],
  ['worker', 'submitted', ['Waiting for Publisher to Accept']],
  ['worker', 'completed', []],
  ['publisher', 'in_progress', ['Waiting for Worker to Submit Deliverable', '🔍 ViewTask Details']],
  ['publisher', 'submitted', ['✅ Accept Deliverable', '❌ Reject Deliverable']],
  ['publisher', 'completed', ['✅ Task completed']],
  [undefined, 'in_progress', ['Only Publisher and Worker can take actions']],
])('what comes next for the %s of a task that is %s', (currentUserRole, taskStatus, shown) => {
  // A worker's completed task has no entry among the steps, so the empty object leads to an empty
  // list.
  const { text, links = [] } = nextStep({ isMember: true, currentUserRole, taskStatus }) ?? {};
  expect([text, ...links].filter(Boolean)).toEqual(shown);
  // Without isMember there is no answer, whatever the role and status.
  expect(nextStep({ currentUserRole, taskStatus })).toBeUndefined();
});

test('a long description is cut, though never within a sign', () => {
  expect(excerpt('a'.repeat(200))).toBe('a'.repeat(200));
  // The bee takes two UTF-16 units but counts as one sign: with the 199 letters it makes 200, and
  // only the b is cut.
  expect(excerpt(`${'a'.repeat(199)}🐝b`)).toBe(`${'a'.repeat(199)}🐝...`);
});
