/*
 * Checks the rules behind the catalogue without drawing anything: reading a report, its freshness,
 * searching, paging, grouping, naming, and the commands that the "/" menu makes of it. A fixed
 * clock and a few small builders supply the data, and the snapshots pass through the real
 * validation, so the later tests rest on the rules checked first. Most tables hold pairs on both
 * sides of a limit. Whoever moves such a limit has to move both rows.
 */
import { expect, test } from 'vitest';
import { pickSlashCommand } from '../../chat/model/composerInput';
import { buildLedgerList } from '../../memory/ledgers/ledgerList';
import { catalogCommandSuggestions } from './catalogCommands';
import { accountingCommandSuggestions } from './ledgerCommands';
import { readSkillText } from './skillText';
import { skillSourceLabel } from './skillWords';
import {
  filterCatalogItems,
  isCatalogSnapshotFresh,
  paginateCatalog,
  type RuntimeCatalogItem,
  validateCatalogSnapshot,
} from './snapshot';
import { groupAvailableTools, toolGroupOf } from './toolGroups';
import { toolDescription, toolLabel } from './toolWords';

/**
 * Passed to the functions as the present time, so that no result depends on the day the tests run.
 */
const now = Date.parse('2027-01-01T12:00:00Z');
const minutesAgo = (minutes: number) => new Date(now - minutes * 60_000).toISOString();

/**
 * A tool or skill that passes every check; a test names only what should differ. `more` is spread
 * last and therefore wins, even over the id.
 */
const item = (id: string, more: Partial<RuntimeCatalogItem> = {}): RuntimeCatalogItem => ({
  ...{ id, commandName: id, name: id, description: `About ${id}`, source: 'core' },
  ...{ available: true, candidate: true, reason: null, ...more },
});
/**
 * Takes plain objects, so that broken items can be sent too. The revision is 64 small letters, a
 * form that validation accepts.
 */
const report = (items: readonly object[], more = {}) => ({
  ...{ items, revision: 'a'.repeat(64), observedAt: minutesAgo(1), stale: false, ...more },
});
/**
 * Throws if the test data breaks a rule, so a faulty item fails at once and not as an odd result
 * later.
 */
const snapshot = (...items: RuntimeCatalogItem[]) => validateCatalogSnapshot(report(items));

test('a report is taken whole, without what nobody asked for', () => {
  // 8192 letters are still allowed in a name; the table below has the first length that is not.
  const known = item('read', { name: 'x'.repeat(8192), pluginId: 'kovalo' });
  const sent = report([{ ...known, secret: 1 }], { observedAt: null, status: 'synced' });
  // The unknown fields `secret` and `status` must be gone, while a time of `null` and a plug-in id
  // stay.
  expect(validateCatalogSnapshot(sent)).toEqual(report([known], { observedAt: null }));
});

// Each row spoils one thing in a report that would otherwise pass. A missing time or reason is
// refused although `null` is allowed for both: the sender has to say that it doesn't know.
test.each([
  ['too many items', report(Array.from({ length: 4097 }, (_, index) => item(`t${index}`)))],
  ['an id twice', report([item('read'), item('read')])],
  ['an id that begins with "_"', report([item('_read')])],
  ['a revision in capitals', report([], { revision: 'A'.repeat(64) })],
  ['a missing time', report([], { observedAt: undefined })],
  ['a missing reason', report([{ ...item('read'), reason: undefined }])],
  ['a candidate that may not work', report([item('read', { available: null })])],
  ['a name that is too long', report([item('read', { name: 'x'.repeat(8193) })])],
  ['a null among the items', report([null as unknown as object])],
  ['no list', null],
])('a report with %s is refused', (_, data) => {
  // One bad item refuses the whole report, and the message is the same for every cause.
  expect(() => validateCatalogSnapshot(data)).toThrow('catalog_schema_invalid');
});

// A report is fresh up to and including 15 minutes, and may lie up to 5 minutes ahead for clocks
// that disagree. The rows with .001 are 60 milliseconds past each limit.
test.each([
  [{}, true],
  [{ observedAt: minutesAgo(15) }, true],
  [{ observedAt: minutesAgo(15.001) }, false],
  [{ observedAt: minutesAgo(-5) }, true],
  [{ observedAt: minutesAgo(-5.001) }, false],
  [{ observedAt: null }, false],
  [{ revision: null }, false],
  [{ stale: true }, false],
])('a report with %j is fresh: %s', (more, isFresh) => {
  expect(isCatalogSnapshotFresh(validateCatalogSnapshot(report([], more)), now)).toBe(isFresh);
});

