/*
 * Asks the user, deletes the space by its teamId and remembers for each teamId whether the last
 * attempt failed. The question, the request and the error all run through useAction, whose pending
 * call and report feed the two checks returned at the end.
 */
import { useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { useText } from '../../core/session/language';
import { useAction } from '../../core/ui/controls/useAction';
import { computersKey, type PersonalAiComputer } from './computers';

/** Deletes AI computers with their spaces, one at a time. */
export function useDeletion() {
  const t = useText();
  // True after a failed attempt, false again from the next one on; a teamId without an entry
  // counts as not failed.
  const [failed, setFailed] = useState<Record<string, boolean>>({});
  const mark = ({ teamId }: PersonalAiComputer, value: boolean) =>
    setFailed((all) => ({ ...all, [teamId]: value }));

  const { run, busy, pending } = useAction(
    async (computer: PersonalAiComputer) => {
      // Comes before the request, so a retry doesn't show the old failure while it runs.
      mark(computer, false);
      await apiClient.delete(path`/team-groups/${computer.teamId}`);
    },
    {
      // A computer in the state 'failed' gets the shorter question, without the sentence on
      // refunds.
      ask: ({ displayState }) =>
        displayState === 'failed'
          ? t(
              'Disband this space? Its chat history will be cleared.',
              '确定解散这个空间吗？聊天记录会被清空。',
            )
          : t(
              'Delete this AI computer? Its space and computer are deleted and the chat history is cleared. Remaining days are not refunded. This cannot be undone.',
              '确定删除这台 AI 电脑吗？空间和电脑都会被删除，聊天记录会被清空，剩余天数不退款。此操作无法撤销。',
            ),
      failure: t('Could not delete this space. Please retry.', '删除空间失败，请重试。'),
      report: (_text, _look, [computer]) => mark(computer, true),
      reloads: [computersKey],
    },
  );

  return {
    run,
    busy,
    // The pending value holds the arguments of the running call, so its first entry is the
    // computer being deleted.
    isDeleting: ({ teamId }: PersonalAiComputer) => pending?.[0].teamId === teamId,
    hasFailed: ({ teamId }: PersonalAiComputer) => failed[teamId] === true,
  };
}

export type Deletion = ReturnType<typeof useDeletion>;
