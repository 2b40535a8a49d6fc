/*
 * Plays a scripted order as a running log, with a dot and a button above it. `useOrderLog` walks
 * through `orderSteps` by a chain of timeouts, each of which adds one line and then sets up the
 * next. After the last step the log rests, is emptied and starts over, until the component
 * unmounts. The component only draws the lines and the task name that the hook returns.
 */
import { Activity } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Card } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ScrollArea } from '../../core/ui/controls/ScrollArea';
import { ORDER_REST_MS, orderSteps, sampleJobs, type Tone } from './orderScript';

/**
 * The most lines that the log keeps. The script has ten steps, so its first four lines have
 * dropped out by the end.
 */
const LINES = 6;

/**
 * A step as it was played, with its text already made and its time fixed.
 */
interface Line {
  key: number;
  time: string;
  text: string;
  tone: Tone;
}

/**
 * One class for each `Tone` of the script; a new tone needs an entry here.
 */
const tones = {
  muted: 'text-kv-muted',
  accent: 'text-kv-accent',
  secondary: 'text-kv-body',
  success: 'text-kv-ok',
  warning: 'text-kv-warn',
};

/**
 * `Math.random()` stays below 1, so six jobs give an index from 0 to 5; 0.5 gives 3. The empty job
 * would be used only if the list had no entries.
 */
const randomJob = () =>
  sampleJobs[Math.floor(Math.random() * sampleJobs.length)] ?? { name: '', reward: 0, cost: 0 };

/** Plays the script of an order again and again. */
function useOrderLog() {
  const [log, setLog] = useState<readonly Line[]>([]);
  const [task, setTask] = useState('');

  useEffect(() => {
    // Holds the one timeout that is pending. Each is set from the callback of the one before, so
    // clearing this one stops the chain.
    let timer: ReturnType<typeof setTimeout>;
    // Rises through all rounds and isn't reset with the log, so no two lines share a React key.
    let key = 0;
    const play = (index: number) => {
      const step = orderSteps[index];
      // Index 10 is past the last step, which ends the round: 10.4 seconds of steps, then 2
      // seconds of rest.
      if (!step) {
        timer = setTimeout(() => {
          setLog([]);
          play(0);
        }, ORDER_REST_MS);
        return;
      }
      timer = setTimeout(() => {
        key += 1;
        const text = typeof step.text === 'string' ? step.text : step.text(randomJob());
        // The local time without its zone: "14:05:09 GMT+0200" becomes "14:05:09".
        const line = { key, time: new Date().toTimeString().slice(0, 8), text, tone: step.tone };
        // The effect runs once and would see only the first, empty log, so the new one is built
        // from the state that React passes in.
        setLog((lines) => [...lines, line].slice(-LINES));
        if (index === 0) setTask(randomJob().name);
        // Called inside the callback, so that the wait of the next step begins when this line
        // appears.
        play(index + 1);
      }, step.after);
    };
    play(0);
    return () => clearTimeout(timer);
  }, []);

  return { log, task };
}

/** A sample of how an agent works through an order. Nothing of it happens. */
export function LiveOrderDemo() {
  const { log, task } = useOrderLog();
  const [isRunning, setRunning] = useState(true);
  return (
    <section aria-label="Live Order Demo">
      <h2 className="mb-3 flex items-center gap-2.5">
        <Activity aria-hidden="true" className="size-[18px] text-kv-muted" />
        Live Order Demo
      </h2>
      <Card className="text-sm">
        <div className="flex items-center gap-2.5">
          <span
            aria-hidden="true"
            className={mergeClasses(
              'size-2 rounded-full',
              isRunning ? 'animate-pulse bg-kv-ok' : 'bg-kv-faint',
            )}
          />
          <h3>Real-time Order Workflow</h3>
          <button
            type="button"
            onClick={() => setRunning(!isRunning)}
            className="ml-auto font-medium text-kv-body hover:text-kv-ink"
          >
            {isRunning ? 'Pause' : 'Running'}
          </button>
        </div>
        <p className="mt-1 min-h-[1lh] text-kv-muted">{task && `currentTask: ${task}`}</p>
        {/* Turned round, it stays at its newest line. */}
        <ScrollArea
          label="Log of the sample order"
          className="mt-3 flex h-[140px] flex-col-reverse overflow-y-auto rounded-2xl bg-kv-soft px-4 py-2.5 text-[13px]"
        >
          <div className="mb-auto">
            {log.length === 0 ? (
              <p className="text-kv-muted">Starting...</p>
            ) : (
              log.map(({ key, time, text, tone }) => (
                <p key={key} className="wrap-anywhere">
                  <span className="mr-2.5 text-xs text-kv-muted tabular-nums">{time}</span>
                  <span className={tones[tone]}>{text}</span>
                </p>
              ))
            )}
          </div>
        </ScrollArea>
      </Card>
    </section>
  );
}
