import { useQuery } from '@tanstack/react-query';
import { expectRecord, explain } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { readNow } from '../../core/api/queries';
import { favoriteAPI, taskAPI, workerReviewAPI } from '../../core/api/services';
import { isRecord, recordsIn, withoutNulls } from '../../core/records';
import { useAuth } from '../../core/session/auth';
import { session } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';
import { spoken } from '../../core/ui/dialogs/browserDialogs';
import type { MarketTask, WorkerReview } from './records';

type Id = MarketTask['id'];

const taskKey = (id: Id) => ['task', String(id)];

/** The task may stand in the answer itself, or in its data. */
function readTask(answer: { task?: unknown; data?: unknown }): MarketTask {
  const task = answer.task ?? (isRecord(answer.data) ? answer.data.task : undefined);
  expectRecord(task);
  const read = withoutNulls(task) as unknown as MarketTask;
  return {
    ...read,
    assignmentHistory: recordsIn(read.assignmentHistory),
    deliverables: recordsIn(read.deliverables),
  };
}

const taskQuery = (id: Id) => ({
  queryKey: taskKey(id),
  queryFn: () => taskAPI.getTask(id).then(readTask).catch(logFailure('GetTask DetailsFailed:')),
});

export const useTask = (id: Id) => useQuery(taskQuery(id));

export const readTaskNow = (id: Id) => readNow(taskQuery(id));

/** For `useAction`: the browser asks and tells, and the task is read again. */
export const onTask = (id: Id) => ({ ...spoken, reloads: [taskKey(id)] });

/** What a failed step reads that has no words of its own. */
export const stepFailed = explain('Operation failed, please retry');

/** Whether the signed-in user marked the task, as the server knows it. */
async function isMarked(id: Id) {
  const { data } = await favoriteAPI.checkFavorite<{ isFavorite?: boolean } | null>(id);
  return data?.isFavorite === true;
}

/** Marks a task, or takes the mark away. */
export const markTask = (id: Id, isFavorite: boolean) =>
  (isFavorite ? favoriteAPI.addFavorite(id) : favoriteAPI.removeFavorite(id)).catch(
    logFailure('SwitchFavoriteFailed:'),
  );

export const favoriteKey = (id: Id) => ['task favorite', String(id)];

export function useFavorite(id: Id) {
  const isSignedIn = useAuth().user !== null;
  return useQuery({
    queryKey: favoriteKey(id),
    enabled: isSignedIn,
    queryFn: () => isMarked(id).catch(logFailure('CheckFavoriteFailed:')),
  });
}

export const ownReviewKey = (id: Id) => ['own worker review', String(id)];

/** What the signed-in publisher wrote about the worker of a task, or null. */
export const ownReview = ({ id, assignedTo = '' }: MarketTask) => ({
  queryKey: ownReviewKey(id),
  async queryFn() {
    const page = { page: 1, limit: 50 };
    const { data } = await workerReviewAPI
      .getByWorker<{ reviews?: unknown } | null>(assignedTo, page)
      .catch(logFailure('CheckReviewsFailed:'));
    const viewer = userIdOf(session.getState().user);
    const isOwn = ({ taskId, reviewerId }: WorkerReview) =>
      String(taskId) === String(id) && String(reviewerId) === viewer;
    return recordsIn<WorkerReview>(data?.reviews).find(isOwn) ?? null;
  },
});

export const useOwnReview = (task: MarketTask) => useQuery(ownReview(task));
