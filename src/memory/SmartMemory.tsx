import { MemoryCardsPanel } from './cards/MemoryCardsPanel';
import { PlainMemories } from './plain/PlainMemories';

/** What the assistant remembers: in cards, or as it was kept before there were cards. */
export const SmartMemory = ({ isOpen }: { isOpen: boolean }) => (
  <MemoryCardsPanel isOpen={isOpen} otherwise={<PlainMemories isOpen={isOpen} />} />
);
