/*
 * Checks the pure functions that turn a raw helper report into text, groups, token sums and times.
 * The task factory supplies a running research task, and each case overrides just the fields it is
 * about.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import {
  elapsedText,
  estimatedFinish,
  HELPER_STATUS_GROUPS,
  type HelperTask,
  helperLine,
  helperReportTokens,
  helperTime,
  readHelperReport,
} from './helperTasks';

const task = (more: Partial<HelperTask> = {}): HelperTask => ({
  taskId: '1',
  name: 'Read',
  role: 'research',
  status: 'running',
  ...more,
});
const t = textIn('en');

// An unknown role reads as Other, while an unknown status stands for itself and belongs to no
// group. Of the verdicts on a done task, only pass changes the wording; redo leaves it at Awaiting
// review.
test.each([
  [{ displayName: 'Pim' }, 'Pim · Research · Working', 'running'],
  [{ status: 'done', role: 'sing', review: { verdict: 'redo' } }, 'Other · Awaiting review', 'complete'],
  [{ status: 'done', review: { verdict: 'pass' } }, 'Research · Reviewed, awaiting delivery', 'complete'],
  [{ status: 'timed_out' }, 'Research · Timed out', 'failed'],
  [{ status: 'asleep' }, 'Research · asleep', undefined],
])('%j reads "%s" and stands in the group %s', (more, line, group) => {
  const one = task(more);
  expect(helperLine(one, t)).toBe(line);
  expect(HELPER_STATUS_GROUPS.find(({ statuses }) => statuses.includes(one.status))?.key).toBe(group);
});

test('only whole numbers from 0 up count as tokens', () => {
  // The first usage gives 5 + 20 + 100 = 125. The second adds nothing: one count is negative, one
  // is a fraction and one is a string.
  const usages = [
    { inputTokens: 5, outputTokens: 20, cacheReadTokens: 100 },
    { inputTokens: -5, outputTokens: 1.5, cacheReadTokens: '12' },
    null,
  ];
  // The null among the tasks must be dropped while reading, as the sum would fail on taking usage
  // from it.
  const report = readHelperReport({ tasks: [null, ...usages.map((usage) => task({ usage }))] });
  expect(report && helperReportTokens(report)).toBe(125);
});

const began = '2026-03-05T12:00:00Z';
const now = Date.parse('2026-03-05T12:09:59Z');

// From 12:00:00 to 12:09:59 is rounded down to 9. Without startedAt the creation counts, and a
// start that lies ahead of now gives 0, not a negative time.
test.each([
  [{ startedAt: began, createdAt: '2026-03-05T11:00:00Z' }, '9 min'],
  [{ createdAt: began, endedAt: '2026-03-05T12:02:00Z' }, '2 min'],
  [{ startedAt: '2026-03-05T13:00:00Z' }, '0 min'],
  [{ startedAt: 'soon' }, 'Not reported'],
])('the time that %j took', (times, text) => {
  expect(elapsedText(task(times), t, now)).toBe(text);
});

test('only a task that goes on has an estimated finish', () => {
  const known = { startedAt: began, etaMinutes: 5 };
  // Noon plus 5 minutes is 12:05. The others lack a finish because the task has ended, the
  // estimate is 0, or there is no start.
  const tasks = [known, { ...known, endedAt: began }, { ...known, etaMinutes: 0 }, { etaMinutes: 5 }].map(
    task,
  );
  expect(tasks.map((one) => estimatedFinish(one)?.toISOString())).toEqual([
    '2026-03-05T12:05:00.000Z',
    ...[undefined, undefined, undefined],
  ]);
});

test('times are written as in Britain, or in China', () => {
  // Built from local parts, where month 2 is March, so that the expected hour doesn't hang on the
  // machine's time zone.
  const time = new Date(2026, 2, 5, 14, 30);
  expect([helperTime(time, 'en'), helperTime(time, 'zh'), helperTime('soon', 'en')]).toEqual([
    '5 Mar 2026, 14:30',
    '2026年3月5日 14:30',
    'Not reported',
  ]);
});
