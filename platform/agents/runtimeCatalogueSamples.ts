/** A tool or a skill as a runtime reports it. */
export interface Item {
  /**
   * The skill route looks an entry up by this and takes the first match, so it has to be unique
   * within a list.
   */
  id: string;
  commandName: string;
  name: string;
  description: string;
  source: string;
  /**
   * The type allows null beside yes and no; the samples here use only true and false.
   */
  available: boolean | null;
  candidate: boolean;
  /**
   * Stays null for the samples that are available.
   */
  reason: string | null;
  pluginId?: string;
}

/**
 * Fills in a usable entry whose command and display name both equal its id. `more` is spread last,
 * so whatever it holds wins over these defaults: `workboard_cards` keeps its id and command but is
 * shown as "Cards".
 */
const item = (source: string, id: string, description: string, more: Partial<Item> = {}): Item => ({
  ...{ id, commandName: id, name: id, description, source },
  ...{ available: true, candidate: true, reason: null, ...more },
});

/**
 * The three fields belong together: an entry that is not available is no candidate either, and
 * gives the reason. Passed as `more`, they replace the three defaults of `item`.
 */
const missing = { available: false, candidate: false, reason: 'requirements_missing' };

export const toolSamples: readonly Item[] = [
  item('core', 'read', 'Read file contents'),
  item('core', 'write', 'Create or overwrite files'),
  item('core', 'edit', 'Make precise edits to files'),
  item('core', 'exec', 'Run a shell command now'),
  item('core', 'web_search', 'Search the web'),
  item('core', 'web_fetch', 'Fetch a page and read its text'),
  item('core', 'browser', 'Control a web browser'),
  item('core', 'memory_search', 'Search what the assistant remembers'),
  item('core', 'automations', 'Schedule and manage automations'),
  item('core', 'image_generate', 'Generate or edit images'),
  item('core', 'tts', 'Convert text to speech'),
  item('core', 'music_generate', 'Generate music', missing),
  item('core', 'session_status', 'Show the state of this session'),
  item('core', 'sessions_list', 'List sessions'),
  item('core', 'gateway', 'Inspect and restart the gateway'),
  item('plugin:kovalo', 'kovalo_return_file', 'Send a file from the AI computer to its owner.'),
  item('plugin:kovalo', 'kovalo_goal', 'Keep the long-term goals of the owner.'),
  item(
    'plugin:kovalo',
    'kovalo_email_search',
    'Search the connected mailbox by sender, subject, words or date.',
  ),
  item('plugin:kovalo', 'kovalo_email_read', 'Read one message, with the names of its attachments.'),
  item('plugin:kovalo', 'kovalo_email_send', 'Send a message or a reply. The owner confirms it first.'),
  item('plugin:workboard', 'workboard_cards', 'List the cards of a board.', {
    name: 'Cards',
    pluginId: 'workboard',
  }),
  item('plugin:workboard', 'workboard_move', 'Move a card to another column.', {
    name: 'Move a card',
    pluginId: 'workboard',
  }),
];

/**
 * The body is cut off before a list is sent and digested, so a change to it alone leaves the
 * revision as it was. Only the detail route hands it out.
 */
interface Skill extends Item {
  /** What it tells the assistant; nothing where the platform keeps that back. */
  body?: string;
}

/**
 * Markdown inside a template literal, so each backtick of the text needs its backslash; a bare one
 * would end the string.
 */
const invoices = `Turns a folder of invoices into one table.

## When to use it

Whenever the owner asks for an overview of what was billed, or drops several invoices into the chat.

## Steps

1. Read every PDF in the folder, the newest first.
2. Note the **supplier**, the date, the amount and the tax.
3. Compare with the ledger \`financial\`, and mark what is missing there.

\`\`\`sh
pdftotext -layout invoice.pdf - | head -40
\`\`\`

The fields follow [the supplier's guide](https://example.com/guide).`;

/**
 * Builds on `item`, then sets a readable name and a body made of heading and description. With
 * "bundled" and "weather" the source becomes "openclaw-bundled" and the command stays "weather".
 * An explicit `body: undefined` in `more` overwrites the default body, which the detail route
 * reports as "withheld"; leaving the key out keeps the default.
 */
export const skill = (
  source: string,
  id: string,
  name: string,
  description: string,
  more: Partial<Skill> = {},
): Skill => ({
  ...item(`openclaw-${source}`, id, description),
  name,
  body: `# ${name}\n\n${description}`,
  ...more,
});

/** What every runtime brings. */
const bundled: readonly Skill[] = [
  skill('bundled', 'weather', 'Weather', 'Current weather and a forecast for any place, without a key.'),
  skill('bundled', 'summarize', 'Summarize', 'Summarises web pages, recordings and long documents.'),
  skill('bundled', 'video-frames', 'Video frames', 'Takes single pictures and short clips out of a video.'),
  skill('bundled', 'github', 'GitHub', 'Issues, pull requests and builds on GitHub.', missing),
  skill('bundled', 'spotify', 'Spotify', 'Plays and searches music.', missing),
  skill(
    'managed',
    'contract-review',
    'Contract review',
    'Reads a contract and lists what is unusual in it.',
    {
      body: undefined,
    },
  ),
];

/**
 * Both languages end with the same `bundled` entries, which are in English in either list. The
 * skills of a channel's shelf are appended after these, so an id used here would hide a shelf
 * skill with the same slug from the detail route.
 */
export const skillSamples: Record<'en' | 'zh', readonly Skill[]> = {
  en: [
    skill(
      'workspace',
      'invoice-table',
      'Invoice table',
      'Turns a folder of invoices into one table and marks what the ledger lacks.',
      { body: invoices },
    ),
    skill(
      'workspace',
      'lamp-copy',
      'Lamp descriptions',
      'Writes texts for the shop in the voice of the brand.',
    ),
    ...bundled,
  ],
  zh: [
    skill('workspace', 'hiking-plan', '徒步计划', '按天气、里程和爬升安排周末徒步路线。'),
    skill('workspace', 'receipts', '整理小票', '识别小票照片，按类别记入账本。'),
    ...bundled,
  ],
};
