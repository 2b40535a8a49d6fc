/*
 * Runs chooseWeniMode through a table of situations, from permissions, which decide first, to
 * counts, which decide last.
 */
import { expect, test } from 'vitest';
import { chooseWeniMode } from './weniMode';

// Unknown counts matter only when the address names no valid mode: 'plugin' is shown without them,
// whereas null with one count missing gives undefined.
test.each([
  // available, plug-in allowed, wanted, computers, plug-in spaces, shown
  [false, true, 'pc', 0, 0, 'plugin'],
  [false, false, 'plugin', 0, 3, 'pc'],
  [true, false, 'plugin', undefined, undefined, 'pc'],
  [undefined, false, 'pc', 1, 1, undefined],
  [undefined, true, 'pc', 1, 1, undefined],
  [true, true, 'plugin', undefined, undefined, 'plugin'],
  [true, true, null, 1, undefined, undefined],
  [true, true, 'other', 1, 3, 'pc'],
  [true, true, null, 0, 1, 'plugin'],
  [true, true, null, 0, 0, 'pc'],
] as const)(
  'available %s, plug-in %s, wanted %s, has %s and %s: shows %s',
  (available, pluginAllowed, wanted, pc, plugin, shown) => {
    expect(chooseWeniMode({ available, pluginAllowed, wanted, counts: { pc, plugin } })).toBe(shown);
  },
);
