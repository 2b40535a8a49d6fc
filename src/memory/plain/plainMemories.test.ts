/*
 * Checks how tags are read from the forms in which they may arrive, and how an importance becomes
 * stars and a tone.
 */
import { expect, test } from 'vitest';
import { tagsIn } from '../../core/records';
import { importanceOf, starsFor } from './plainMemories';

const memory = { id: 1, content: '' };

// Text that is JSON twice over is unpacked twice; nulls and repeated tags drop out.
test.each([
  [['decision'], ['decision']],
  ['["decision"]', ['decision']],
  [JSON.stringify('["decision", null, "decision"]'), ['decision']],
  ['decision', []],
  ['{"a":1}', []],
  [null, []],
])('the tags %j are %j', (memoryTags, tags) => {
  expect(tagsIn(memoryTags)).toEqual(tags);
});

test.each([
  [10, '★★★★★', 'warn'],
  [7, '★★★★☆', 'warn'],
  [5, '★★★☆☆', 'info'],
  [2, '★☆☆☆☆', 'neutral'],
  [undefined, '★★★☆☆', 'neutral'],
])('an importance of %s shows as %s', (importance, stars, tone) => {
  const shown = importanceOf({ ...memory, importance });
  expect([starsFor(shown.value), shown.tone]).toEqual([stars, tone]);
});
