const INTERVAL_MS = 2000;

/** Runs a task again and again, never twice at once; a task that fails doesn't end the row. */
export function createPoller(task: () => Promise<unknown> | unknown) {
  let started = false;
  let disposed = false;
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
    })();
    return running;
  };

  const tick = async () => {
    clearTimeout(timer);
    await runOnce();
    clearTimeout(timer);
    if (started) timer = setTimeout(tick, INTERVAL_MS);
  };

  const stop = () => {
    started = false;
    clearTimeout(timer);
  };

  return {
    start() {
      if (disposed || started) return;
      started = true;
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
