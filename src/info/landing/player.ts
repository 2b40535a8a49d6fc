import { useEffect, useState } from 'react';

interface Step<Facts, Entry> {
  /** What it changes before anything is added. */
  changes?: (facts: Facts) => Partial<Facts>;
  adds?: (facts: Facts) => Entry[];
  /** Takes away all that was added. */
  clears?: boolean;
  /** Milliseconds until the next step. */
  wait: number;
}

/** A story that runs by itself: its steps in their order, and then again from the first. */
export interface Demonstration<Facts, Entry> {
  /** Milliseconds until the first step. */
  begin: number;
  /** How many entries stay; the oldest go first. */
  keeps: number;
  facts: () => Facts;
  steps: readonly Step<Facts, Entry>[];
}

/** Plays a demonstration for as long as it is shown. */
export function useDemonstration<Facts, Entry>({ begin, keeps, facts, steps }: Demonstration<Facts, Entry>) {
  const [scene, setScene] = useState(() => ({
    facts: facts(),
    entries: [] as { id: number; at: Date; entry: Entry }[],
  }));

  // biome-ignore lint/correctness/useExhaustiveDependencies: a demonstration never changes
  useEffect(() => {
    let now = scene;
    let added = 0;
    let played = 0;
    function play() {
      const step = steps[played % steps.length];
      if (!step) return;
      played += 1;
      const changed = { ...now.facts, ...step.changes?.(now.facts) };
      const news = (step.adds?.(changed) ?? []).map((entry) => ({ id: added++, at: new Date(), entry }));
      now = { facts: changed, entries: step.clears ? [] : [...now.entries, ...news].slice(-keeps) };
      setScene(now);
      timer = setTimeout(play, step.wait);
    }
    let timer = setTimeout(play, begin);
    return () => clearTimeout(timer);
  }, []);

  return scene;
}
