import { logFailure } from '../../core/api/logFailure';
import type { BatchAction } from './SelectionBar';
import { unlessGone } from './sendEach';
import type { Id } from './useSelection';

/**
 * Deletes ticked rows with one request each, one after the other; the first failure ends it. What is gone already counts
 * as deleted, so that a batch that broke off can be finished.
 */
export async function deleteEach(ids: Id[], send: (id: Id) => Promise<unknown>) {
  for (const id of ids) await unlessGone(send(id));
  return {};
}

/** The button that does it, for lists whose server deletes one by one. The browser's console names a failure by `tag`. */
export const deletion = (
  question: BatchAction['question'],
  send: (id: Id) => Promise<unknown>,
  tag: string,
): BatchAction => ({
  label: '批量删除',
  variant: 'danger',
  question,
  resumes: true,
  send: async (ids) => {
    await deleteEach(ids, send).catch(logFailure(tag));
    return { message: '批量删除成功' };
  },
  failure: '批量删除失败',
});
