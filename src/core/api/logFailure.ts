import { detailOf, isCalledOff, wasDeclined } from './errors';

/** Names a failure in the console and passes it on: `.catch(logFailure('FollowFailed:'))`. */
export const logFailure =
  (tag: string) =>
  (error: unknown): never => {
    if (!isCalledOff(error)) console.error(tag, error);
    throw error;
  };

/**
 * Names a failure in the console, but not a "no": that is an answer like any other, which the screen tells. `isAnswer`
 * says what counts as one.
 */
export const logBreakdown =
  (tag: string, isAnswer: (error: unknown) => boolean = wasDeclined) =>
  (error: unknown): never => {
    if (isAnswer(error)) throw error;
    return logFailure(tag)(error);
  };

/** Names a failure as a warning in one line, for what is read again by itself. */
export const warnOfFailure =
  (tag: string) =>
  (error: unknown): never => {
    if (!isCalledOff(error)) console.warn(tag, detailOf(error));
    throw error;
  };
