import { useState } from 'react';

/** What went wrong last with a record: `unlessReadSince` gives the text until the record has been read again. */
export function useProblem() {
  const [problem, setProblem] = useState<{ text: string; at: number }>();
  return {
    report: (text: string) => setProblem({ text, at: Date.now() }),
    clear: () => setProblem(undefined),
    unlessReadSince: (readAt: number) => (problem && problem.at >= readAt ? problem.text : undefined),
  };
}
