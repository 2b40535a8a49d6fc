import type { QueryKey } from '@tanstack/react-query';
import { useEffect, useRef, useState } from 'react';
import { reload } from '../api/queries';
import { confirmAction } from './confirmation';

interface ActionOptions<Args extends unknown[], Result> {
  /** A question that the user has to answer first; nothing asks nothing. */
  ask?: (...args: Args) => string | undefined;
  /** The text of a failure: always this one, or made from the error (see `reason`). */
  failure: string | ((error: unknown, ...args: Args) => string);
  /** Where the text of a failure goes; without it, `error` holds the text. */
  report?: (text: string, ...args: Args) => void;
  /** Records that the work changed: they are loaded again, whether or not the screen is still there. */
  reloads?: QueryKey[];
  /** What follows a success, as long as the screen is there. */
  done?: (result: Result, ...args: Args) => void;
}

/**
 * The work behind a button: asks, refuses a second press, sends, reports, reloads, and ends busy whatever happens.
 * `run` tells whether it succeeded; `pending` holds the arguments of the work that goes on.
 */
export function useAction<Args extends unknown[], Result>(
  work: (...args: Args) => Promise<Result>,
  { ask, failure, report, reloads = [], done }: ActionOptions<Args, Result>,
) {
  const [pending, setPending] = useState<Args | null>(null);
  const [error, setError] = useState('');
  const running = useRef(false);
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
      const question = ask?.(...args);
      if (question && !(await confirmAction(question))) return false;
      setPending(args);
      setError('');
      const result = await work(...args);
      await Promise.all(reloads.map(reload));
      if (present.current) done?.(result, ...args);
      return true;
    } catch (cause) {
      const text = typeof failure === 'string' ? failure : failure(cause, ...args);
      if (report) report(text, ...args);
      else setError(text);
      return false;
    } finally {
      running.current = false;
      setPending(null);
    }
  }

  return { run, busy: pending !== null, pending, error, clearError: () => setError('') };
}
