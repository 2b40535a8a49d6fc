/*
 * Runs each stored form of tags through both readers, which agree on lists and JSON but differ on
 * plain text: "2027" is valid JSON yet no list, so only the page makes a tag of it.
 */
import { expect, test } from 'vitest';
import { parseSkillTags, readTags } from './tags';

test.each([
  [
    ['React', 'API'],
    ['React', 'API'],
    ['React', 'API'],
  ],
  ['["React","API"]', ['React', 'API'], ['React', 'API']],
  ['Paper, lamps ,, Paper', [], ['Paper', 'lamps']],
  ['2027', [], ['2027']],
  ['[]', [], []],
  [undefined, [], []],
])('of %j a card reads %j, and the page %j', (tags, onCard, onPage) => {
  expect(readTags(tags)).toEqual(onCard);
  expect(parseSkillTags(tags)).toEqual(onPage);
});
