import { statusOf, wasDeclined } from '../../core/api/errors';
import type { Id } from './useSelection';

/**
 * One request for each ticked row, one after the other. The first failure ends it. Where the server only says no, the
 * other rows have their turn, and the batch fails at its end.
 */
export async function sendEach(ids: Id[], send: (id: Id) => Promise<unknown>) {
  let refusal: unknown;
  for (const id of ids) {
    try {
      await send(id);
    } catch (error) {
      if (!wasDeclined(error)) throw error;
      refusal ??= error;
    }
  }
  if (refusal) throw refusal;
  return {};
}

/**
 * For a POST that deletes, and the like: what is gone already counts as deleted, and as off the market. A DELETE takes it
 * that way by itself.
 */
export async function unlessGone<Result>(deletion: Promise<Result>): Promise<Result | { message?: string }> {
  try {
    return await deletion;
  } catch (error) {
    if (statusOf(error) === 404) return {};
    throw error;
  }
}
