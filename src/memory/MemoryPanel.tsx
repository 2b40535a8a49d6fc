import { useState } from 'react';
import { useChatText, useOpenChat } from '../chat/view/openChat';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { type MemoryTabId, MemoryTabs, memoryTabsFor } from './MemoryTabs';

/** What the platform remembers of the open group, and what its members add to it. */
export function MemoryPanel() {
  const t = useChatText();
  const tabs = memoryTabsFor(useOpenChat().channel.level);
  const [picked, pick] = useState<MemoryTabId>();
  const open = picked ?? tabs[0]?.id;
  return (
    <>
      <ChoiceButtons
        look="chips"
        options={tabs.map(({ id, label }) => [id, t(...label)])}
        value={open}
        onChange={pick}
        className="mb-5"
      />
      <MemoryTabs open={open} />
    </>
  );
}
