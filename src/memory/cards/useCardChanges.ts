/*
 * Wraps changeCards in useAction, so that a component gets one run function together with its busy
 * state, error and success notice. A call to run asks for confirmation where the change is a
 * deletion, sends the change, and on success records its action, from which the notice is worded.
 * The reload key is cardsKey without a status, the common beginning of the keys of active and
 * superseded cards, since one change can move a card between both lists.
 */
import { useState } from 'react';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { statusOf } from '../../core/api/errors';
import type { TextPair } from '../../core/session/texts';
import { useAction } from '../../core/ui/controls/useAction';
import { type CardChange, cardsKey, changeCards } from './memoryCards';

const notices: Record<CardChange['action'], TextPair> = {
  create: ['Added.', '已添加。'],
  edit: ['Corrected. The old text is kept under History.', '已改正，原来的内容保留在“历史版本”里。'],
  restore: ['Restored as a current memory.', '已恢复为当前记忆。'],
  delete: ['Deleted.', '已删除。'],
};

/** Changes the cards, one change at a time, and says what became of it. */
export function useCardChanges() {
  const t = useChatText();
  const { teamId } = useOpenChat().channel;
  // Holds the action and not its text, so the notice is worded anew in each render.
  const [made, setMade] = useState<CardChange['action']>();

  function change(wanted: CardChange) {
    // Removes the notice of the previous change, which would otherwise stand beside the error of
    // this one.
    setMade(undefined);
    return changeCards(teamId, wanted);
  }

  const { run, busy, pending, error, clearError } = useAction(change, {
    ask: ({ action }) =>
      action === 'delete'
        ? t(
            'Delete this memory? Its earlier versions are deleted too, and your AI will not use or re-learn it from the same chat. This cannot be undone.',
            '删除这条记忆？它的旧版本也会一起删除，AI 不会再使用，也不会从同样的聊天里重新记下。删除后不能恢复。',
          )
        : undefined,
    failure: (cause) =>
      statusOf(cause) === 409
        ? t(
            'This changed meanwhile, or another current memory covers the same topic. Edit or delete that one first.',
            '记忆已有变化，或同一主题已有当前记忆。请先改正或删除那一条。',
          )
        : t('Could not save this. Please retry.', '没能保存，请重试。'),
    reloads: [cardsKey(teamId)],
    done: (_, { action }) => setMade(action),
  });
  return { run, busy, pending: pending?.[0], notice: made && t(...notices[made]), error, clearError };
}

export type CardChanges = ReturnType<typeof useCardChanges>;
