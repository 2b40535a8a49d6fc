/*
 * Checks that a starter prompt replaces an untouched one at the front of the text box, and
 * otherwise goes on a line of its own before the words already there.
 */
import { expect, test } from 'vitest';
import { STARTER_PROMPTS, withPrompt } from './starterPrompts';

const [first = '', second = ''] = STARTER_PROMPTS.map(({ prompt }) => prompt[0]);

test.each([
  ['an empty box', '', second],
  ['another prompt', first, second],
  ['another prompt with words behind it', `${first}\nQuickly!`, `${second}\nQuickly!`],
  ['words of one’s own', 'Hello', `${second}\nHello`],
  ['a prompt that was changed', `${first}, on batteries`, `${second}\n${first}, on batteries`],
])('a prompt for %s', (_, text, result) => {
  expect(withPrompt(text, second)).toBe(result);
});
