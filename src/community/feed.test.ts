/*
 * Checks the feed's plain functions: the query made from an address, the age of a post and its
 * excerpt.
 */
import { expect, test } from 'vitest';
import { feedAt, postAge, postExcerpt, postsQuery } from './feed';

test.each([
  ['', 'sort=hot&page=2&limit=20'],
  [
    '?categoryId=7&tag=lamps%20%26%20light&sort=newest',
    'categoryId=7&tag=lamps+%26+light&sort=newest&page=2&limit=20',
  ],
  ['?categoryId=bees&sort=odd', 'sort=odd&page=2&limit=20'],
])('the address %j asks for %j', (address, query) => {
  // A search of blanks is trimmed away, and "bees" gives no number, so neither appears in the
  // query.
  expect(postsQuery(feedAt(address), '  ', 2)).toBe(query);
});

const minute = 60_000;
const day = 24 * 60 * minute;

test.each([
  [-minute, ''],
  [minute / 2, ''],
  [59 * minute, '59minutes'],
  [23 * 60 * minute, '23hours'],
  [7 * day - minute, '6days'],
  [7 * day, '1/8/2026'],
])('%d ms ago reads %j', (age, text) => {
  // Month 0 is January.
  const written = new Date(2026, 0, 8, 12);
  expect(postAge(written.toISOString(), written.getTime() + age)).toBe(text);
});

test('an excerpt keeps the words of a text, and no half of a character', () => {
  expect(postExcerpt('# **Bees** like [honey](https://x.test)')).toBe(' Bees like honey(https://x.test)');
  // The bee takes two code units, so the text has 151. A cut at 150 would halve it, and it is left
  // out whole.
  expect(postExcerpt(`${'a'.repeat(149)}🐝`)).toBe('a'.repeat(149));
  expect(postExcerpt(undefined)).toBe('');
});
