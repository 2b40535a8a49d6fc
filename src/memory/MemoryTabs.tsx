import { type ComponentType, useState } from 'react';
import type { Level } from '../chat/model/spaces';
import type { TextPair } from '../core/session/texts';
import { drawEach } from '../core/ui/controls/Boundary';
import { ChatHistory } from './ChatHistory';
import { DailyReports } from './DailyReports';
import { KnowledgeBase } from './documents/KnowledgeBase';
import { SmartMemory } from './SmartMemory';

export type MemoryTabId = 'smart' | 'summaries' | 'knowledge' | 'chatlog';

interface MemoryTab {
  id: MemoryTabId;
  label: TextPair;
  /** The plans that have it; without it, all of them. */
  levels?: readonly Level[];
  /** It is told whether it is open, so that it reads anew each time; what it does goes on while it is hidden. */
  Panel?: ComponentType<{ isOpen: boolean }>;
}

/** What the platform remembers of a space, in the order of the tabs. A tab without a panel is left out. */
const memoryTabs: readonly MemoryTab[] = [
  { id: 'smart', label: ['🧠 Smart Memory', '🧠 智能记忆'], Panel: SmartMemory },
  { id: 'summaries', label: ['📊 Daily', '📊 日报'], Panel: DailyReports },
  {
    id: 'knowledge',
    label: ['📚 Knowledge Base', '📚 知识库'],
    levels: ['Pro', 'Max'],
    Panel: KnowledgeBase,
  },
  { id: 'chatlog', label: ['💬 Chat History', '💬 聊天记录'], Panel: ChatHistory },
];

/** The tabs that a plan has. */
export const memoryTabsFor = (level: Level) =>
  memoryTabs.filter(({ levels, Panel }) => Panel && (!levels || levels.includes(level)));

/** The open tab, and hidden beside it those that were open before, with all that they hold. */
export function MemoryTabs({ open }: { open: MemoryTabId | undefined }) {
  const [kept, keep] = useState<readonly MemoryTabId[]>([]);
  if (open && !kept.includes(open)) keep([...kept, open]);
  return drawEach(
    memoryTabs,
    ({ id, Panel }) =>
      Panel &&
      kept.includes(id) && (
        <div key={id} hidden={id !== open}>
          <Panel isOpen={id === open} />
        </div>
      ),
  );
}
