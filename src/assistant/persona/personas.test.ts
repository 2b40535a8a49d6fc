/*
 * Pins down how the latest change turns into a status line, and how a persona gets its visible
 * name. The table passes warm as the earlier persona, so a row that yields cool shows that the
 * change has taken over.
 */
import { expect, test } from 'vitest';
import { personaLabel, personaStatusLine } from './personas';

/**
 * Has no status on purpose; the rows add one.
 */
const change = { id: 1, personaKey: 'cool' };

test.each([
  ['no change', null, ['warm', '', false]],
  ['applied', { ...change, status: 'applied' }, ['cool', 'Active', false]],
  [
    'applied, though it needs a repair',
    { ...change, status: 'noop', needsManualRepair: true },
    ['cool', 'Active', false],
  ],
  [
    'in need of a repair',
    { ...change, status: 'queued', needsManualRepair: true },
    ['warm', 'Active in Agent; platform confirmation pending repair', true],
  ],
  ['failed', { ...change, status: 'failed', errorCode: 'X' }, ['warm', 'Failed: X', true]],
  ['failed without a code', { ...change, status: 'failed' }, ['warm', 'Failed: unknown', true]],
  ['under way', { ...change, status: 'plugin_applied' }, ['warm', 'Processing…', false]],
] as const)('a persona whose latest change is %s', (_, state, line) => {
  // Compares by position, so the expected tuples follow the order label, sublabel, retry in which
  // the returned objects are built.
  expect(Object.values(personaStatusLine(state, 'warm', 'en'))).toEqual(line);
});

test('a persona has a name in both languages, an unknown one its key', () => {
  const state = { v2Enabled: true, silentSoul: null, personaKey: 'warm' };
  expect(personaLabel(state, 'en')).toBe('Warm');
  expect(personaLabel(state, 'zh')).toBe('温暖型');
  // The selected key wins over personaKey, and a key without a style is shown as it is.
  expect(personaLabel({ ...state, selectedPersonaKey: 'old_friend' }, 'en')).toBe('old_friend');
  expect(personaLabel(undefined, 'en')).toBe('Default persona');
});
