import { useEffect, useEffectEvent } from 'react';
import { useStore } from 'zustand';
import { apiClient } from '../../../core/api/clients';
import { path } from '../../../core/api/path';
import { queryClient } from '../../../core/api/queries';
import { useAppEvent } from '../../../core/realtime/events';
import { readQuestionSet } from '../../model/questions';
import type { PrivateEvent } from '../../model/records';
import { isRunWorking } from '../../model/runs';
import { useOpenChat } from '../openChat';
import { recordKey, useConversationRecord } from '../useConversationRecord';

export type RunQuestions = ReturnType<typeof usePrivateEventQuestions>;

const PERIOD_MS = 2000;

async function loadQuestions(teamId: string, eventId: string) {
  const address = path`/team-chat/${teamId}/private-events/${eventId}/questions`;
  const { success, questions } = await apiClient.get<unknown, { questions?: unknown }>(address);
  if (!success || !Array.isArray(questions)) throw new Error('question_state_unavailable');
  return questions.flatMap(readQuestionSet);
}

/**
 * What a run has asked. It is read once, and again when the run has ended or has asked for the first time since. The
 * live channel says what else is new; while it is down, and after a reading that failed, a run at work is asked every two
 * seconds. Whoever follows the same run shares one reading.
 */
export function usePrivateEventQuestions(run: PrivateEvent | undefined) {
  const { channel, connection } = useOpenChat();
  const { teamId } = channel;
  const eventId = run?.eventId ?? '';
  const isWorking = !!run && isRunWorking(run);
  const hasQuestions = run?.hasQuestions;
  const isOffline = useStore(connection.status, ({ connected }) => isWorking && !connected);
  const { data, dataUpdatedAt, errorUpdatedAt, refetch } = useConversationRecord(
    ['questions', eventId],
    async () => ({
      sets: await loadQuestions(teamId, eventId),
      wasWorking: isWorking,
      hadQuestions: hasQuestions,
    }),
    {
      enabled: !!run && (isWorking || hasQuestions !== false),
      refetchInterval: ({ state }) => (isOffline || (isWorking && state.status === 'error')) && PERIOD_MS,
    },
  );

  async function refresh() {
    if (!eventId) return;
    // A reading that has begun may not know what this one is about. The first to get here reads for all.
    await queryClient.cancelQueries({ queryKey: recordKey(teamId, 'questions', eventId) });
    await refetch({ cancelRefetch: false });
  }

  useAppEvent('private-question-refresh', (asked) => {
    if (String(asked.teamId) === teamId && asked.eventId === eventId) void refresh();
  });

  const hasEnded = !!data?.wasWorking && !isWorking;
  const hasAsked = !!data && !data.hadQuestions && hasQuestions === true;
  const readAgain = useEffectEvent(refresh);
  // biome-ignore lint/correctness/useExhaustiveDependencies: an answer may come when the run has moved on once more
  useEffect(() => {
    if (hasEnded || hasAsked) void readAgain();
  }, [hasEnded, hasAsked, data]);

  return { sets: data?.sets ?? [], isUnavailable: errorUpdatedAt > dataUpdatedAt, refresh };
}
