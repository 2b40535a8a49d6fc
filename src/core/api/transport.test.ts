/*
 * Checks that `nameIn` prefers the encoded name to the plain one, keeps a name that can't be
 * decoded, and otherwise gives an empty text.
 */
import { expect, test } from 'vitest';
import { nameIn } from './transport';

test.each([
  ['attachment; filename="memory.zip"', 'memory.zip'],
  ['attachment; filename= plain.zip ; size=3', 'plain.zip'],
  [`attachment; filename="x.zip"; FileName*=utf-8''%E4%BC%9A%E8%AE%AE.zip; size=3`, '会议.zip'],
  [`attachment; filename*=UTF-8''100%.zip`, '100%.zip'],
  ['attachment', ''],
  [undefined, ''],
])('a file that comes with %j is called %j', (disposition, name) => {
  expect(nameIn(disposition)).toBe(name);
});
