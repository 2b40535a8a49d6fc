/** The records of a list as the server sent it; whatever else stands there, or in its place, is left out. */
export const recordsIn = <T extends object>(value: unknown): T[] =>
  Array.isArray(value) ? value.filter((item) => typeof item === 'object' && item !== null) : [];

/** The same for an answer that is a list as a whole: a missing one is empty, but anything else is no answer. */
export function readList<T extends object>(data: unknown): T[] {
  if (data && !Array.isArray(data)) throw new Error('The answer holds no list.');
  return recordsIn<T>(data);
}
