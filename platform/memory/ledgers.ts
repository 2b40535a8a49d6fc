/*
 * Keeps accounting rows in memory per space and serves them over routes for status, enabling,
 * summary, listing and editing. The rows of a space are made from samples at the first request
 * that needs them and stay in `kept` from then on. An edit does not touch its row at once: it
 * waits in `patches`, and the first call of ledgerOf after its time is up settles it, so no timer
 * runs. Routes reach the rows through enter or open, and an errand adds a row when a chat text
 * tells of an expense.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Errand } from '../assistant/errands.ts';
import { isChinese } from '../chat/chatWords.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import { type LedgerSample, ledgerSamples } from './ledgerSamples.ts';

const second = 1000;

/**
 * patchStatus is absent until the first edit. patchError is set together with patch_conflict.
 */
interface Row {
  id: number;
  ledgerKey: string;
  ledgerType: string;
  ownership: 'canonical' | 'discovered';
  sourceFile: string;
  sectionKey: string;
  sectionTitle: string;
  headers: string[];
  fields: Record<string, string>;
  editable: boolean;
  readonlyReason?: string | undefined;
  patchStatus?: 'patch_pending' | 'patch_applied' | 'patch_conflict';
  patchError?: string;
}

/**
 * `row` is the kept object itself, so settling the patch changes what the routes return. `at` is a
 * time in milliseconds.
 */
interface Patch {
  row: Row;
  fields: Record<string, string>;
  at: number;
}

/** The columns that go by another name in an edit. */
const columnNames: Record<string, string> = {
  entryDate: 'date',
  entryType: 'entry_type',
  amountText: 'amount',
  paymentMethod: 'payment_method',
  receivingAccount: 'receiving_account',
};

/** Money that was spent: "I spent 38 CNY on lunch today". */
const spent =
  /\b(?:spent|paid)\s+\$?(?<amount>\d+(?:\.\d+)?)\s*(?<currency>[A-Z]{3})?\s+(?:on|for)\s+(?:an? |the )?(?<title>\p{L}+)/iu;
/**
 * Takes the two Han characters right before 花了, since no space marks off the word: 午饭花了38元 gives
 * the title 午饭 and the amount 38. There is no currency group, so carryOut falls back to CNY.
 */
const spentChinese = /(?<title>\p{Script=Han}{2})花了\s*(?<amount>\d+(?:\.\d+)?)\s*元/u;

/**
 * The ledgers of the assistants. An edit is written back after some seconds; the notes of two rows say what becomes of
 * theirs. Who tells the assistant what was spent finds it here.
 */
