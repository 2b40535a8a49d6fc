/**
 * A path with values in it: path`/team-chat/${id}/messages`. Each value becomes exactly one segment, whoever
 * chose it; one that would change the path is refused.
 */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]) {
  return texts.reduce((whole, text, index) => whole + segment(values[index - 1]) + text);
}

export function segment(value: string | number | undefined) {
  const text = String(value ?? '');
  if (text === '' || text === '.' || text === '..') throw new Error(`"${text}" can't be part of an address.`);
  return encodeURIComponent(text);
}
