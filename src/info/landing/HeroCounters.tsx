/*
 * Counts three figures up from zero in about two seconds, by way of a single step counter that a
 * chain of timeouts raises and from which all three texts are worked out.
 */
import { useEffect, useState } from 'react';

const STEPS = 60;
const DURATION_MS = 2000;

const counters: readonly [label: string, count: (part: number) => string][] = [
  ['Registered Users', (part) => `${Math.floor(8420 * part).toLocaleString()}+`],
  ['Completed Tasks', (part) => `${Math.floor(26180 * part).toLocaleString()}+`],
  ['Task Completion Rate', (part) => `${Math.floor(99.2 * part * 10) / 10}%`],
];

/** Figures that run up to where they are, fast at first. */
export function HeroCounters() {
  const [step, setStep] = useState(0);
  useEffect(() => {
    // The last step sets no timer, which ends the chain.
    if (step === STEPS) return;
    const timer = setTimeout(() => setStep(step + 1), DURATION_MS / STEPS);
    return () => clearTimeout(timer);
  }, [step]);
  // The curve is steep at first and flat at the end: step 30 of 60 gives 1 - 0.5³ = 0.875, so 8420
  // reads 7,367+. Step 60 gives exactly 1.
  const part = 1 - (1 - step / STEPS) ** 3;
  return (
    <dl className="mt-8 flex flex-wrap gap-x-10 gap-y-4">
      {counters.map(([label, count]) => (
        <div key={label} className="flex flex-col-reverse">
          <dt className="text-[13px] text-kv-muted">{label}</dt>
          <dd className="text-2xl font-semibold tabular-nums">{count(part)}</dd>
        </div>
      ))}
    </dl>
  );
}
