import { useEffect, useRef } from 'react';
import { readStored } from '../../session/storage';
import { writingOperator } from '../../session/unsentTexts';
import { notify } from '../dialogs/notify';

/** Shows what became of some work; `notify` is one. */
export type Report<Args = unknown> = (text: string, look: 'success' | 'error', args: Args) => unknown;

const whoIsHere = () => `${readStored('userId')} ${writingOperator()}`;

/** Gives a function that says whether the screen is still there. */
export function usePresence() {
  const present = useRef(false);
  useEffect(() => {
    present.current = true;
    return () => {
      present.current = false;
    };
  }, []);
  return () => present.current;
}

/**
 * Tells what becomes of the work that begins with `begin`: through the screen, or in a toast once that has gone. Nobody who
 * has signed in meanwhile hears of it.
 */
export function useReport<Args = unknown>(report: Report<Args>) {
  const isPresent = usePresence();
  return {
    isPresent,
    begin(): Report<Args> {
      const who = whoIsHere();
      return (text, look, args) => {
        if (!text) return;
        if (isPresent()) report(text, look, args);
        else if (whoIsHere() === who) notify(text, look);
      };
    },
  };
}