test('items are found in each of their texts, and come in pages', () => {
  // The first item differs from the second in its source, so only a search through sources can
  // tell them apart.
  const skills = snapshot(
    item('a', { source: 'openclaw-Extra' }),
    item('b', { available: null, candidate: false }),
  );
  const found = (query: string, candidatesOnly = false) =>
    filterCatalogItems(skills, query, { candidatesOnly, now }).map(({ id }) => id);
  // The query is trimmed and its case ignored. An empty one finds everything, unless only
  // candidates are wanted, which drops the second item.
  expect([found(' EXTRA '), found(''), found('', true)]).toEqual([['a'], ['a', 'b'], ['a']]);
  // 41 items make pages of 20, 20 and 1. Page 7 is pulled back to the last one, index 2, and page
  // -1 to the first.
  const pages = [0, 7, -1].map((page) => paginateCatalog(Array(41).fill(0), page));
  expect(pages.map(({ page, count, items }) => [page, count, items.length])).toEqual([
    [0, 3, 20],
    [2, 3, 1],
    [0, 3, 20],
  ]);
});

// The order of the rules shows here: a mail tool counts as mail even when a plug-in brings it, and
// a goal tool keeps its purpose in the same way. Other plug-in tools go by plug-in, with "unknown"
// where no name is given. "reader" stays under other tools, so an id that merely begins like a
// known one isn't enough.
test.each([
  [item('kovalo_email_read', { source: 'plugin:mail' }), 'email', 'Email'],
  [item('x', { source: 'plugin' }), 'plugin:unknown', 'Plugin tools'],
  [item('x', { source: 'plugin/WorkBoard' }), 'plugin:WorkBoard', 'Workboard'],
  [item('x', { source: 'plugin', pluginId: 'tavily' }), 'plugin:tavily', 'tavily'],
  [item('kovalo_goal', { source: 'plugin:kovalo', pluginId: 'kovalo' }), 'goals', 'Goals'],
  [item('recall_notes'), 'meetings', 'Meetings'],
  [item('code_execution', { source: '' }), 'files', 'Files'],
  [item('reader'), 'other', 'Other tools'],
])('%j belongs to %s', (tool, id, label) => {
  // Only the id and the English label are pinned down; the Chinese one just has to be there.
  expect(toolGroupOf(tool)).toMatchObject({ id, label: [label, expect.any(String)] });
});

test('tools that nobody can pick are only counted, whatever is searched for', () => {
  const reason = 'disabled' as const;
  // Eight tools, of which three can be picked. The two for sessions, the one for conversations,
  // the disabled one and the one that is no candidate make up the five hidden.
  const tools = snapshot(
    ...[
      item('tts'),
      item('web_fetch'),
      item('image_generate'),
      item('session_status'),
      item('sessions_list'),
    ],
    ...[item('conversations_send'), item('exec', { reason }), item('edit', { candidate: false })],
  );
  // Gives the ids group by group, with the number left out.
  const listed = (search: string, at = now) => {
    const { groups, hiddenCount } = groupAvailableTools(tools, search, at);
    return [groups.map(({ items }) => items.map(({ id }) => id)), hiddenCount];
  };
  expect(listed('')).toEqual([[['tts', 'image_generate'], ['web_fetch']], 5]);
  // Tools are found by their Chinese label too, and the space at the end doesn't matter. The count
  // stays at 5: tools that merely don't match the search aren't counted as hidden.
  expect(listed('生成语音 ')).toEqual([[['tts']], 5]);
  // An hour later the report is 61 minutes old, so all eight tools count as hidden.
  expect(listed('', now + 3_600_000)).toEqual([[], 8]);
});

test('tools and sources have names in both languages', () => {
  expect(toolLabel(item('tts'), 'zh')).toBe('生成语音');
  // Every plain object inherits a `toString`, so a careless lookup in a table of labels would find
  // a function here instead of falling back to the word itself.
  expect(toolLabel(item('toString', { name: '' }))).toBe('toString');
  expect(toolDescription(item('read'), 'zh')).toBe('读取文件内容');
  // The translation belongs to the built-in tool. One of the same name from another source keeps
  // its own description.
  expect(toolDescription(item('read', { source: 'kovalo' }), 'zh')).toBe('About read');
  // A withheld description must not be covered up by the translation.
  expect(toolDescription(item('read', { description: '[content withheld]' }), 'zh')).toBe(
    '[content withheld]',
  );
  // Spaces and case are ignored for a known source; an unknown one loses its prefix and keeps the
  // rest as its name.
  const sources = ['OpenClaw-Managed ', 'openclaw_Team', ' '].map((source) => skillSourceLabel(source)[0]);
  expect(sources).toEqual(['Installed Skills', 'Team', 'Unknown source']);
});

/**
 * Mixed on purpose: two tools by purpose, one for mail and two of one plug-in, so that single
 * entries and folded groups both occur.
 */
const tools = snapshot(
  ...[item('read'), item('kovalo_email_read'), item('cards', { source: 'plugin:board' })],
  ...[item('move', { source: 'plugin:board' }), item('write')],
);
/**
 * The second skill has a command name that can't be typed as one, which the test of chosen skills
 * needs.
 */
const skills = snapshot(item('weather'), item('天气', { id: 'tianqi', commandName: '天气' }));

