/*
 * Checks the rules of the ledgers without a server or a screen: the tests hand plain objects to
 * functions that only compute. They follow a row through its life, though not in that order: an
 * answer is parsed, its rows are grouped into sections, a row is judged editable or not, its form
 * is filled and the changes are gathered. The list of ledgers is tested apart from the rows.
 */
import { expect, test } from 'vitest';
import {
  type AccountingEntry,
  canEdit,
  changesIn,
  fitsDateField,
  formOf,
  parseAccountingEntries,
  sectionsOf,
} from './entries';
import { buildLedgerList } from './ledgerList';

/**
 * The keys of the names table in `ledgerList`, in the same order, without the two that are hidden
 * there, `self_correction` and `resources`. A ledger added to that table has to be added here too.
 */
const standard = [
  ...['financial', 'classes', 'subscriptions', 'project_costs', 'reading', 'daily_review', 'health'],
  ...['nutrition', 'todos', 'ideas', 'bugs', 'digital_assets', 'contacts'],
];

test('the standard ledgers keep their order, and whatever else there is follows', () => {
  // "reading" is expected already, so it keeps its place in the map and merely stops being a
  // placeholder. "wine" is new and goes to the end, while "resources" is hidden and dropped at
  // this step.
  const status = { enabled: true, enabledLedgers: ['reading', 'resources', 'wine'] };
  const list = buildLedgerList(status, [
    { ledgerKey: 'pets', ownership: 'discovered', count: 4 },
    { ledgerKey: 'resources', ownership: 'canonical', count: 2 },
    { ledgerKey: 'financial', ownership: 'canonical', count: 9 },
  ]);
  // "resources" still comes last, because a group from the summary isn't filtered. "financial"
  // stays first although its group came last: setting a key again doesn't move it in a map.
  expect(list.map(({ key }) => key)).toEqual([...standard, 'wine', 'discovered:pets', 'resources']);
  // A count comes only from a group, so the ledgers known from the status alone have none.
  expect(list.filter(({ isPlaceholder }) => !isPlaceholder).map(({ key, count }) => [key, count])).toEqual([
    ['financial', 9],
    ['reading', undefined],
    ['wine', undefined],
    ['discovered:pets', 4],
    ['resources', 2],
  ]);
  expect(buildLedgerList({ enabled: false })).toEqual([]);
});

/**
 * Passes every condition of `canEdit`, so that a case can break one of them at a time. `source` is
 * the one column here that has no name for sending.
 */
const entry = (more: Partial<AccountingEntry> = {}): AccountingEntry => ({
  id: 7,
  ownership: 'canonical',
  sourceFile: 'accounting/financial.md',
  rowKind: 'entry',
  recordStatus: 'active',
  headers: [],
  fields: { date: '2026-11-28', amount: 24, source: 'card' },
  ...more,
});
/**
 * The headers are taken from the fields because a column of a discovered ledger must be among them
 * to be corrected.
 */
const own = (fields: AccountingEntry['fields'], more: Partial<AccountingEntry> = {}) =>
  entry({ ownership: 'discovered', editable: true, headers: Object.keys(fields), fields, ...more });

// The lower-case mark in the link counts as redacted, since the pattern ignores case. The unusual
// names each fail the pattern for plain ones: a hyphen, characters outside of `\w`, and 61
// characters where 60 are allowed.
test.each<[string, AccountingEntry, boolean]>([
  ['a record', entry(), true],
  ['one whose last edit failed', entry({ patchStatus: 'patch_failed' }), true],
  ['one that is being edited', entry({ patchStatus: 'patch_pending' }), false],
  ['a sum', entry({ rowKind: 'summary' }), false],
  ['one that was struck out', entry({ recordStatus: 'deleted' }), false],
  ['one of another file', entry({ sourceFile: 'accounting/reading.md' }), false],
  ['one without a column that can be sent', entry({ fields: { source: 'card' } }), false],
  ['a row of the assistant’s own ledger', own({ hive: 'Linden' }), true],
  ['one that it protects', own({ hive: 'Linden' }, { editable: false }), false],
  ['one with secrets alone', own({ link: 'See [url_redacted]' }), false],
  ['one with unusual columns alone', own({ 'honey-kg': '9', 蜂箱: 'Linden', ['x'.repeat(61)]: '' }), false],
])('%s can be corrected: %s', (_, row, expected) => {
  expect(canEdit(row)).toBe(expected);
});

test('only what was changed is sent, by the names that the ledger has for it', () => {
  const row = entry();
  // The number 24 becomes the text "24", and comparing with that same text is what keeps an
  // untouched form from sending anything.
  expect(formOf(row)).toEqual({ date: '2026-11-28', amount: '24' });
  expect(changesIn(row, formOf(row))).toEqual({});
  expect(changesIn(row, { date: '2026-11-28', amount: '42' })).toEqual({ amountText: '42' });

  const hive = own({ hive: 'Linden', note: '[REDACTED]' });
  // The redacted note is shown, as `note` is a column of the standard ledgers, but it isn't sent:
  // in a discovered ledger `sentName` refuses it, whatever was typed over it.
  expect(formOf(hive)).toEqual({ hive: 'Linden', note: '[REDACTED]' });
  expect(changesIn(hive, { hive: 'Elder', note: 'typed over' })).toEqual({ hive: 'Elder' });
});

// "2026" is a valid date, but reads back as "2026-01-01" and so differs from the text. 31 February
// is either refused or rolled over into March, depending on the engine; both give false.
test.each([
  ['2026-11-28', true],
  ['', true],
  ['30 November', false],
  ['2026', false],
  ['2026-02-31', false],
])('a date field can show "%s": %s', (text, expected) => {
  expect(fitsDateField(text)).toBe(expected);
});

// An empty message stands for an answer that is accepted. A warning fails even an answer that is
// otherwise whole, and becomes the message itself.
test.each([
  [{ entries: [], total: 0 }, ''],
  [{ entries: [], total: 1.5 }, 'accounting_entries_unavailable'],
  [{ entries: null, total: 0 }, 'accounting_entries_unavailable'],
  [{ entries: [], total: 0, warning: 'The computer sleeps.' }, 'The computer sleeps.'],
  [null, 'accounting_entries_unavailable'],
])('the answer %j fails with "%s"', (answer, message) => {
  const parse = () => parseAccountingEntries(answer);
  if (message) expect(parse).toThrow(message);
  else expect(parse()).toEqual({ entries: [], total: 0 });
});

test('a broken row harms no other, and a row that comes twice shows once', () => {
  // The ids 7 and "7" are one row, as they are compared as text, and the first one wins. Row 8 has
  // no headers, so its column is taken from its fields.
  const rows = [null, { id: 7, fields: null }, { id: '7' }, { id: 8, sectionKey: 'may', fields: { a: 1 } }];
  const { entries } = parseAccountingEntries({ entries: rows, total: 4 });
  expect(sectionsOf(entries).map(({ title, columns, rows }) => [title, columns, rows.length])).toEqual([
    ['entries', [], 1],
    ['may', ['a'], 1],
  ]);
});
