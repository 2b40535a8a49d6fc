/*
 * Wraps adding and deleting a memory of the open channel in two actions that reload the same
 * memory list when they are through. The caller gets both together with one flag for their work.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { useAction } from '../../core/ui/controls/useAction';
import { addMemory, deleteMemory, type MemoryDraft, memoriesKey, type PlainMemory } from './plainMemories';

/** Adds and deletes memories. */
export function useMemoryChanges() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const reloads = [memoriesKey(teamId)];

  const adding = useAction((draft: MemoryDraft) => addMemory(teamId, draft), {
    failure: t('Could not save this. Please retry.', '没能保存，请重试。'),
    reloads,
  });
  const deletion = useAction((memory: PlainMemory) => deleteMemory(teamId, memory), {
    ask: () => 'Confirm delete this memory？',
    failure: t('Could not delete this. Please retry.', '没能删除，请重试。'),
    reloads,
  });
  // Busy while either one runs, so a caller can lock adding during a deletion and the other way
  // round.
  return { adding, deletion, busy: adding.busy || deletion.busy };
}

export type MemoryChanges = ReturnType<typeof useMemoryChanges>;
