import { useEffect, useState } from 'react';

/** Long enough to read a text. */
const READING_MS = 5000;

/**
 * What went wrong last with a record: `unlessReadSince` gives the text until the record has been read again, but for
 * long enough to be read.
 */
export function useProblem() {
  const [problem, setProblem] = useState<{ text: string; at: number; isNew: boolean }>();

  useEffect(() => {
    if (!problem?.isNew) return;
    const timer = setTimeout(() => setProblem({ ...problem, isNew: false }), READING_MS);
    return () => clearTimeout(timer);
  }, [problem]);

  return {
    report: (text: string) => setProblem({ text, at: Date.now(), isNew: true }),
    clear: () => setProblem(undefined),
    unlessReadSince: (readAt: number) =>
      problem && (problem.isNew || problem.at >= readAt) ? problem.text : undefined,
  };
}
