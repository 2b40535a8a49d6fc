/*
 * Puts together the memory part of a private channel's settings. The category selects the tab that
 * opens, and 'memory' also gets buttons for export and resync above the tabs. Each button keeps
 * its own state, so an open dialog or a running resync doesn't concern the other.
 */
import { useState } from 'react';
import { useChatText, useOpenChat } from '../chat/view/openChat';
import { Button } from '../core/ui/controls/Button';
import { useLeaveGuard } from '../core/ui/controls/leaveGuards';
import { ExportMemoryDialog } from './export/ExportMemoryDialog';
import { type MemoryTabId, MemoryTabs } from './MemoryTabs';
import { useMemoryResync } from './useMemoryResync';

/**
 * The names differ for one of them: 'memory' opens the tab 'smart'. A category that isn't listed
 * gives undefined.
 */
const tabOf: Record<string, MemoryTabId> = { memory: 'smart', knowledge: 'knowledge', chatlog: 'chatlog' };

/** What is remembered in a private channel: three categories of its settings share it. */
export function ChannelMemory({ category }: { category: string }) {
  return (
    <>
      {category === 'memory' && (
        <div className="mb-5 flex flex-wrap gap-2">
          <ExportButton />
          <ResyncButton />
        </div>
      )}
      <MemoryTabs open={tabOf[category]} />
    </>
  );
}

function ExportButton() {
  const t = useChatText();
  // The dialog is mounted only while this is true, so its own state starts afresh each time.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Button variant="outline" size="sm" onClick={() => setOpen(true)}>
        {t('Export Memory', '导出记忆')}
      </Button>
      {isOpen && <ExportMemoryDialog onClose={() => setOpen(false)} />}
    </>
  );
}

function ResyncButton() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const { run, busy } = useMemoryResync(teamId);
  // The guard follows busy, so it applies just while the resync runs.
  useLeaveGuard(busy);
  return (
    <Button variant="outline" size="sm" loading={busy} disabled={busy} onClick={run}>
      {busy ? t('Resyncing…', '正在同步…') : t('Resync to current Memory', '同步当前记忆')}
    </Button>
  );
}
