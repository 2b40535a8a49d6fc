import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { unlessFoundDone } from '../../core/api/queries';
import { useAction } from '../../core/ui/useAction';
import type { Pages } from '../../core/ui/usePages';
import { addMemory, deleteMemory, type MemoryDraft, memoriesKey, type PlainMemory } from './plainMemories';

/** Adds and deletes memories. Should an answer get lost, the pages tell whether it was done. */
export function useMemoryChanges({ page, rows = [], readNow }: Pages<PlainMemory>) {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  const reloads = [memoriesKey(teamId)];

  const adding = useAction(
    (draft: MemoryDraft) =>
      unlessFoundDone(addMemory(teamId, draft), async () => {
        const isNew = ({ id }: PlainMemory) => !rows.some((known) => known.id === id);
        return (await readNow(1)).some((memory) => memory.content === draft.content && isNew(memory));
      }),
    { failure: t('Could not save this. Please retry.', '没能保存，请重试。'), reloads },
  );
  const deletion = useAction(
    (memory: PlainMemory) =>
      // What has come meanwhile may have moved it to the next page.
      unlessFoundDone(deleteMemory(teamId, memory), async () =>
        (await readNow(page, page + 1)).every(({ id }) => id !== memory.id),
      ),
    {
      ask: () => 'Confirm delete this memory？',
      failure: t('Could not delete this. Please retry.', '没能删除，请重试。'),
      reloads,
    },
  );
  return { adding, deletion, busy: adding.busy || deletion.busy };
}

export type MemoryChanges = ReturnType<typeof useMemoryChanges>;
