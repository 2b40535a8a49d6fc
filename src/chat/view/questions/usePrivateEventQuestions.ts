import { useQuery } from '@tanstack/react-query';
import { useEffect, useRef } from 'react';
import { useStore } from 'zustand';
import { apiClient } from '../../../core/api/clients';
import { path } from '../../../core/api/path';
import { queryClient } from '../../../core/api/queries';
import { useAppEvent } from '../../../core/realtime/events';
import { readQuestionSet } from '../../model/questions';
import type { PrivateEvent } from '../../model/records';
import { isRunWorking } from '../../model/runs';
import { useOpenChat } from '../openChat';

export type RunQuestions = ReturnType<typeof usePrivateEventQuestions>;

const OFFLINE_PERIOD_MS = 2000;

async function loadQuestions(teamId: string, eventId: string, signal: AbortSignal) {
  const address = path`/team-chat/${teamId}/private-events/${eventId}/questions`;
  const { success, questions } = await apiClient.get<unknown, { questions?: unknown }>(address, { signal });
  if (!success || !Array.isArray(questions)) throw new Error('question_state_unavailable');
  return questions.flatMap(readQuestionSet);
}

/**
 * What a run has asked. The live channel says when to read again; while it is down, a run at work is asked every two
 * seconds. Whoever follows the same run shares one reading.
 */
export function usePrivateEventQuestions(run: PrivateEvent | undefined) {
  const { channel, connection } = useOpenChat();
  const { teamId } = channel;
  const eventId = run?.eventId ?? '';
  const isActive = !!run && isRunWorking(run);
  const isOffline = useStore(connection.status, ({ connected }) => isActive && !connected);
  const mayHaveSome = !!run && (isActive || run.hasQuestions !== false);
  const queryKey = ['run-questions', teamId, eventId];
  const { data, isError, refetch } = useQuery({
    queryKey,
    queryFn: ({ signal }) => loadQuestions(teamId, eventId, signal),
    enabled: mayHaveSome,
    refetchInterval: isOffline && OFFLINE_PERIOD_MS,
  });

  async function refresh() {
    if (!eventId) return;
    // A reading that has begun may not know what this one is about. The first to get here reads for all.
    await queryClient.cancelQueries({ queryKey });
    await refetch({ cancelRefetch: false });
  }

  useAppEvent('private-question-refresh', (asked) => {
    if (String(asked.teamId) === teamId && asked.eventId === eventId) void refresh();
  });

  // The end of a run, or its first question, changes what was read. The first reading begins by itself.
  const stage = mayHaveSome && `${isActive} ${run.hasQuestions}`;
  const before = useRef({ eventId, stage });
  useEffect(() => {
    const { current } = before;
    before.current = { eventId, stage };
    const wasRead = current.eventId === eventId && current.stage;
    if (wasRead && stage && current.stage !== stage) void refresh();
  });

  return { sets: data ?? [], isUnavailable: isError, refresh };
}
