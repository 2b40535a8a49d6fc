export type Raw = Record<string, unknown>;

export const isRecord = (value: unknown): value is Raw =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** A part of a record; an empty one where there is none. */
export const partOf = (value: unknown): Raw => (isRecord(value) ? value : {});

export const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);

/** An id as text; none for anything that can't be one. */
export function idOf(value: unknown): string | undefined {
  if (typeof value === 'string') return value || undefined;
  return typeof value === 'number' && Number.isFinite(value) && value !== 0 ? String(value) : undefined;
}

export const hasId = ({ id }: { id?: unknown }) => idOf(id) !== undefined;

export function textOf(value: unknown): string | undefined {
  if (typeof value === 'string') return value;
  return typeof value === 'number' ? String(value) : undefined;
}

/** The texts and numbers of a list, as texts. */
export const textsOf = (value: unknown) => listOf(value).flatMap((item) => textOf(item) ?? []);

/** The records of a list as the server sent it; whatever else stands there, or in its place, is left out. */
export const recordsIn = <T extends object>(value: unknown): T[] =>
  Array.isArray(value) ? value.filter((item) => typeof item === 'object' && item !== null) : [];

/** The records of an answer that is a list as a whole: a missing one is empty, but anything else is no answer. */
export function readList<T extends object>(data: unknown, failure = 'The answer holds no list.'): T[] {
  if (data && !Array.isArray(data)) throw new Error(failure);
  return recordsIn<T>(data);
}

/** The rows of several pages. What happens between two of them moves rows from one to the next. */
export function withoutRepeats<T extends { id?: unknown }>(rows: T[]): T[] {
  const known = new Set<unknown>();
  return rows.filter(({ id }) => {
    const isNew = !id || !known.has(id);
    known.add(id);
    return isNew;
  });
}

/** The list without the entry, or with it at the end where it was missing. */
export const toggled = <T>(list: readonly T[], entry: T): T[] =>
  list.includes(entry) ? list.filter((other) => other !== entry) : [...list, entry];

/** Data without its nulls, in fields and in lists: they are the server's word for what is missing. */
export function withoutNulls<T>(value: T): T {
  if (typeof value !== 'object' || value === null) return value;
  const filled = Object.entries(value).flatMap(([key, part]) =>
    part === null ? [] : [[key, withoutNulls(part)]],
  );
  return (Array.isArray(value) ? filled.map(([, part]) => part) : Object.fromEntries(filled)) as T;
}

/** What JSON text says, if it is that; anything but a text stays as it is. */
export const parsed = (value: unknown): unknown => {
  try {
    return typeof value === 'string' ? JSON.parse(value) : value;
  } catch {
    return undefined;
  }
};

/** Tags as they are stored: a list of texts, or JSON of one, which may be JSON once more. */
export const tagsIn = (value: unknown) => [
  ...new Set(listOf(parsed(parsed(value))).filter((tag) => typeof tag === 'string')),
];
