import { isRecord, recordsIn } from '../../core/records';
import type { LedgerPlace } from './ledgerList';

/** A row of a ledger. */
export interface AccountingEntry extends LedgerPlace {
  id: number | string;
  /** The part of the file in which it stands. */
  sectionKey?: string;
  sectionTitle?: string;
  /** The columns of its table, in their order. */
  headers: readonly string[];
  /** What stands in each column. */
  fields: Readonly<Record<string, unknown>>;
  title?: string;
  /** "entry" for a record. */
  rowKind?: string;
  /** "active" for one that counts. */
  recordStatus?: string;
  /** The assistant lets its own ledger be corrected. */
  editable?: boolean;
  readonlyReason?: string;
  /** What has become of the last edit. */
  patchStatus?: 'patch_pending' | 'patch_applied' | 'patch_failed' | 'patch_conflict' | null;
  patchError?: string | null;
}

export interface EntriesAnswer {
  ok?: boolean;
  entries?: unknown;
  total?: unknown;
  warning?: string;
}

/** The rows of an answer; one that doesn't tell all is a failure. */
export function parseAccountingEntries(answer: EntriesAnswer | null) {
  const { ok, entries, total, warning } = answer ?? {};
  const isWhole = Number.isSafeInteger(total) && Number(total) >= 0;
  if (warning || ok === false || !Array.isArray(entries) || !isWhole)
    throw new Error(warning || 'accounting_entries_unavailable');
  const rows = new Map<string, AccountingEntry>();
  for (const row of recordsIn<AccountingEntry>(entries)) {
    const { id, headers, fields } = row;
    if (rows.has(String(id))) continue;
    rows.set(String(id), {
      ...row,
      headers: Array.isArray(headers) ? [...new Set(headers.map(String))] : [],
      fields: isRecord(fields) ? fields : {},
    });
  }
  return { entries: [...rows.values()], total: Number(total) };
}

export const cellOf = ({ fields }: AccountingEntry, column: string) => String(fields[column] ?? '');

/** A part of a ledger's file, with its table. */
export interface LedgerSection {
  title: string;
  columns: readonly string[];
  rows: readonly AccountingEntry[];
}

/** The parts of which there are rows, in their order. */
export function sectionsOf(entries: readonly AccountingEntry[]): (LedgerSection & { key: string })[] {
  const sections = new Map<string, AccountingEntry[]>();
  for (const entry of entries) {
    const key = entry.sectionKey || 'entries';
    sections.set(key, [...(sections.get(key) ?? []), entry]);
  }
  return [...sections].map(([key, rows]) => {
    const { sectionTitle, headers = [], fields = {} } = rows[0] ?? {};
    return { key, title: sectionTitle || key, columns: headers.length ? headers : Object.keys(fields), rows };
  });
}

/** The standard ledgers that their owner may correct. */
const editableFiles = ['financial', 'classes', 'subscriptions', 'project-costs'].map(
  (name) => `accounting/${name}.md`,
);

/** The columns that can be corrected there, with the names by which they are sent. */
const entryFields = new Map([
  ['date', 'entryDate'],
  ['entry_type', 'entryType'],
  ['title', 'title'],
  ['amount', 'amountText'],
  ['currency', 'currency'],
  ['category', 'category'],
  ['payment_method', 'paymentMethod'],
  ['receiving_account', 'receivingAccount'],
  ['counterparty', 'counterparty'],
  ['note', 'note'],
]);

/** Something secret stood here, which the owner of the file still has. */
const redaction = /\[(?:(?:URL|PATH|WIN_PATH)_)?REDACTED\]/i;

/** In a ledger of its own the assistant takes any column with a plain name. */
const isOwnColumn = (entry: AccountingEntry, column: string) =>
  entry.ownership === 'discovered' &&
  entry.headers.includes(column) &&
  /^\w{1,60}$/.test(column) &&
  !redaction.test(cellOf(entry, column));

/** The name by which a corrected column is sent; none for one that can't be corrected. */
function sentName(entry: AccountingEntry, column: string) {
  if (entry.ownership === 'discovered') return isOwnColumn(entry, column) ? column : undefined;
  return entryFields.get(column);
}

export const isEditPending = ({ patchStatus }: AccountingEntry) => patchStatus === 'patch_pending';

export function canEdit(entry: AccountingEntry) {
  const { ownership, editable, sourceFile = '', rowKind, recordStatus, fields } = entry;
  return (
    rowKind === 'entry' &&
    recordStatus === 'active' &&
    !isEditPending(entry) &&
    (ownership === 'discovered' ? editable === true : editableFiles.includes(sourceFile)) &&
    Object.keys(fields).some((column) => sentName(entry, column))
  );
}

/** What a form shows of a row: the text of each column, by its name. */
type EntryForm = Readonly<Record<string, string>>;

export const formOf = (entry: AccountingEntry): EntryForm =>
  Object.fromEntries(
    Object.keys(entry.fields)
      .filter((column) => entryFields.has(column) || isOwnColumn(entry, column))
      .map((column) => [column, cellOf(entry, column)]),
  );

/** The columns that were changed and may be, as they are sent. */
export const changesIn = (entry: AccountingEntry, form: EntryForm): Record<string, string> =>
  Object.fromEntries(
    Object.entries(form).flatMap(([column, text]) => {
      const name = sentName(entry, column);
      return name && text !== cellOf(entry, column) ? [[name, text]] : [];
    }),
  );

/** A field for dates shows nothing of "3 March", which the assistant may well have written. */
export function fitsDateField(text: string) {
  const date = new Date(text);
  return !text || (!Number.isNaN(date.getTime()) && date.toISOString().slice(0, 10) === text);
}
