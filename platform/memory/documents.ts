/*
 * Holds the documents of each space in memory and serves routes to add, upload, follow, summarise,
 * delete and search them. Nothing runs in the background: statusOf works out the status at each
 * request from the age of a document and the words in its name. Requests pass a chain of checks:
 * enter for the plan, manage for the owner, then extend for room or manageOne for one document.
 * Reading the list and searching need only enter.
 */
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { firstDocuments, mountingGuide, type Passage } from './documentSamples.ts';

const second = 1000;
const day = 86_400 * second;

interface Stored {
  id: number;
  name: string;
  size?: number;
  passages: readonly Passage[];
  since: number;
  /**
   * Set for texts that are posted as content, not for uploaded text files; it makes the stages
   * before ready show as pending.
   */
  isText?: boolean;
  summary: string;
  /** When the summary that was asked for is there. */
  summaryAt?: number | undefined;
  hasFailed?: boolean;
}

/**
 * How many documents each plan holds; zero also closes the knowledge base, as enter tests for it.
 */
const limits = { free: 0, pro: 1, max: 3 };

/** What becomes of a file when its words say so: the status in which it stays, and why. */
const fates: [word: RegExp, status: string, errorCode?: string][] = [
  [/unsafe/i, 'rejected_security', 'magic_mismatch'],
  [/locked/i, 'processing_failed', 'pdf_encrypted'],
  [/draft/i, 'extracted'],
];

/** The seconds from which a document has a status. */
const stages = [
  [14, 'ready'],
  [9, 'indexing'],
  [6, 'extracted'],
  [4, 'extracting'],
  [1.5, 'scanning'],
  [0, 'uploaded'],
] as const;

/**
 * The knowledge bases. A document is ready after fourteen seconds. Words in its name make it go another way: "unsafe"
 * and "locked" files fail, a "draft" waits for ever. The group of the lamp studio takes no files, only texts.
 */
