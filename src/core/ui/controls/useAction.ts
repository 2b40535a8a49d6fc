import type { QueryKey } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { ApiError, ExplainedError, isAnswerLost, isCalledOff, statusOf } from '../../api/errors';
import { lookAgain, reload } from '../../api/queries';
import { confirmAction } from '../dialogs/confirmation';
import { type Report, useReport } from './useReport';

export interface ActionOptions<Args extends unknown[], Result> {
  /** A question that the user has to answer first; nothing asks nothing. After a "no" nothing follows. */
  ask?: (...args: Args) => string | undefined;
  /** Who asks: the program's own dialog, or the browser's (`ask` in `browserDialogs`). */
  confirm?: (question: string) => boolean | Promise<boolean>;
  /** The text of a failure: always this one, or made from the error (see `reason`). */
  failure: string | ((error: unknown, ...args: Args) => string);
  /** The text of a success, which is reported before anything loads. */
  success?: string | ((result: Result, ...args: Args) => string);
  /** Shows both; without it, `error` holds the text of a failure. Once the screen has gone a toast tells them. */
  report?: Report<Args>;
  /** Records that the work changes: loaded again after a failure, too. After a lost answer without any, everything is. */
  reloads?: QueryKey[];
  /** What the screen does after a success, if it is still there. What has to follow anyway belongs to the work. */
  done?: (result: Result, ...args: Args) => void;
  /** `done` doesn't wait at all for the records that are loaded again. */
  doneAtOnce?: boolean;
  /** What the screen does once a failure was reported, if it is still there. */
  failed?: (error: unknown, ...args: Args) => void;
}

/** How long a button stays busy for records that load again. They go on loading after that. */
const PATIENCE_MS = 3000;

/**
 * The work behind a button: asks, refuses a second press, sends, reports, reloads, and ends busy whatever happens.
 * `run` tells whether the work succeeded; `pending` holds the arguments of the work that goes on. `isSending` ends with
 * the work itself, `busy` once the records are loaded again, too, or soon after.
 */
export function useAction<Args extends unknown[], Result>(
  work: (...args: Args) => Promise<Result>,
  {
    ask,
    confirm = confirmAction,
    failure,
    success,
    report,
    reloads = [],
    done,
    doneAtOnce = false,
    failed,
  }: ActionOptions<Args, Result>,
) {
  const [pending, setPending] = useState<Args | null>(null);
  const [isSending, setSending] = useState(false);
  const [error, setError] = useState('');
  const running = useRef(false);
  const { isPresent, begin } = useReport<Args>(
    report ?? ((text, look) => look === 'error' && setError(text)),
  );

  async function run(...args: Args): Promise<boolean> {
    if (running.current) return false;
    running.current = true;
    try {
      const question = ask?.(...args);
      if (question && !(await confirm(question))) return false;
      setPending(args);
      setSending(true);
      setError('');
      const tell = begin();
      const outcome = await attempt(args);
      setSending(false);
      if ('cause' in outcome) {
        fail(outcome.cause, args, tell);
        return false;
      }
      if (outcome.told) tell(outcome.told, 'success', args);
      const reloaded = Promise.race([
        Promise.all(reloads.map(reload)),
        new Promise((resolve) => setTimeout(resolve, PATIENCE_MS)),
      ]);
      if (!doneAtOnce) await reloaded;
      if (isPresent()) done?.(outcome.result, ...args);
      await reloaded;
      return true;
    } finally {
      running.current = false;
      setPending(null);
    }
  }

  /** Only the work decides whether it failed. An answer that the text of a success can't be read from is none. */
  async function attempt(args: Args) {
    try {
      const result = await work(...args);
      return { result, told: typeof success === 'function' ? success(result, ...args) : success };
    } catch (cause) {
      return { cause };
    }
  }

  function fail(cause: unknown, args: Args, tell: Report<Args>) {
    // Somebody has called it off, and nothing follows.
    if (isCalledOff(cause)) return;
    const isOwnFault = !(cause instanceof ApiError);
    if (isOwnFault) console.error(cause);
    const text = typeof failure === 'string' ? failure : failure(cause, ...args);
    tell(cause instanceof ExplainedError ? cause.message : text, 'error', args);
    if (isPresent()) failed?.(cause, ...args);
    // Where the session has ended, no record has changed. Else a refusal may have its reason in one.
    if (statusOf(cause) === 401) return;
    const isUnclear = isAnswerLost(cause) && (isOwnFault || !cause.hasOnlyRead) && isPresent();
    void lookAgain(isUnclear && reloads.length === 0 ? [[]] : reloads);
  }

  return { run, busy: pending !== null, isSending, pending, error, clearError: () => setError('') };
}
