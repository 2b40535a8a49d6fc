import type { Space } from '../store.ts';

/** A run of the assistant, for a feature that takes part in it. */
interface RunAtWork {
  space: Space;
  /** What the user wrote. */
  text: string;
  eventId: string;
  /** Says what is being done now. */
  report: (step: string) => void;
  pause: () => Promise<void>;
  /** Waits for what somebody else does. If the run is stopped meanwhile, it throws: clean up in a `finally`. */
  until: <T>(event: Promise<T>) => Promise<T>;
}

/** What a feature does in the runs whose message has its word, between the assistant's own steps and its reply. */
export interface Errand {
  word: RegExp;
  /** What it gives is the reply, unless the message asks for another one. */
  carryOut: (run: RunAtWork) => Promise<string | undefined>;
}
