/*
 * Lists the memories of the open space, with a form below to add one and a button on each to
 * delete it. `usePages` loads the rows, and `useMemoryChanges` is called once here and shared with
 * the items and the form, so that one running change disables them all. Private channels are read
 * page by page, other spaces in a single request.
 */
import { useSpaceRecord } from '../../chat/channel/chatPageContext';
import { levelOf } from '../../chat/model/spaces';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { InSight } from '../../core/ui/controls/InSight';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { Pager } from '../../core/ui/lists/Pager';
import { usePages } from '../../core/ui/lists/usePages';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { MemoryLoadFailure } from '../MemoryLoadFailure';
import { AddMemory } from './AddMemory';
import { MemoryItem } from './MemoryItem';
import { loadMemories, memoriesKey, PAGE_SIZE } from './plainMemories';
import { useMemoryChanges } from './useMemoryChanges';

/** What is remembered of a space that has no memory cards. A channel's settings show it in pages. */
export function PlainMemories({ isOpen }: { isOpen: boolean }) {
  const t = useChatText();
  const { teamId, isPrivate, language } = useOpenChat().channel;
  // The plan decides how far back the server is asked to look. It is part of the query key below,
  // so another plan gets a list of its own instead of the cached one.
  const level = levelOf(useSpaceRecord()?.tier ?? '');
  // Without a limit to its size, the list of a space that isn't private is one page.
  const memories = usePages({
    queryKey: [...memoriesKey(teamId), level],
    size: isPrivate ? PAGE_SIZE : Number.POSITIVE_INFINITY,
    // An undefined page makes `loadMemories` ask for the latest fifty without paging.
    load: (page, { signal }) => loadMemories(teamId, level, isPrivate ? page : undefined, signal),
    enabled: isOpen,
  });
  const { page, pages, total, rows, error, refetch, turns } = memories;
  const changes = useMemoryChanges();
  const { deletion, busy } = changes;
  // Holds for a running deletion or addition; text that is merely typed is guarded by `AddMemory`
  // itself.
  useLeaveGuard(busy);
  // The empty state needs rows that have arrived and are none; while they are still undefined it
  // stays away. `pending` holds the arguments of the running deletion, so its first one tells
  // which item is to show as loading, while `busy` disables the buttons of all.
  return (
    <div className="flex flex-col gap-3">
      {deletion.error && (
        <InSight>
          <Notice>{deletion.error}</Notice>
        </InSight>
      )}
      {error && <MemoryLoadFailure onRetry={refetch} />}
      {turns.busy && <LoadingLine>{t('Loading...', '加载中…')}</LoadingLine>}
      {rows?.length === 0 && (
        <EmptyState
          sign="🧠"
          title={t('No smart memory yet', '还没有智能记忆')}
          description={t(
            'Observer automatically extracts key info from conversations',
            'Observer 会自动从对话中提取关键信息',
          )}
        />
      )}
      <ul className="flex flex-col gap-3">
        {drawEach(rows, (memory) => (
          <MemoryItem
            key={memory.id}
            memory={memory}
            busy={busy}
            isDeleted={deletion.pending?.[0].id === memory.id}
            onDelete={() => deletion.run(memory)}
          />
        ))}
      </ul>
      {pages > 1 && (
        <Pager
          {...turns}
          busy={turns.busy || busy}
          label={t('Smart memory pagination', '智能记忆分页')}
          position={`${page} / ${pages} · ${total}`}
          language={language}
        />
      )}
      {/* Nothing shows below it, where the panel ends. */}
      <InSight className="top-auto bottom-0 bg-white pt-2 shadow-[0_1.5rem_white]">
        <AddMemory changes={changes} />
      </InSight>
    </div>
  );
}
