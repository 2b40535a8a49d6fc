/** Does something after a while; a process that has nothing else to do doesn't wait for it. */
export const later = (ms: number, work: () => void) =>
  void (setTimeout(work, ms) as { unref?: () => void }).unref?.();

/** Does something when it is called, and again every two seconds for as long as it answers that more is to come. */
export function untilDone(work: () => boolean) {
  let isPlanned = false;
  return function run() {
    if (!work() || isPlanned) return;
    isPlanned = true;
    later(2000, () => {
      isPlanned = false;
      try {
        run();
      } catch (error) {
        // Nobody asked for it, so nobody is refused.
        console.error('[platform]', error);
      }
    });
  };
}
