/** Does something after a while; a process that has nothing else to do doesn't wait for it. */
export const later = (ms: number, work: () => void) =>
  void (setTimeout(work, ms) as { unref?: () => void }).unref?.();
