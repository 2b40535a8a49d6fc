import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { reload, unlessDone } from '../../core/api/queries';
import { useAction } from '../../core/ui/useAction';
import type { Page, Pages } from '../usePages';
import { addMemory, deleteMemory, type MemoryDraft, memoriesKey, type PlainMemory } from './plainMemories';

/** Adds and deletes memories. Should an answer get lost, the open page tells whether it was done. */
export function useMemoryChanges({ queryKey, rows = [] }: Pages<PlainMemory>) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;

  async function change(request: Promise<unknown>, isDone: (today: readonly PlainMemory[]) => boolean) {
    await unlessDone(request, queryKey, (today: Page<PlainMemory> | undefined) =>
      today ? isDone(today.rows) : false,
    );
    await reload(memoriesKey(teamId));
  }

  const isKnown = (memory: PlainMemory) => rows.some(({ id }) => id === memory.id);
  const adding = useAction(
    (draft: MemoryDraft) =>
      change(addMemory(teamId, draft), (today) =>
        today.some((memory) => memory.content === draft.content && !isKnown(memory)),
      ),
    { failure: t('Could not save this. Please retry.', '没能保存，请重试。') },
  );
  const deletion = useAction(
    (memory: PlainMemory) =>
      change(deleteMemory(teamId, memory), (today) => !today.some(({ id }) => id === memory.id)),
    {
      ask: () => 'Confirm delete this memory？',
      failure: t('Could not delete this. Please retry.', '没能删除，请重试。'),
    },
  );
  return { adding, deletion, busy: adding.busy || deletion.busy };
}

export type MemoryChanges = ReturnType<typeof useMemoryChanges>;
