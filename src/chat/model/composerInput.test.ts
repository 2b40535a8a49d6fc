/*
 * Checks how the text box reacts to typing, keys and picked entries, by plain calls that compare
 * returned values, without a rendered component. The path runs as in use: the text before the
 * caret opens a menu, a key becomes an action on that menu, and taking an entry gives new text,
 * caret and menu. Nothing is shared between the cases but constant samples, so their order doesn't
 * matter.
 */
import { describe, expect, it } from 'vitest';
import {
  CLOSED,
  type ComposerMenu,
  filterMembers,
  insertMention,
  insertText,
  keyAction,
  menuFor,
  pickSlashCommand,
  removeText,
} from './composerInput';
import { readMembers } from './readRecords';
import { filterSlashCommands } from './slashCommands';

const slash = (query: string, index = 0, group: string | null = null): ComposerMenu => ({
  kind: 'slash',
  query,
  index,
  group,
});
/**
 * The default -1 is what menuFor gives a fresh mention list: no name is highlighted, so Enter
 * still sends. A slash list starts at 0 instead.
 */
const mention = (query: string, index = -1): ComposerMenu => ({ kind: 'mention', query, index });

it.each<[string, boolean, ComposerMenu]>([
  ['/', true, slash('')],
  ['/go', true, slash('go')],
  ['/go on', true, CLOSED],
  ['/Skill  pdf.read', true, slash('Skill  pdf.read')],
  ['/记账 午饭 30', true, slash('记账 午饭 30')],
  ['hi /go', true, CLOSED],
  ['/go', false, CLOSED],
  ['@', false, mention('')],
  ['write a@b and @An', false, mention('An')],
])('%j before the caret (private: %s) opens %j', (text, isPrivate, menu) =>
  expect(menuFor(text, isPrivate, CLOSED)).toEqual(menu),
);

describe('a key', () => {
  const enter = { key: 'Enter', shiftKey: false, isComposing: false };
  const idle = { menu: CLOSED, entries: 0, isRunning: false, isTouch: false };
  // The last of three entries is highlighted, so Down must wrap: (3 + 3) % 3 = 0. With `entries:
  // 0` the index is cut to -1, and Enter has nothing to pick.
  const three = { ...idle, menu: slash('', 2), entries: 3 };

  it.each([
    ['Enter sends', enter, idle, { type: 'send' }],
    [
      'Enter that confirms a candidate is left alone',
      { ...enter, isComposing: true },
      idle,
      { type: 'none' },
    ],
    ['Enter on a touch screen makes a line', enter, { ...idle, isTouch: true }, { type: 'none' }],
    ['Shift+Enter makes a line', { ...enter, shiftKey: true }, three, { type: 'none' }],
    ['Enter takes the highlighted entry', enter, three, { type: 'pick', index: 2 }],
    ['Enter in an empty list sends', enter, { ...three, entries: 0 }, { type: 'send' }],
    ['Enter in an empty list waits', enter, { ...three, entries: 0, isRunning: true }, { type: 'swallow' }],
    ['Down goes round', { ...enter, key: 'ArrowDown' }, three, { type: 'highlight', index: 0 }],
    ['Up goes up', { ...enter, key: 'ArrowUp' }, three, { type: 'highlight', index: 1 }],
    ['Escape closes', { ...enter, key: 'Escape' }, three, { type: 'close' }],
    ['Enter sends beside names that nobody chose', enter, { ...three, menu: mention('') }, { type: 'send' }],
    [
      'Up chooses the last name',
      { ...enter, key: 'ArrowUp' },
      { ...three, menu: mention('') },
      { type: 'highlight', index: 2 },
    ],
  ])('%s', (_, key, situation, action) => expect(keyAction(key, situation)).toEqual(action));
});

// The last argument adds commands that need the computer, and the language decides which words
// match: "知" finds its entry in "zh" only.
it.each([
  ['/', 'en', false, ['knowledge_base', 'goal']],
  [' /GO ', 'en', false, ['goal']],
  ['knowledge-', 'en', false, ['knowledge_base']],
  ['doc', 'en', false, []],
  ['doc', 'en', true, ['doctor']],
  ['知', 'zh', false, ['knowledge_base']],
  ['知', 'en', false, []],
] as const)('%j in "%s" (computer: %s) finds %j', (text, language, managed, ids) =>
  expect(filterSlashCommands(text, language, managed).map((item) => item.id)).toEqual(ids),
);

describe('taking an entry', () => {
  const [goal] = filterSlashCommands('goal', 'en');
  // Narrows the type for the rows below, and stops the suite while it is being collected if the
  // command is gone.
  if (!goal) throw new Error('There is no goal command.');

  // toMatchObject compares only the fields that a row names, so rows may leave out the caret or
  // the menu.
  it.each([
    ['a command takes the place of the text', goal, { text: '/goal ', caret: 6, menu: CLOSED }],
    [
      'a root lists what belongs to it',
      { ...goal, command: '/tool', capabilityRoot: true },
      { text: '/tool ', menu: slash('tool ') },
    ],
    [
      'a group leaves the text',
      { ...goal, capabilityGroup: 'web' },
      { text: '/go', menu: slash('go', 0, 'web') },
    ],
    [
      'an entry may insert itself',
      { ...goal, insert: () => ({ text: 'x', caret: 1 }) },
      { text: 'x', caret: 1 },
    ],
  ])('%s', (_, item, change) => expect(pickSlashCommand('/go', 3, slash('go'), item)).toMatchObject(change));

  it('puts a name in the place of what was typed', () => {
    const [ann, agent] = readMembers({
      humanMembers: [{ user: { username: 'Ann Lee' } }],
      agentMembers: [{ agentName: 'Scout' }],
    }).list;
    if (!ann || !agent) throw new Error('The members were not read.');
    expect(filterMembers([ann, agent], 'sc')).toEqual([agent]);
    expect(insertMention('hi @an!', 6, ann)).toEqual({ text: 'hi @Ann Lee !', caret: 12, menu: CLOSED });
  });
});

// A blank box counts as empty and gets no line break. Added text that ends in white space joins
// directly, and the box loses its leading spaces.
it.each([
  ['typed', 'new', 'replace', 'new'],
  [' ', 'failed', 'before', 'failed'],
  ['typed', '', 'before', 'typed'],
  ['typed', 'failed', 'before', 'failed\ntyped'],
  ['  typed', '/goal ', 'before', '/goal typed'],
] as const)('into %j goes %j (%s): %j', (text, added, where, result) =>
  expect(insertText(text, added, where)).toBe(result),
);

// Undoes insertText for text put before the rest. "said more" gives undefined, since "said" is no
// longer followed by its line break: the user's words must not be cut.
it.each([
  ['said', 'said', ''],
  ['said\nhello', 'said', 'hello'],
  ['/goal hello', '/goal ', 'hello'],
  ['hello', '', 'hello'],
  ['said more', 'said', undefined],
])('out of %j goes %j: %j', (text, added, result) => expect(removeText(text, added)).toBe(result));
