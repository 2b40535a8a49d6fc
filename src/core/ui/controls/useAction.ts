import type { QueryKey } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { ExplainedError, hasOnlyRead, isAnswerLost, isCalledOff, statusOf } from '../../api/errors';
import { areUnread, lookAgain, reload } from '../../api/queries';
import { pageText } from '../../session/texts';
import { confirmAction } from '../dialogs/confirmation';

export interface ActionOptions<Args extends unknown[], Result> {
  /** A question that the user has to answer first; nothing asks nothing. After a "no" nothing follows. */
  ask?: (...args: Args) => string | undefined;
  /** Who asks: the program's own dialog, or the browser's (`ask` in `browserDialogs`). */
  confirm?: (question: string) => boolean | Promise<boolean>;
  /** The text of a failure: always this one, or made from the error (see `reason`). */
  failure: string | ((error: unknown, ...args: Args) => string);
  /** Where the text of a failure goes; without it, `error` holds the text. */
  report?: (text: string, ...args: Args) => void;
  /** Where it goes without `report`, and a success too, once the screen that would show them has gone. */
  reportLate?: (text: string) => void;
  /** The text of a success, which is reported before anything loads. */
  success?: string | ((result: Result, ...args: Args) => string);
  /** Where it goes, if not to `report`. */
  reportSuccess?: ((text: string, ...args: Args) => void) | undefined;
  /**
   * Records that the work changes: loaded again after a failure, too. When the answer got lost they tell how things
   * stand; where none are named, everything on the screen does.
   */
  reloads?: QueryKey[];
  /** Loaded again as well once the screen has gone: another visit may show the records under keys of its own. */
  reloadsLate?: QueryKey[];
  /** What the screen does after a success, if it is still there. What has to follow anyway belongs to the work. */
  done?: (result: Result, ...args: Args) => void;
  /** `done` doesn't wait at all for the records that are loaded again. */
  doneAtOnce?: boolean;
  /** What the screen does once a failure was reported, if it is still there. */
  failed?: (error: unknown, ...args: Args) => void;
}

/** How long a button stays busy for records that load again. They go on loading after that. */
const PATIENCE_MS = 3000;

const withPatience = (loading: Promise<unknown>) =>
  Promise.race([loading, new Promise((resolve) => setTimeout(resolve, PATIENCE_MS))]);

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
    report,
    reportLate,
    success,
    reportSuccess = report,
    reloads = [],
    reloadsLate = [],
    done,
    doneAtOnce = false,
    failed,
  }: ActionOptions<Args, Result>,
) {
  const [pending, setPending] = useState<Args | null>(null);
  const [isSending, setSending] = useState(false);
  const [error, setError] = useState('');
  const running = useRef(false);
  /** The records that tell what became of the last try. While they can't be read, a press only loads them. */
  const unclear = useRef<QueryKey[]>([]);
  const present = useRef(false);

  useEffect(() => {
    present.current = true;
    return () => {
      present.current = false;
    };
  }, []);

  async function run(...args: Args): Promise<boolean> {
    if (running.current) return false;
    running.current = true;
    try {
      if (areUnread(unclear.current)) return await lookFirst(args);
      unclear.current = [];
      const question = ask?.(...args);
      if (question && !(await confirm(question))) return false;
      setPending(args);
      setSending(true);
      setError('');
      const outcome = await attempt(args);
      setSending(false);
      if ('cause' in outcome) {
        await lookAfter(outcome.cause);
        return false;
      }
      if (outcome.told) {
        if (reportSuccess) reportSuccess(outcome.told, ...args);
        else if (!present.current) reportLate?.(outcome.told);
      }
      const reloaded = withPatience(Promise.all(changed().map(reload)));
      if (!doneAtOnce) await reloaded;
      if (present.current) done?.(outcome.result, ...args);
      await reloaded;
      return true;
    } finally {
      running.current = false;
      setPending(null);
    }
  }

  const changed = () => [...reloads, ...(present.current ? [] : reloadsLate)];

  async function lookFirst(args: Args) {
    setPending(args);
    await withPatience(lookAgain(unclear.current));
    tell(
      areUnread(unclear.current)
        ? pageText(
            'How things stand could not be loaded, so nothing was sent. Please try again.',
            '无法加载最新情况，本次没有提交。请重试。',
          )
        : pageText(
            'This is up to date now. Press again if it is still to be done.',
            '已更新到最新状态。如仍需要，请再按一次。',
          ),
      args,
    );
    return false;
  }

  function tell(text: string, args: Args) {
    if (report) report(text, ...args);
    else if (present.current) setError(text);
    else reportLate?.(text);
  }

  /** Only the work decides whether it failed. An answer that the text of a success can't be read from is none. */
  async function attempt(args: Args) {
    try {
      const result = await work(...args);
      return { result, told: typeof success === 'function' ? success(result, ...args) : success };
    } catch (cause) {
      if (!isCalledOff(cause)) {
        tell(textOf(cause, args), args);
        if (present.current) failed?.(cause, ...args);
      }
      return { cause };
    }
  }

  function textOf(cause: unknown, args: Args) {
    if (cause instanceof ExplainedError) return cause.message;
    return typeof failure === 'string' ? failure : failure(cause, ...args);
  }

  /** A refusal may have its reason in a record that has changed. Where the session has ended, nothing has. */
  async function lookAfter(cause: unknown) {
    if (statusOf(cause) === 401) return;
    const keys = changed();
    // What the server must not get twice is looked up before it goes out again; what only reads needs no look.
    if (!isAnswerLost(cause) || cause instanceof ExplainedError || hasOnlyRead(cause))
      return void lookAgain(keys);
    unclear.current = keys.length > 0 ? keys : [[]];
    await withPatience(lookAgain(unclear.current));
  }

  return { run, busy: pending !== null, isSending, pending, error, clearError: () => setError('') };
}