export const ledgers: Feature = (api, platform) => {
  const { now, clocks, store } = platform;
  const kept = new Map<number, Row[]>();
  const patches = new Set<Patch>();
  let lastId = 5000;

  // Splits the cells at the same separator as the columns and pairs both by position. A missing
  // cell becomes an empty text, and cells beyond the last column are dropped. Ids count on from
  // lastId, so the first row made is 5001.
  function row(sample: LedgerSample, section: LedgerSample['sections'][number], cells: string): Row {
    const { key, discovered = false, readonlyReason } = sample;
    const headers = section.columns.split(' | ');
    const values = cells.split(' | ');
    lastId += 1;
    return {
      id: lastId,
      ...{ ledgerKey: key, ledgerType: key, ownership: discovered ? 'discovered' : 'canonical' },
      sourceFile: `accounting/${key.replaceAll('_', '-')}.md`,
      ...{ sectionKey: section.title.toLowerCase(), sectionTitle: section.title, headers },
      fields: Object.fromEntries(headers.map((header, index) => [header, values[index]?.trim() ?? ''])),
      ...{ editable: discovered, readonlyReason },
    };
  }

  const rowsOf = (samples: readonly LedgerSample[]) =>
    samples.flatMap((sample) =>
      sample.sections.flatMap((section) => section.rows.map((cells) => row(sample, section, cells))),
    );

  /** The rows of a space; none while it has no accounting. */
  function ledgerOf({ id }: Space): Row[] | undefined {
    const samples = ledgerSamples[id];
    // Made once per space: making the rows again would give them new ids and lose their edits. A
    // space without samples gets no list here, so the result stays undefined until it is enabled.
    if (samples && !kept.has(id)) kept.set(id, rowsOf(samples));
    // Goes through the waiting edits of all spaces, not just this one. A Set allows deleting the
    // current item during its own loop.
    for (const patch of patches) {
      if (patch.at > now()) continue;
      patches.delete(patch);
      const { note = '' } = patch.row.fields;
      // The note is read before the new fields go in, so an edit of the note itself cannot change
      // its own outcome. On a conflict the fields stay as they were.
      if (note.startsWith('Resists')) {
        Object.assign(patch.row, { patchStatus: 'patch_conflict', patchError: 'row_hash_not_found' });
      } else {
        Object.assign(patch.row.fields, patch.fields);
        patch.row.patchStatus = 'patch_applied';
      }
    }
    return kept.get(id);
  }

  function enter(c: Context) {
    const { me, space } = platform.enter(c);
    if (space.conversationMode !== 'private_agent') refuse(404, 'This channel does not exist.');
    return { me, space, rows: ledgerOf(space) };
  }

  /** Only the owner sees what stands in the ledgers. */
  function open(c: Context): Row[] {
    const { me, space, rows } = enter(c);
    if (space.ownerId !== me.id) refuse(403, 'Only the owner may see this.');
    // An empty list passes, because ?? reacts to undefined and not to length: enabled without rows
    // is not the same as disabled.
    return rows ?? refuse(409, 'Accounting is not enabled here.', 'accounting_disabled');
  }

  const base = '/private-agent-channels/:space/accounting';

  api.get(`${base}/status`, (c) => {
    const { space, rows } = enter(c);
    const owner = store.people.find(({ id }) => id === space.ownerId);
    return done(c, null, {
      enabled: !!rows,
      enabledLedgers: rows ? ['financial', 'subscriptions', 'reading', 'resources'] : [],
      languagePreference: owner?.language ?? 'en',
    });
  });

  api.post(`${base}/enable`, (c) => {
    const { space, rows } = enter(c);
    if (rows) return done(c, null, { skipped: true, reason: 'already_enabled' });
    // The empty list is what marks a space as enabled. Spaces with samples do not get this far, as
    // enter has already filled their rows.
    kept.set(space.id, []);
    return done(c);
  });

  api.get(`${base}/entries/summary`, (c) => {
    const rows = open(c);
    const samples = ledgerSamples[Number(c.req.param('space'))] ?? [];
    const groups = new Map<string, object & { count: number }>();
    for (const { ledgerKey, ledgerType, ownership, sourceFile } of rows) {
      // The group is built anew for each row with the count raised by one, so three rows of one
      // file give 1, 2, 3. A Map keeps the place of a key that is set again, so groups stay in the
      // order of their first rows.
      const count = (groups.get(sourceFile)?.count ?? 0) + 1;
      const description = samples.find(({ key }) => key === ledgerKey)?.description;
      const group = { ledgerKey, ledgerType, ownership, sourceFile, description, count };
      groups.set(sourceFile, group);
    }
    return done(c, null, { ledgerGroups: [...groups.values()], total: rows.length });
  });

  const record = ({ fields, ...row }: Row) => ({
    ...{ ...row, fields, title: fields.title },
    ...{ rowKind: 'entry', recordStatus: 'active' },
  });

  api.get(`${base}/entries`, (c) => {
    const { limit = '50', offset = '0', ledger_key, ownership, entry_ids } = c.req.query();
    // Ids win over the other two filters: "5001,5003" picks those rows from any ledger. Without
    // ids both ledger_key and ownership must match, so leaving one out finds nothing.
    const ids = entry_ids?.split(',').map(Number);
    const found = open(c).filter((row) =>
      ids ? ids.includes(row.id) : row.ledgerKey === ledger_key && row.ownership === ownership,
    );
    const entries = found.slice(Number(offset), Number(offset) + Number(limit)).map(record);
    return done(c, null, { entries, total: found.length });
  });

  api.patch(`${base}/entries/:entry`, async (c) => {
    const row =
      open(c).find(({ id }) => id === Number(c.req.param('entry'))) ?? refuse(404, 'There is no such row.');
    // Once the edit is settled, as applied or as a conflict, the row can be edited again.
    if (row.patchStatus === 'patch_pending')
      refuse(409, 'An edit of this row is under way.', 'patch_pending');
    const { fields = {} } = await bodyOf<{ fields: Record<string, string> }>(c);
    // An edit says entryDate where the row has date. Without the translation the edit would add a
    // new field beside the column; names that are not in the table pass unchanged.
    const changes = Object.entries(fields).map(([name, text]) => [columnNames[name] ?? name, text]);
    const isUnanswered = row.fields.note?.startsWith('Unanswered');
    row.patchStatus = 'patch_pending';
    // Infinity is later than any time that ledgerOf compares it with, so such a row stays pending.
    // Other edits are due 5000 ms from now.
    const at = isUnanswered ? Number.POSITIVE_INFINITY : now() + 5 * second;
    patches.add({ row, fields: Object.fromEntries(changes), at });
    return done(c);
  });

  const bookkeeping: Errand = {
    word: /\b(spent|paid)\s.*\d|花了\s*\d/i,
    async carryOut({ space, text, report, pause }) {
      const rows = ledgerOf(space);
      const isChineseText = isChinese(text);
      const { title, amount, currency } = (isChineseText ? spentChinese : spent).exec(text)?.groups ?? {};
      // Ends without a report or an answer when accounting is off or the text names no title or
      // amount.
      if (!rows || !title || !amount) return;
      report(isChineseText ? '正在记入账本' : 'Writing it into the ledger');
      await pause();
      const section = {
        title: isChineseText ? '新记录' : 'New',
        columns: 'date | entry_type | title | amount | currency',
        rows: [],
      };
      const today = clocks.of(space.ownerId).read(now()).slice(0, 10);
      const unit = currency ?? (isChineseText ? 'CNY' : 'USD');
      const cells = [today, 'expense', title, amount, unit];
      // The newest row goes first. `rows` is still the kept list after the pause, since `kept`
      // takes a list just while a space has none. Title, amount and unit cannot contain the
      // separator, so row splits the joined cells back correctly.
      rows.unshift(row({ key: 'financial', sections: [] }, section, cells.join(' | ')));
      return isChineseText ? `已记账：${title} ${amount} 元。` : `Noted: ${amount} ${unit} for ${title}.`;
    },
  };
  platform.errands.push(bookkeeping);
};
