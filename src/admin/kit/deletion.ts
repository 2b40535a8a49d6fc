import { logFailure } from '../../core/api/logFailure';
import type { BatchAction } from './SelectionBar';
import type { Id } from './useSelection';

/**
 * The button that deletes the ticked rows, for lists whose server deletes one by one. The first failure ends it; the next
 * press does the rest. The browser's console names a failure by `tag`. In the market's lists a refusal of one row holds up
 * no other: they use `sendEach`.
 */
export const deletion = (
  question: BatchAction['question'],
  send: (id: Id) => Promise<unknown>,
  tag: string,
): BatchAction => ({
  label: '批量删除',
  variant: 'danger',
  question,
  send: async (ids) => {
    for (const id of ids) await send(id).catch(logFailure(tag));
    return { message: '批量删除成功' };
  },
  failure: '批量删除失败',
});
