/*
 * Checks how raw answers of the server become an occupation state, and which lines and numbers are
 * made from it. The records are deliberately incomplete, since the defaults are the main point.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import { coachingLine, installedPercent, lessonSource, readOccupation } from './occupation';

const t = textIn('en');

// A total of 0 falls back to 3 and a missing cap to 8%, while a null token cap counts as 0. Once
// there is a usage record, its tokens replace the percentage.
test.each([
  [{ selection: { stage1CompletedCount: 2, stage1TotalCount: 0 } }, 'Onboarding: 2/3 · Daily cap <= 8%'],
  [{ selection: { stage1TotalCount: 5, dailyTokenCapPct: 12 } }, 'Onboarding: 0/5 · Daily cap <= 12%'],
  [
    {
      selection: { stage1Status: 'graduated' },
      coachingUsage: { todayTokensUsed: 1200, dailyTokenCap: null },
    },
    '✓ Onboarding graduated · Today 1,200/0 tokens',
  ],
  [{ selection: null, coachingUsage: null, lessons: null }, 'Onboarding: 0/3 · Daily cap <= 8%'],
])('the state %j reads "%s"', (raw, line) => {
  const state = readOccupation(raw);
  expect(state && coachingLine(state, t)).toBe(line);
});

// A score of 0 is still a score; only null or undefined leaves it out. A review never shows one,
// not even 90.
test.each([
  [{ score: 0 }, 'Drill · 0/100'],
  [{ score: null }, 'Drill'],
  [{ source: 'stage2_nightly', score: 90 }, 'Work review'],
])('a lesson with %j comes from: %s', (more, source) => {
  expect(lessonSource({ id: 1, title: '', lessonText: '', ...more }, t)).toBe(source);
});

test.each([
  [0, 5, 0],
  [3, 4, 75],
  [2, 3, 67],
])('%i of %i installed skills are %i %', (installedCount, total, percent) => {
  expect(installedPercent({ installedCount, total, items: [] })).toBe(percent);
});

// Two of the three items are installed, so the count is 2, while the total is taken as sent.
test('installed skills are counted where the server does not', () => {
  const items = ['installed', 'installing', 'installed'].map((state) => ({ slug: state, state }));
  expect(readOccupation({ skillProgress: { total: 3, items } })?.skillProgress?.installedCount).toBe(2);
});
