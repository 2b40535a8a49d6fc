/** The records of a list as the server sent it; whatever else stands there, or in its place, is left out. */
export const recordsIn = <T extends object>(value: unknown): T[] =>
  Array.isArray(value) ? value.filter((item) => typeof item === 'object' && item !== null) : [];
