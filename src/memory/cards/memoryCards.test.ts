/*
 * Runs isChangeMade over a table of changes, each with the active cards before it, the active and
 * superseded cards after it, and the expected verdict. The verdict rests on comparing those lists,
 * so a card that merely looks right afterwards is not enough.
 */
import { expect, test } from 'vitest';
import { type CardChange, isChangeMade, type MemoryCard } from './memoryCards';

const oats: MemoryCard = { id: 1, type: 'fact', content: 'Oats' };
const rye: MemoryCard = { id: 2, type: 'fact', content: 'Rye' };
const toRye = { type: 'fact', content: 'Rye' };

// For example, creating Rye counts when card 2 is new in the second list, but not when it already
// stood in the first. A restored card comes back under a new id, here 3 instead of 1.
test.each<[CardChange, MemoryCard[], MemoryCard[], MemoryCard[], boolean]>([
  [{ action: 'create', draft: toRye }, [oats], [rye, oats], [], true],
  [{ action: 'create', draft: toRye }, [oats], [oats], [], false],
  // It was there before: the new one was refused.
  [{ action: 'create', draft: toRye }, [oats, rye], [oats, rye], [], false],
  [{ action: 'edit', card: oats, draft: toRye }, [oats], [{ ...oats, content: 'Rye' }], [], true],
  [{ action: 'edit', card: oats, draft: { ...toRye, type: 'lesson' } }, [oats], [rye], [], false],
  [{ action: 'delete', card: oats }, [oats, rye], [rye], [], true],
  // It was replaced meanwhile.
  [{ action: 'delete', card: oats }, [oats], [rye], [oats], false],
  [{ action: 'restore', card: oats }, [oats], [{ ...oats, id: 3 }], [oats], true],
  // It was deleted meanwhile.
  [{ action: 'restore', card: oats }, [oats], [rye], [], false],
])('%j from %j to %j with the history %j was made: %s', (change, before, active, superseded, isMade) => {
  expect(isChangeMade(change, before, active, superseded)).toBe(isMade);
});
