import { useEffect, useRef } from 'react';
import { readStored } from '../../session/storage';
import { writingOperator } from '../../session/unsentTexts';
import { notify } from '../dialogs/notify';

/** Shows what became of some work; `notify` is one. */
export type Report<Args = unknown> = (text: string, look: 'success' | 'error', args: Args) => unknown;

const whoIsHere = () => `${readStored('userId')} ${writingOperator()}`;

/**
 * Tells what becomes of the work that begins with `begin`: through the screen, or in a toast once that has gone. Nobody who
 * has signed in meanwhile hears of it.
 */
export function useReport<Args = unknown>(report: Report<Args>) {
  const present = useRef(false);
  useEffect(() => {
    present.current = true;
    return () => {
      present.current = false;
    };
  }, []);

  return {
    isPresent: () => present.current,
    begin(): Report<Args> {
      const who = whoIsHere();
      return (text, look, args) => {
        if (present.current) report(text, look, args);
        else if (text && whoIsHere() === who) notify(text, look);
      };
    },
  };
}
