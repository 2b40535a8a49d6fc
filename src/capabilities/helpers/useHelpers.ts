/*
 * Loads the helper report as a shared record under helpersKey and sends requests to stop a task.
 * The answer to a stop is read as a report too and applied to that same record. Each task's
 * request id is kept from the first try until the stop is answered or the task proves to be over,
 * so a retry can be recognized as the same request.
 */
import { useState } from 'react';
import { channelRecord } from '../../chat/channel/channelRecord';
import { apiClient } from '../../core/api/clients';
import { codeOf } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { applyAnswer } from '../../core/api/queries';
import { newId } from '../../core/newId';
import { type Language, textIn } from '../../core/session/texts';
import { useAction } from '../../core/ui/controls/useAction';
import { useProblem } from '../../core/ui/controls/useProblem';
import type { TeamId } from '../useCapabilities';
import { type HelperReport, type HelperTask, readHelperReport } from './helperTasks';

const loadHelpers = async (teamId: TeamId, signal: AbortSignal) =>
  readHelperReport((await apiClient.get(path`/personal-ai/${teamId}/helpers`, { signal })).data);

/** What the AI computer tells of the assistant's helpers. */
export const [useHelpers, helpersKey] = channelRecord('helpers', loadHelpers);

/**
 * Both codes mean that there is nothing left to stop, so trying again under the same id is
 * pointless.
 */
const tellsEnd = (error: unknown) => ['HELPER_NOT_FOUND', 'HELPER_NOT_RUNNING'].includes(codeOf(error) ?? '');

/** Asks the AI computer to stop a task. What went wrong is told until a later report is there. */
export function useHelperStop(teamId: TeamId, language: Language) {
  const t = textIn(language);
  const problem = useProblem();

  // However often a task is told to stop, it is one request.
  const [requestIds] = useState(() => new Map<string, string>());

  async function stop({ taskId }: HelperTask) {
    problem.clear();
    const requestId = requestIds.get(taskId) ?? newId('stop');
    // Stored before sending: if the answer gets lost, the next try finds this id.
    requestIds.set(taskId, requestId);
    await applyAnswer<unknown, HelperReport>(
      helpersKey(teamId),
      apiClient.act(path`/personal-ai/${teamId}/helpers/${taskId}/stop`, { requestId }),
      readHelperReport,
    );
    // Reached only when the stop was answered and applied; an error leaves the id to the failed
    // handler below.
    requestIds.delete(taskId);
  }

  const { run, busy } = useAction(stop, {
    ask: ({ name }) =>
      t(`Stop “${name}”? Work already done will not be undone.`, `停止「${name}」？已经完成的操作不会撤销。`),
    failure: (error) =>
      tellsEnd(error)
        ? t('This task has already ended or is no longer listed.', '这个任务已经结束或不在列表里了')
        : t('Could not send the stop request. Please retry.', '没能提交停止请求，请重试。'),
    report: problem.report,
    failed: (error, { taskId }) => {
      // Other failures keep the id, since the request may have arrived although its answer didn't.
      if (tellsEnd(error)) requestIds.delete(taskId);
    },
    reloads: [helpersKey(teamId)],
  });
  return { stop: run, busy, problem };
}
