/** A ledger as its file has it. A row is its cells in the order of the columns. */
export interface LedgerSample {
  key: string;
  /** The assistant has set it up itself. */
  discovered?: boolean;
  description?: string;
  /**
   * Columns and rows are strings with a vertical bar between the cells. The samples give each row
   * as many cells as there are columns, so an empty last cell still leaves the separator at the
   * end.
   */
  sections: { title: string; columns: string; rows: readonly string[] }[];
  /** Nobody may correct it here, for this reason. */
  readonlyReason?: string;
}

/**
 * expenses builds its rows in this order, so a change of the columns needs the same change there
 * and in the written rows.
 */
const moneyColumns = 'date | entry_type | title | amount | currency | category | payment_method | note';

/**
 * Title, amount, currency and category only; expenses adds the other cells.
 */
const bought = [
  'Linen for the shades | 312.40 | USD | material',
  'Lunch with Theo | 24.00 | USD | food',
  'Brass fittings | 88.90 | USD | material',
  'Jars for the honey | 41.20 | USD | bees',
  'Parcels to Lisbon | 38.90 | USD | shipping',
  'Photographer, half a day | 240.00 | USD | services',
  'Sugar for the hives | 17.60 | USD | bees',
];

/** `count` expenses, one a day; the last is the newest and stands first. */
const expenses = (count: number) =>
  Array.from({ length: count }, (_, index) => {
    // Month 10 is November, as months count from zero. Date.UTC carries days below 1 into earlier
    // months: index 27 gives 2026-11-01, index 28 gives 2026-10-31, and the last of 119 gives
    // 2026-08-02. UTC keeps toISOString from moving the day.
    const day = new Date(Date.UTC(2026, 10, 28 - index)).toISOString().slice(0, 10);
    // The seven purchases repeat, so index 7 is linen again.
    const [title, amount, currency, category] = (bought[index % bought.length] ?? '').split(' | ');
    // Indexes 0, 3, 6 and so on are paid in cash. The empty string at the end keeps the note
    // column.
    return [day, 'expense', title, amount, currency, category, index % 3 ? 'card' : 'cash', ''].join(' | ');
  });

/**
 * Rows don't share one order or date form: the inspections run from newest to oldest, the reading
 * list the other way, and one expense has “30 November” for its date.
 */
const english: readonly LedgerSample[] = [
  {
    key: 'financial',
    sections: [
      {
        title: 'November',
        columns: moneyColumns,
        rows: [
          '2026-11-30 | income | Three arc lamps, Atelier Sol | 444.00 | USD | sales | transfer | Paid within a day',
          '30 November | expense | Second batch of smoked glass | 126.50 | USD | material | card | The date is as it was said',
        ],
      },
      { title: 'Before', columns: moneyColumns, rows: expenses(119) },
    ],
  },
  {
    key: 'subscriptions',
    sections: [
      {
        title: 'Running',
        columns: 'title | amount | currency | billing_cycle | next_due_date | auto_renew | note',
        rows: [
          'Drawing program | 22.99 | USD | monthly | 2026-12-14 | yes | Resists: this one ends in a conflict',
          'Photo archive | 9.90 | USD | monthly | 2026-12-03 | yes | Unanswered: nobody writes this one back',
          'Beekeepers’ letter | 36.00 | USD | yearly | 2027-04-01 | no | ',
        ],
      },
    ],
  },
  {
    key: 'reading',
    sections: [
      {
        title: 'This year',
        columns: 'date | title | status | note',
        rows: [
          '2026-10-02 | In Praise of Shadows | finished | For the text of the spring catalogue',
          '2026-11-19 | Honeybee Democracy | reading | ',
        ],
      },
    ],
    readonlyReason: 'Ask Weni to change this ledger: its file has a layout of its own.',
  },
  {
    key: 'hives',
    discovered: true,
    description: 'What was seen and done at the bee hives',
    sections: [
      {
        title: 'Inspections',
        columns: 'date | hive | brood | honey_kg | done | keeper_link',
        rows: [
          '2026-09-27 | Linden | six frames | 14.5 | Fed two litres of syrup | [URL_REDACTED]',
          '2026-09-27 | Elder | four frames | 9 | Narrowed the entrance | [URL_REDACTED]',
          '2026-08-15 | Linden | eight frames | 21 | Took eleven jars | [URL_REDACTED]',
        ],
      },
    ],
  },
];

/**
 * Cells are in Chinese, but column names and entry types stay as in the English ledgers.
 */
const chinese: readonly LedgerSample[] = [
  {
    key: 'financial',
    sections: [
      {
        title: '十一月',
        columns: moneyColumns,
        rows: [
          '2026-11-29 | expense | 登山鞋 | 468.00 | CNY | 徒步 | 支付宝 | ',
          '2026-11-27 | expense | 午饭 | 38.00 | CNY | 餐饮 | 支付宝 | ',
        ],
      },
    ],
  },
];

/** By the id of the space. The others have no accounting yet. */
export const ledgerSamples: Record<number, readonly LedgerSample[]> = { 11: english, 14: chinese };
