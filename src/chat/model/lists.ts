/** Changes entries of a list; the list itself comes back when no entry changed. */
export function mapIfChanged<T>(list: readonly T[], change: (item: T) => T): readonly T[] {
  let result: T[] | undefined;
  for (const [index, item] of list.entries()) {
    const changed = change(item);
    if (changed === item) continue;
    result ??= list.slice();
    result[index] = changed;
  }
  return result ?? list;
}

/**
 * Changes the one entry that fits; the list itself comes back when there is none or nothing changed. It looks from the
 * end, where a conversation changes.
 */
export function changeLast<T>(
  list: readonly T[],
  fits: (item: T) => boolean,
  change: (item: T) => T,
): readonly T[] {
  const index = list.findLastIndex(fits);
  const item = list[index];
  const changed = item === undefined ? item : change(item);
  return changed === undefined || changed === item ? list : list.with(index, changed);
}

/** Keeps some entries of a list; the list itself comes back when that is all of them. */
export function filterIfChanged<T>(list: readonly T[], keep: (item: T) => boolean): readonly T[] {
  const kept = list.filter(keep);
  return kept.length === list.length ? list : kept;
}

/** One result for each object, made once: rows and readings keep their identity while their record does. */
export function once<K extends object, V>(make: (key: K) => V): (key: K) => V {
  const made = new WeakMap<K, V>();
  return (key) => {
    let value = made.get(key);
    if (value === undefined) {
      value = make(key);
      made.set(key, value);
    }
    return value;
  };
}
