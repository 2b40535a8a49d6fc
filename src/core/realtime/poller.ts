interface PollerOptions {
  task: () => Promise<unknown> | unknown;
  intervalMs?: number;
  /** The most runs that `start` may cause. */
  limit?: number;
}

/** Runs a task again and again, never twice at once; a task that fails doesn't end the row. */
export function createPoller({ task, intervalMs = 2000, limit = Number.POSITIVE_INFINITY }: PollerOptions) {
  let started = false;
  let disposed = false;
  let left = limit;
  let timer: ReturnType<typeof setTimeout> | undefined;
  let running: Promise<void> | undefined;

  const runOnce = () => {
    running ??= (async () => {
      try {
        await task();
      } catch {
        // The next run tries again.
      }
      running = undefined;
      left -= 1;
    })();
    return running;
  };

  const tick = async () => {
    clearTimeout(timer);
    await runOnce();
    clearTimeout(timer);
    if (started && left > 0) timer = setTimeout(tick, intervalMs);
  };

  const stop = () => {
    started = false;
    clearTimeout(timer);
  };

  return {
    start() {
      if (disposed || started) return;
      started = true;
      left = limit;
      void tick();
    },
    /** Ends the row; a task that is running finishes. */
    stop,
    /** Runs the task at once and starts the waiting anew. */
    catchUp: () => (disposed ? Promise.resolve() : started ? tick() : runOnce()),
    dispose() {
      disposed = true;
      stop();
    },
  };
}
