/**
 * Which part of a text has become another one, and how places in it move. What stands behind the caret has stayed as it
 * was.
 */
export function changeBetween(before: string, after: string, caret = 0) {
  const shorter = Math.min(before.length, after.length);
  const behind = Math.min(shorter, after.length - caret);
  let [start, rest] = [0, 0];
  while (rest < behind && before.at(-1 - rest) === after.at(-1 - rest)) rest += 1;
  while (start < shorter - rest && before[start] === after[start]) start += 1;
  const end = before.length - rest;
  const move = (at: number) => (at < end ? Math.min(at, start) : at + after.length - before.length);
  return { start, end, move };
}
