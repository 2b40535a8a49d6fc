/** Changes entries of a list; the list itself comes back when no entry changed. */
export function mapIfChanged<T>(list: readonly T[], change: (item: T) => T): readonly T[] {
  let result: T[] | undefined;
  list.forEach((item, index) => {
    const changed = change(item);
    if (changed === item) return;
    result ??= list.slice();
    result[index] = changed;
  });
  return result ?? list;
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
