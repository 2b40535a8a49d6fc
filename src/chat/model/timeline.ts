import { once } from './lists';
import { identityOf } from './messages';
import { PROGRESS_COLLAPSE_THRESHOLD } from './progress';
import type { ProgressMessage, TeamMessage } from './records';
import { hasFailed, isRunWorking, isTerminal } from './runs';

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
    key: message.localId ?? identityOf(message),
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

type TimelineOptions<Row> = { showProgress: boolean; extra?: readonly PlacedRow<Row>[] };

/** A place from which the list can be built anew: nothing above it depends on what comes below. */
type Seam = { index: number; rowCount: number };
const SEAM_DISTANCE = 50;

/**
 * Builds the whole list in drawing order. A row object stays the same while what it shows does, so that a list of
 * memoised components draws only what changed; and what stood above the first change is taken over as it was.
 */
export function createTimeline<Row = never>() {
  let known: readonly TeamMessage[] = [];
  let options: TimelineOptions<Row> = { showProgress: false };
  let rows: (TimelineRow | Row)[] = [];
  let seams: Seam[] = [];

  return (messages: readonly TeamMessage[], wanted: TimelineOptions<Row>): readonly (TimelineRow | Row)[] => {
    const isSameKind = wanted.showProgress === options.showProgress && wanted.extra === options.extra;
    const changedAt = isSameKind ? firstDifference(messages, known) : 0;
    seams = seams.filter(({ index }) => index <= changedAt);
    const start = seams.at(-1) ?? { index: 0, rowCount: 0 };
    rows = rows.slice(0, start.rowCount);
    known = messages;
    options = wanted;

    const { showProgress, extra = [] } = wanted;
    const add = (index: number, side?: 'before' | 'after') => {
      for (const placed of extra)
        if (placed.index === index && (!side || placed.side === side)) rows.push(placed.row);
    };
    /** What runs show, by the index of the message that it stands before. */
    const reports = new Map<number, TimelineRow[]>();
    let lowest = -1;
    for (let index = start.index; index < messages.length; index += 1) {
      const message = messages[index] as TeamMessage;
      if (lowest < index && index >= (seams.at(-1)?.index ?? 0) + SEAM_DISTANCE) {
        seams.push({ index, rowCount: rows.length });
      }
      rows.push(...(reports.get(index) ?? []));
      if (extra.length) add(index, 'before');
      rows.push(messageRow(message));
      if (extra.length) add(index, 'after');
      if (showProgress && message.privateEvent) {
        lowest = Math.max(lowest, placeReports(message, index, messages, reports));
      }
    }
    rows.push(...(reports.get(messages.length) ?? []), DRAFTS);
    add(messages.length);
    return rows;
  };
}

export const buildTimeline = <Row = never>(
  messages: readonly TeamMessage[],
  options: TimelineOptions<Row>,
): readonly (TimelineRow | Row)[] => createTimeline<Row>()(messages, options);

function firstDifference(list: readonly unknown[], other: readonly unknown[]) {
  let index = 0;
  while (index < list.length && list[index] === other[index]) index += 1;
  return index;
}

/** Puts what a run shows after its message and in order of time. Gives the lowest place that it took. */
function placeReports(
  message: TeamMessage,
  index: number,
  messages: readonly TeamMessage[],
  reports: Map<number, TimelineRow[]>,
) {
  let position = index + 1;
  for (const { time, row } of runRows(message)) {
    for (let next = messages[position]; next && timeOf(next) < time; next = messages[position]) position += 1;
    const rows = reports.get(position);
    if (rows) rows.push(row);
    else reports.set(position, [row]);
  }
  return position;
}

/** A prime number, so that no regular distance between the server's numbers misses it. */
const BLOCK_MESSAGES = 19;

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
  const isStart = (row: Row | undefined) =>
    !row || known.has(row.key) || (row.kind === 'message' && isCut(row.key));
  const blocks: (readonly Row[])[] = [];
  let start = 0;
  while (start < rows.length) {
    let block = known.get(rows[start]?.key);
    if (!block?.every((row, index) => row === rows[start + index]) || !isStart(rows[start + block.length])) {
      let end = start + 1;
      while (!isStart(rows[end])) end += 1;
      block = rows.slice(start, end);
    }
    blocks.push(block);
    start += block.length;
  }
  return blocks;
}

const isCut = (key: string) => Number(key) % BLOCK_MESSAGES === 0;

/** The runs at work in a block. */
export const workingRuns = once((block: readonly { kind: string }[]) =>
  (block as readonly TimelineRow[]).flatMap((row) => {
    const run = row.kind === 'message' && row.message.privateEvent;
    return run && isRunWorking(run) ? run : [];
  }),
);
