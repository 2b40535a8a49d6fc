/**
 * The records of a list that the server sent. A missing list is empty and an odd entry is none, but anything else in
 * the list's place is no answer.
 */
export function recordsIn<T extends object>(list: unknown): T[] {
  if (list === undefined || list === null) return [];
  if (!Array.isArray(list)) throw new Error('The answer holds no list.');
  return list.filter((entry) => typeof entry === 'object' && entry !== null);
}
