/**
 * What one page's forms send. It outlives the page, and a form that opens meanwhile would load what was there before. So
 * a page makes this once, outside its component, follows each save with it, and gives it to `useLoadedForm`.
 */
export function createSaves() {
  const running = new Set<Promise<unknown>>();
  return {
    async follow<T>(save: Promise<T>): Promise<T> {
      running.add(save);
      try {
        return await save;
      } finally {
        running.delete(save);
      }
    },
    ended: () => Promise.allSettled(running),
  };
}

export type Saves = ReturnType<typeof createSaves>;