export const documents: Feature = (api, platform) => {
  const { now } = platform;
  let lastId = 900;

  function create(document: Pick<Stored, 'name' | 'passages'> & Partial<Stored>): Stored {
    lastId += 1;
    // The given fields come last, so the first documents can bring an earlier since.
    return { id: lastId, since: now(), summary: '', ...document };
  }

  const first = firstDocuments.map(({ daysAgo, ...sample }) =>
    create({ ...sample, since: now() - daysAgo * day }),
  );
  const bases = new Map([[12, first]]);
  /** The answer to each file, by its space and key: a file that is sent again gets it again. */
  const answers = new Map<string, object>();

  function enter(c: Context) {
    const { me, space } = platform.enter(c);
    if (!limits[space.tier]) refuse(403, 'This plan has no knowledge base.', 'knowledge_only_pro_max');
    const list = bases.get(space.id) ?? [];
    bases.set(space.id, list);
    return { me, space, list };
  }

  function manage(c: Context) {
    const entered = enter(c);
    if (entered.space.ownerId !== entered.me.id) refuse(403, 'Only the owner can do this.', 'forbidden');
    return entered;
  }

  /** Who is asking, if the plan has room for a document more. */
  function extend(c: Context) {
    const entered = manage(c);
    // Only fates with an error code free their place. On a plan for one document, a “locked” file
    // older than six seconds leaves room for another, while a “draft” takes the place until it is
    // deleted.
    const isFull = entered.list.filter((one) => !fateOf(one)?.[2]).length >= limits[entered.space.tier];
    return isFull ? refuse(409, 'This plan holds no more documents.', 'tier_limit_exceeded') : entered;
  }

  function manageOne(c: Context) {
    const { list } = manage(c);
    const document = list.find(({ id }) => id === Number(c.req.param('document')));
    return { list, document: document ?? refuse(404, 'This document does not exist.') };
  }

  // A name takes effect only after six seconds, so until then a failing file goes through the
  // usual stages.
  const fateOf = ({ name, since }: Stored) =>
    now() - since >= 6 * second ? fates.find(([word]) => word.test(name)) : undefined;

  function statusOf(document: Stored) {
    const age = (now() - document.since) / second;
    // The stages run from latest to earliest, so the first match is the furthest one reached: an
    // age of 5 seconds gives extracting. The fallback covers a negative age, if the clock goes
    // back.
    const stage = stages.find(([from]) => age >= from)?.[1] ?? 'uploaded';
    return fateOf(document)?.[1] ?? (document.isText && stage !== 'ready' ? 'pending' : stage);
  }

  function summaryStatusOf({ summaryAt, hasFailed }: Stored) {
    // Asked before hasFailed, which stays set after the first failure and would otherwise report a
    // finished summary as failed.
    if (summaryAt) return now() < summaryAt ? 'generating' : null;
    return hasFailed ? 'failed' : null;
  }

  const record = (document: Stored) => ({
    id: document.id,
    file_name: document.name,
    status: statusOf(document),
    chunk_count: statusOf(document) === 'ready' ? document.passages.length : 0,
    file_size: document.size,
    summary: now() < (document.summaryAt ?? 0) ? '' : document.summary,
    summary_status: summaryStatusOf(document),
    created_at: new Date(document.since).toISOString(),
  });

  const base = '/team-documents/:space';

  api.get(`${base}/documents`, (c) => c.json({ success: true, documents: enter(c).list.map(record) }));

  api.get(`${base}/document/upload-capability`, (c) =>
    c.json({ success: true, enabled: enter(c).space.id !== 12 }),
  );

  api.post(`${base}/documents`, async (c) => {
    const { list } = extend(c);
    const { file_name = '', content = '' } = await bodyOf<{ file_name: string; content: string }>(c);
    if (!file_name || !content) refuse(400, 'A document needs a title and a text.');
    const document = create({ name: file_name, passages: passagesOf(content), isText: true });
    list.unshift(document);
    return c.json({ success: true, document: { id: document.id, file_name } });
  });

  api.post(`${base}/document/upload`, async (c) => {
    // Room is checked only after the lookup of the key. With extend here, a file sent again to a
    // plan it has filled would get a 409 instead of its first answer.
    const { space } = manage(c);
    const form = await c.req.formData();
    const file = form.get('file');
    if (!(file instanceof File)) return refuse(400, 'There is no file.', 'empty_file');
    if (!/\.(pdf|docx|txt|md|csv)$/i.test(file.name)) {
      refuse(415, 'This kind of file is not read here.', 'extension_not_allowed');
    }
    const isText = /\.(txt|md|csv)$/i.test(file.name);
    const passages = isText ? passagesOf(await file.text()) : mountingGuide;
    // The space is part of the key, so two spaces can use the same one. A file without a key gets
    // a random one and counts as new.
    const key = `${space.id} ${form.get('idempotency_key') ?? crypto.randomUUID()}`;
    const answer = answers.get(key);
    if (answer) return c.json(answer);
    const { list } = extend(c);
    const document = create({ name: file.name, size: file.size, passages });
    list.unshift(document);
    // Keeps the receipt as it was at the upload; the job route works out the present status.
    answers.set(key, { success: true, receipt: receiptOf(document) });
    return c.json(answers.get(key));
  });

  const receiptOf = (document: Stored) => ({
    receipt_id: document.id,
    status: statusOf(document),
    error_code: fateOf(document)?.[2] ?? null,
  });

  api.get(`${base}/job/:document`, (c) =>
    c.json({ success: true, receipt: receiptOf(manageOne(c).document) }),
  );

  api.delete(`${base}/documents/:document`, (c) => {
    const { list, document } = manageOne(c);
    list.splice(list.indexOf(document), 1);
    return done(c);
  });

  api.put(`${base}/documents/:document`, async (c) => {
    const { summary = '' } = await bodyOf<Stored>(c);
    manageOne(c).document.summary = summary;
    return done(c);
  });

  /** The first one of each document fails. */
  api.post(`${base}/documents/:document/summary`, (c) => {
    const { document } = manageOne(c);
    if (!document.hasFailed) {
      // Set before refuse ends the request, so the next try gets past this check.
      document.hasFailed = true;
      refuse(503, 'The quota could not be checked.', 'quota_check_unavailable');
    }
    // The lookbehind leaves the full stop on the sentence. A document without passages gets its
    // name as summary.
    document.summary = document.passages[0]?.text.split(/(?<=[.。])/)[0] ?? document.name;
    document.summaryAt = now() + 4 * second;
    return done(c);
  });

  api.get(`${base}/documents/search`, (c) => {
    const words = (c.req.query('q') ?? '').toLowerCase().split(/\s+/).filter(Boolean);
    // Without words the score is 0 / 0, which is NaN and not above 0, so an empty query finds
    // nothing.
    const found = enter(c)
      .list.filter((document) => statusOf(document) === 'ready')
      .flatMap(({ name, passages }) => passages.map((passage) => hitOf(name, passage, words)))
      .filter(({ score }) => score > 0);
    return c.json({ success: true, results: found.sort((a, b) => b.score - a.score).slice(0, 8) });
  });
};

const passagesOf = (text: string): Passage[] =>
  text
    .split(/\n\s*\n/)
    .map((paragraph) => ({ text: paragraph.trim() }))
    .filter((passage) => passage.text);

/** How many of the words a text has. */
const matches = (text: string, words: readonly string[]) =>
  words.filter((word) => text.toLowerCase().includes(word)).length;

function hitOf(name: string, { text, page, section }: Passage, words: readonly string[]) {
  const sentences = text.split(/(?<=[.。!?！？])\s*/);
  // The sort is stable, so among equal sentences the earliest wins. For “brass”, “lemon” and
  // “moon” the paragraph on care scores 2 / 3, with its second sentence as evidence.
  const [evidence] = sentences.sort((a, b) => matches(b, words) - matches(a, words));
  return {
    ...{ file_name: name, page_number: page ?? null, section_title: section },
    ...{ paragraph_text: text, paragraph_truncated: false, evidence_text: evidence },
    score: matches(text, words) / words.length,
  };
}
