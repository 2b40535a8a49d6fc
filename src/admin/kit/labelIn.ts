/** What a value reads; one that the table doesn't know is shown itself. */
export const labelIn = (labels: Record<string, string>, value = '') =>
  (Object.hasOwn(labels, value) ? labels[value] : undefined) ?? value;
