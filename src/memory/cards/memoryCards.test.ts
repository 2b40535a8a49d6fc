import { expect, test } from 'vitest';
import { type AllCards, type CardChange, isChangeMade, type MemoryCard } from './memoryCards';

const oats: MemoryCard = { id: 1, type: 'fact', content: 'Oats' };
const rye: MemoryCard = { id: 2, type: 'fact', content: 'Rye' };
const toRye = { type: 'fact', content: 'Rye' };

test.each<[CardChange, MemoryCard[], Partial<AllCards>, boolean]>([
  [{ action: 'create', draft: toRye }, [oats], { active: [rye, oats] }, true],
  [{ action: 'create', draft: toRye }, [oats], { active: [oats] }, false],
  // It was there before: the new one was refused.
  [{ action: 'create', draft: toRye }, [oats, rye], { active: [oats, rye] }, false],
  [{ action: 'edit', card: oats, draft: toRye }, [oats], { active: [{ ...oats, content: 'Rye' }] }, true],
  [{ action: 'edit', card: oats, draft: { ...toRye, type: 'lesson' } }, [oats], { active: [rye] }, false],
  [{ action: 'delete', card: oats }, [oats, rye], { active: [rye] }, true],
  // It was replaced meanwhile.
  [{ action: 'delete', card: oats }, [oats], { active: [rye], superseded: [oats] }, false],
  [{ action: 'restore', card: oats }, [oats], { active: [{ ...oats, id: 3 }], superseded: [oats] }, true],
  // It was deleted meanwhile.
  [{ action: 'restore', card: oats }, [oats], { active: [rye] }, false],
])('%j from %j to %j was made: %s', (change, before, today, isMade) => {
  expect(isChangeMade(change, before, { active: [], superseded: [], ...today })).toBe(isMade);
});