// "Skill wea" offers nothing: the kind must be in small letters once a name follows, while a lone
// "/SK" is matched in any case. In an opened group the way back stays even where no tool matches,
// as "wri" in the group of the plug-in shows.
test.each<[string, string | null, string[]]>([
  ['', null, ['openclaw-skill', 'openclaw-tool']],
  ['/SK', null, ['openclaw-skill']],
  ['x', null, []],
  ['Skill wea', null, []],
  ['skill wea', null, ['openclaw-skill-weather']],
  [
    'tool ',
    null,
    ['openclaw-tool-read', 'openclaw-tool-write', 'openclaw-group-email', 'openclaw-group-plugin:board'],
  ],
  ['tool ', 'plugin:board', ['openclaw-tool-back', 'openclaw-tool-cards', 'openclaw-tool-move']],
  ['tool wri', 'plugin:board', ['openclaw-tool-back']],
])('"/%s" in the group %s offers %j', (query, group, ids) => {
  expect(catalogCommandSuggestions(query, { skills, tools }, now, group).map(({ id }) => id)).toEqual(ids);
  // Without catalogues there is nothing at all, not even the way back out of a group.
  expect(catalogCommandSuggestions(query, { skills: undefined, tools: undefined }, now, group)).toEqual([]);
});

// The numbers are the caret before and after; 15 is the length of "/skill weather ". In the third
// row the caret stands inside "weath", so "ath" is replaced along with "we". In the fourth nothing
// is typed before the caret, so "please" is kept as part of the request. The last row leaves text
// and caret alone, because the name can't be typed.
test.each([
  ['/skill wea', 10, 'weather', '/skill weather ', 15],
  ['/skill we please', 9, 'weather', '/skill weather please', 15],
  ['/skill weath please', 9, 'weather', '/skill weather please', 15],
  ['/skill please compare', 7, 'weather', '/skill weather please compare', 15],
  ['/skill 发票请整理', 7, 'weather', '/skill weather 发票请整理', 15],
  ['/skill ', 7, 'tianqi', '/skill ', 7],
])('a skill chosen in "%s" at %i makes it "%s"', (text, caret, id, after, caretAfter) => {
  const offered = catalogCommandSuggestions('skill ', { skills, tools }, now);
  const chosen = offered.find((entry) => entry.id === `openclaw-skill-${id}`);
  // Goes through the composer's own function for a chosen entry, so the way from the entry's
  // `insert` to the closed menu is covered too.
  expect(chosen && pickSlashCommand(text, caret, { kind: 'closed' }, chosen)).toEqual({
    ...{ text: after, caret: caretAfter, menu: { kind: 'closed' } },
  });
});

test('ledgers are offered by any of their names, and written with the Chinese one', () => {
  // The blank key must not become a ledger.
  const status = { enabled: true, enabledLedgers: ['reading', ' '] };
  const wine = { ledgerKey: 'wine', ownership: 'discovered', description: 'x'.repeat(2000) };
  // "two\nlines" is a ledger of its own, but its name would break the command in two, so it is
  // missing from every list below.
  const groups = buildLedgerList(status, [wine, { ledgerKey: 'two\nlines', ownership: 'discovered' }]);
  const offered = (query: string, language: 'en' | 'zh' = 'en', more = {}) =>
    accountingCommandSuggestions(query, { ...status, ...more }, groups, language).map(
      ({ command }) => command,
    );
  expect(offered('')).toEqual(['/accounting']);
  // With Chinese as the language the root entry begins with "记账", which "acc" doesn't.
  expect(offered('acc', 'zh')).toEqual([]);
  expect(offered('Accounting ')).toEqual(['/accounting 阅读', '/accounting wine']);
  // Found by its English name or key, but written with the Chinese name, and under the command
  // word of the chosen language.
  expect(offered('accounting READ', 'zh')).toEqual(['/记账 阅读']);
  expect(offered('', 'en', { enabled: false })).toEqual([]);
  // Accounting is on but no ledger is named, so not even the root entry is offered.
  expect(
    accountingCommandSuggestions('', { enabled: true }, buildLedgerList({ enabled: true }), 'en'),
  ).toEqual([]);
  const [entry] = accountingCommandSuggestions('accounting wine', status, groups, 'en');
  // The description sent has 2000 letters and is cut.
  expect(entry?.descriptionEn).toHaveLength(1024);
});

// `null` stands for a text that is withheld, `undefined` for an answer that must be refused.
// Refused are an answer for another revision, one without details and one that is too long: 90,000
// of these characters take 270,000 bytes in UTF-8.
test.each([
  [{ revision: 'r', detail: { status: 'ready', body: 'Text' } }, 'Text'],
  [{ revision: 'r', detail: { status: 'withheld' } }, null],
  [{ revision: 'old', detail: { status: 'ready', body: 'Text' } }, undefined],
  [{ revision: 'r', detail: { status: 'ready', body: '字'.repeat(90_000) } }, undefined],
  [{ revision: 'r', detail: null }, undefined],
])('the text of a skill in %j is read', (answer, text) => {
  // Compared with `undefined` and not just tested for truth, because `null` is a proper result.
  if (text === undefined) expect(() => readSkillText(answer, 'r')).toThrow('catalog_detail_invalid');
  else expect(readSkillText(answer, 'r')).toBe(text);
});
