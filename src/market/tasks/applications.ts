import { path } from '../../core/api/path';
import { applicationAPI } from '../../core/api/services';
import { readList, withoutNulls } from '../../core/records';
import type { TaskApplication } from './records';

/** The user's own applications, each with a few words about its task. */
export async function getMyApplications() {
  const { data } = await applicationAPI.getMyApplications();
  return withoutNulls(readList<TaskApplication>(data));
}

/** Where the task of an application stands; nowhere when it has lost its task. */
export const taskAddress = ({ taskId }: Partial<TaskApplication>) =>
  taskId ? path`/tasks/${taskId}` : undefined;

export const withdraw = ({ id }: TaskApplication) => applicationAPI.cancel(id);
