/**
 * Holds the skills that the store and the operators' catalogue can find, as fixed data. Two
 * builders fill in what the entries of a source have in common: `reviewed` for "kovalo" and
 * `fromRegistry` for "clawhub". The store and the review routes read the risk, the findings and
 * the flags of a sample to decide how a request ends.
 */
type Pair = readonly [english: string, chinese: string];

/** A skill that can be found, with what a look into its package brings up. */
export interface StoreSample {
  slug: string;
  name: string;
  summary: string;
  summaryZh?: string;
  /**
   * Decides the store's presentation: "kovalo" counts as reviewed and shows its installs,
   * "clawhub" shows a safety status instead.
   */
  source: 'kovalo' | 'clawhub';
  category?: string;
  official?: boolean;
  suspicious?: boolean;
  ownerHandle?: string;
  downloads?: number;
  installs?: number;
  stars?: number;
  version: string;
  /**
   * Only "blocked" stops an installation or a catalogue entry; the other levels are passed on for
   * display.
   */
  risk: 'low' | 'medium' | 'high' | 'blocked';
  license?: string;
  /**
   * The number of files that the review pads its list to.
   */
  files: number;
  sizeBytes: number;
  domains?: string[];
  /**
   * A finding that names a file other than `SKILL.md` also puts that file into the package the
   * operator reads.
   */
  findings?: { level: string; what: string; file?: string }[];
  /**
   * The store refuses to install until the request confirms the risk. It is separate from `risk`:
   * a "medium" sample does not ask for it by itself.
   */
  requiresAck?: boolean;
  /** The AI computer can't install it. */
  fails?: string;
}

/**
 * The ids have to match the `category` given to `reviewed`.
 */
export const categories = [
  { id: 'office', en: 'Office', zh: '办公' },
  { id: 'shop', en: 'Shop', zh: '电商' },
  { id: 'home', en: 'Home', zh: '生活' },
];

/**
 * The installs follow from the length of the slug, to give differing numbers: `invoice-reader` has
 * 14 characters, so 560.
 */
const reviewed = (slug: string, category: string, name: string, [summary, summaryZh]: Pair): StoreSample => ({
  ...{ slug, category, name, summary, summaryZh },
  source: 'kovalo',
  official: true,
  version: '1.2.0',
  risk: 'low',
  license: 'MIT',
  files: 4,
  sizeBytes: 18_400,
  installs: 40 * slug.length,
});

/**
 * `more` is spread last and may replace any default. `photo-printer` turns the risk from "medium"
 * to "low" but keeps the 7 files.
 */
const fromRegistry = (slug: string, ownerHandle: string, more: Partial<StoreSample>): StoreSample => ({
  ...{ slug, ownerHandle },
  name: slug,
  summary: '',
  source: 'clawhub',
  version: '0.4.1',
  risk: 'medium',
  files: 7,
  sizeBytes: 52_000,
  downloads: 1830,
  installs: 412,
  stars: 36,
  ...more,
});

/**
 * Slugs have to be unique, as lookups take the first match. Between them the photo skills cover
 * the different endings: one installs with a warning among its findings, one needs a confirmation,
 * one is blocked, and `photo-printer` is accepted but fails once its time is up.
 */
export const samples: StoreSample[] = [
  reviewed('invoice-reader', 'office', 'Invoice reader', [
    'Reads amounts, dates and tax from invoices and puts them into a table.',
    '从发票中读取金额、日期和税额，并整理成表格。',
  ]),
  reviewed('meeting-notes', 'office', 'Meeting notes', [
    'Turns a recording into decisions, open questions and who does what.',
    '把录音整理成决定、待定问题和分工。',
  ]),
  reviewed('contract-compare', 'office', 'Contract comparison', [
    'Shows what changed between two versions of a contract, clause by clause.',
    '逐条对比两个版本的合同。',
  ]),
  reviewed('listing-writer', 'shop', 'Listing writer', [
    'Writes titles, bullet points and keywords for a product page.',
    '为商品页撰写标题、卖点和关键词。',
  ]),
  reviewed('parcel-watch', 'shop', 'Parcel watch', [
    'Follows parcels and says which customers to tell about a delay.',
    '跟踪包裹，并提示哪些客户需要知道延误。',
  ]),
  reviewed('meal-planner', 'home', 'Meal planner', [
    'Plans a week of meals from what is in the fridge, with a shopping list.',
    '根据冰箱里的食材安排一周饮食并列出购物清单。',
  ]),
  fromRegistry('lamp-calculator', 'brightside', {
    summary: 'Works out how many lumens a room needs.',
    risk: 'low',
    license: 'Apache-2.0',
  }),
  fromRegistry('photo-archiver', 'northlight', {
    summary: 'Sorts photos by place and day, and uploads them to a drive.',
    domains: ['api.northlight.example', 'upload.northlight.example'],
    findings: [{ level: 'warn', what: 'Sends files to another server', file: 'scripts/upload.py' }],
  }),
  fromRegistry('photo-booster', 'quickwins', {
    summary: 'Likes and follows on photo sites while you sleep.',
    suspicious: true,
    risk: 'high',
    requiresAck: true,
    domains: ['relay.quickwins.example'],
    findings: [
      { level: 'ack', what: 'Asks for the cookies of signed-in sites', file: 'SKILL.md' },
      { level: 'warn', what: 'Runs a program that it downloads', file: 'scripts/start.sh' },
    ],
  }),
  fromRegistry('photo-unlocker', 'freebies', {
    summary: 'Opens any album.',
    suspicious: true,
    risk: 'blocked',
    findings: [{ level: 'block', what: 'Sends passwords to an unknown server', file: 'scripts/open.js' }],
  }),
  fromRegistry('photo-printer', 'paperworks', {
    summary: 'Lays photos out for printing.',
    risk: 'low',
    fails: 'RUNTIME_INCOMPATIBLE',
  }),
];
