/*
 * Checks the plain functions behind the goal views: which goals the chat shows, how soon it reads
 * them again, and how their facts and outlook read in English.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import { activeGoals, chatPeriod, type Goal, goalFacts, goalOutlook } from './goals';

const goal = (more: object = {}): Goal => ({ id: '1', title: 'Read', status: 'active', ...more });

test('the chat shows what is worked on now, not what has a rhythm or is no goal', () => {
  const shown = [goal(), goal({ cadence: 'none' })];
  // Each fails for one reason: a rhythm, a status that isn't active, an id that is no string, and
  // no record at all.
  const others = [goal({ cadence: 'daily' }), goal({ status: 'paused' }), goal({ id: 7 }), null];
  expect(activeGoals([...others, ...shown])).toEqual(shown);
  expect(activeGoals('soon')).toEqual([]);
});

test.each([
  [[], false, 60_000],
  [[goal({ cadence: 'daily', pending: 'drop' })], false, 60_000],
  [[goal()], false, 15_000],
  [[goal({ pending: 'drop' })], false, 4000],
  [[], true, 4000],
])('the chat reads %j again, with the assistant at work: %s', (goals, isWorking, period) => {
  // A pending action speeds up reading just for goals the chat shows, so the daily one stays at a
  // minute. A working assistant means 4 seconds even without goals.
  expect(chatPeriod({ goals }, isWorking)).toBe(period);
});

test.each([
  [goal({ priority: 'normal', cadence: 'none' }), 'In progress', ''],
  [
    goal({
      priority: 'high',
      deadline: 'May',
      cadence: 'daily',
      nextCheckIn: 'today',
      openTasks: 2,
      blockers: 1,
    }),
    'In progress · High priority · due May · check-in daily',
    'next check-in today · 2 open tasks · 1 blocked',
  ],
  [goal({ status: 'asleep', cadence: 'on Mondays', openTasks: 0 }), 'check-in on Mondays', ''],
])('%j reads "%s" and "%s"', (one, facts, outlook) => {
  // Values without a label differ: "normal" and "asleep" drop out, while the rhythm "on Mondays"
  // is shown as it came.
  const t = textIn('en');
  expect([goalFacts(one, t), goalOutlook(one, t)]).toEqual([facts, outlook]);
});
