import { once } from './lists';
import { PROGRESS_COLLAPSE_THRESHOLD } from './progress';
import type { ProgressMessage, TeamMessage } from './records';
import { hasFailed, isTerminal } from './runs';

export type TimelineRow =
  | { kind: 'message'; key: string; message: TeamMessage }
  /** One line of what the assistant is doing. */
  | { kind: 'progress'; key: string; item: ProgressMessage }
  /** The lines of a finished run, folded into one. */
  | {
      kind: 'progress-group';
      key: string;
      eventId: string;
      items: readonly ProgressMessage[];
      status: string;
    }
  /** A run that ended without a reply. */
  | { kind: 'run-end'; key: string; status: string; statusText: string; errorText: string; createdAt: string }
  /** The place of the replies that are being written; they change too often to be rows. */
  | { kind: 'drafts'; key: 'drafts' };

/**
 * A row that a panel puts among the messages: before or after the one at `index`. What stands at the number of
 * messages comes last, behind the replies that are being written.
 */
export type PlacedRow<Row> = { index: number; side: 'before' | 'after'; row: Row };

const DRAFTS: TimelineRow = { kind: 'drafts', key: 'drafts' };

const messageRow = once(
  (message: TeamMessage): TimelineRow => ({
    kind: 'message',
    key: message.localId ?? (message.id || message.createdAt),
    message,
  }),
);

const timeOf = once((record: { createdAt: string | null }) => Date.parse(record.createdAt ?? ''));

type TimedRow = { time: number; row: TimelineRow };

/** What the run of a message shows below it, in order. */
const runRows = once((message: TeamMessage): TimedRow[] => {
  const run = message.privateEvent;
  if (message.senderType !== 'human' || !run) return [];
  const { eventId, agentRunStatus: status = '', progressMessages: items = [] } = run;
  const rows: TimedRow[] = [];
  const last = items.at(-1);
  if (last && isTerminal(run) && items.length > PROGRESS_COLLAPSE_THRESHOLD) {
    const row = { kind: 'progress-group', key: `progress-${eventId}`, eventId, items, status } as const;
    rows.push({ time: timeOf(last), row });
  } else {
    for (const item of items) rows.push(progressRow(eventId, item));
  }
  if (hasFailed(run)) {
    const end = run.finishedAt || run.statusUpdatedAt || '';
    const texts = { statusText: run.statusText || '', errorText: run.lastError || run.error || '' };
    const createdAt = end || message.createdAt;
    rows.push({
      time: Date.parse(end),
      row: { kind: 'run-end', key: `terminal-${eventId}`, status, createdAt, ...texts },
    });
  }
  return rows;
});

const progressRows = new WeakMap<ProgressMessage, TimedRow>();

function progressRow(eventId: string, item: ProgressMessage): TimedRow {
  const known = progressRows.get(item);
  if (known) return known;
  const row = { kind: 'progress', key: `progress-${eventId}-${item.messageKey}`, item } as const;
  const made: TimedRow = { time: timeOf(item), row };
  progressRows.set(item, made);
  return made;
}

/** What runs show, by the index of the message that it stands before: after its own and in order of time. */
export const buildProgressTimeline = once((messages: readonly TeamMessage[]): Map<number, TimelineRow[]> => {
  const placed = new Map<number, TimelineRow[]>();
  messages.forEach((message, index) => {
    let position = index + 1;
    for (const { time, row } of runRows(message)) {
      for (let next = messages[position]; next && timeOf(next) < time; next = messages[position])
        position += 1;
      const rows = placed.get(position);
      if (rows) rows.push(row);
      else placed.set(position, [row]);
    }
  });
  return placed;
});

/**
 * The whole list in drawing order. A row object stays the same while what it shows does, so that a list of
 * memoised components draws only what changed.
 */
export function buildTimeline<Row = never>(
  messages: readonly TeamMessage[],
  { showProgress, extra = [] }: { showProgress: boolean; extra?: readonly PlacedRow<Row>[] },
): (TimelineRow | Row)[] {
  const progress = showProgress ? buildProgressTimeline(messages) : undefined;
  const rows: (TimelineRow | Row)[] = [];
  const add = (index: number, side?: 'before' | 'after') => {
    for (const placed of extra)
      if (placed.index === index && (!side || placed.side === side)) rows.push(placed.row);
  };
  messages.forEach((message, index) => {
    rows.push(...(progress?.get(index) ?? []));
    if (extra.length) add(index, 'before');
    rows.push(messageRow(message));
    if (extra.length) add(index, 'after');
  });
  rows.push(...(progress?.get(messages.length) ?? []), DRAFTS);
  add(messages.length);
  return rows;
}

const BLOCK_ROWS = 8;

/**
 * Cuts the rows into blocks for components of their own, so that a change draws its block again and not the whole
 * list. A block whose rows are the same as in `previous` is the same object. The cuts depend on the messages' keys
 * and stay where they were: neither a new message nor an older page moves them.
 */
export function blocksOf<Row extends { kind: string; key: string }>(
  rows: readonly Row[],
  previous: readonly (readonly Row[])[] = [],
): (readonly Row[])[] {
  const known = new Map(previous.map((block) => [block[0]?.key, block]));
  const blocks: (readonly Row[])[] = [];
  let start = 0;
  for (let end = 1; end <= rows.length; end += 1) {
    const next = rows[end];
    if (next && !known.has(next.key) && !(next.kind === 'message' && isCut(next.key))) continue;
    const block = rows.slice(start, end);
    const before = known.get(block[0]?.key);
    const isSame = before?.length === block.length && before.every((row, index) => row === block[index]);
    blocks.push(isSame ? before : block);
    start = end;
  }
  return blocks;
}

function isCut(key: string) {
  let hash = 0;
  for (const char of key.slice(-8)) hash = (hash * 31 + char.charCodeAt(0)) % 1_000_003;
  return hash % BLOCK_ROWS === 0;
}
