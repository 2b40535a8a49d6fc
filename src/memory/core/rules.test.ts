/*
 * Fixes the wording rules of core memory as plain function calls, with nothing rendered: what
 * counts as written, how a recorded field reads in both languages, how failures are reworded and
 * how the questions are described. Several inputs are malformed, so the cases settle the fallbacks
 * as well as the normal results.
 */
import { expect, test } from 'vitest';
import { textIn } from '../../core/session/texts';
import { coreMemoryFailure } from './coreMemoryFailure';
import { coreMemorySections, isNothingRecorded, recordedIn, textsIn } from './coreMemorySections';
import { icebreakerTexts } from './icebreaker';

const en = textIn('en');
const zh = textIn('zh');

test('a list shows what was written in it, and nothing for what is empty', () => {
  expect(textsIn([{ rule: 'ask' }, ' ', null, undefined, 3, 'early'])).toEqual([
    '{"rule":"ask"}',
    '3',
    'early',
  ]);
  expect(textsIn('early')).toEqual([]);
});

// A language preference, an emoji and style rules together still count as nothing recorded, and so
// does a section that holds a bare string. One vibe or one domain term is enough to count.
test.each([
  [true, {}],
  [
    true,
    { owner_profile: { language_preference: 'zh' }, agent_identity: { emoji: '🪔', style_rules: ['calm'] } },
  ],
  [true, { boundaries: [' ', null], owner_profile: 'Mira' }],
  [false, { agent_identity: { vibe: 'calm' } }],
  [false, { domain_terms: ['hive'] }],
])('nothing is recorded: %s in %j', (isNothing, content) => {
  expect(isNothingRecorded(content)).toBe(isNothing);
});

test('a language reads in words, unless there are none for it', () => {
  const [owner] = coreMemorySections;
  // Takes the first field of the first section, so the order of both matters here. The text is an
  // English and Chinese pair.
  const shown = (language_preference: string) =>
    owner && recordedIn(owner, { owner_profile: { language_preference } }).fields[0]?.text;
  expect(['zh', 'en', 'Deutsch'].map(shown)).toEqual([
    ['Chinese', '中文'],
    ['English', '英文'],
    ['Deutsch', 'Deutsch'],
  ]);
});

// File names are replaced in either case, but only when they stand alone, so "myUSER.mdx" stays
// whole.
test.each([
  ['observer_not_synced', /not in sync/, '记忆服务尚未同步，请稍后重试。'],
  ['Cannot read user.md now', 'Cannot read About Your Human now', 'Cannot read 关于你 now'],
  ['CORE_MEMORY.md is locked', 'Core Memory is locked', '核心记忆 is locked'],
  ['myUSER.mdx', 'myUSER.mdx', 'myUSER.mdx'],
])('the failure "%s" is told in words that people know', (message, english, chinese) => {
  expect(coreMemoryFailure(message, en)).toMatch(english);
  expect(coreMemoryFailure(message, zh)).toBe(chinese);
});

// The string "3" counts as 3, while -2 and "many" both read as 0.
test.each([
  [{ status: 'active', learned: '3' }, /^Your AI .* · In progress · 3 things learned$/, /^Now and then/],
  [{ status: 'active', learned: 1, stopPending: true }, / · 1 thing learned$/, /will stop asking/],
  [{ status: 'done', learned: -2 }, /handled · 0 things learned$/, /^All current questions/],
  [{ status: 'paused', learned: 'many', startPending: true }, /off · 0 things learned$/, /will start/],
])('the questions of %j', (icebreaker, title, about) => {
  const texts = icebreakerTexts(icebreaker, en);
  expect(texts.title).toMatch(title);
  expect(texts.about).toMatch(about);
});
