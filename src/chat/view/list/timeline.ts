import { once } from '../../model/lists';
import { identityOf } from '../../model/messages';
import { PROGRESS_COLLAPSE_THRESHOLD } from '../../model/progress';
import type { ProgressMessage, TeamMessage } from '../../model/records';
import { hasFailed, isTerminal } from '../../model/runs';
import { endOf } from '../../model/runTexts';
import { timeOf } from '../../model/times';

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

/** Whatever stands in the message list; the panels add kinds of their own. Each key is there once. */
export type ListRow = { kind: string; key: string };

type RowsByMessage<Row = ListRow> = ReadonlyMap<string, readonly Row[]>;

/**
 * What a panel puts among the messages, by the id of the message that it belongs to. A row that shows the same as
 * before is the same object; the maps around it may be new.
 */
export type PanelRows<Row extends ListRow = ListRow> = {
  before?: RowsByMessage<Row>;
  after?: RowsByMessage<Row>;
  /** Behind everything, also the replies that are being written. */
  atEnd?: readonly Row[];
};

const DRAFTS: TimelineRow = { kind: 'drafts', key: 'drafts' };

const messageRow = once(
  (message: TeamMessage): TimelineRow => ({
    kind: 'message',
    key: message.localId ?? identityOf(message),
    message,
  }),
);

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
    const createdAt = end || message.createdAt;
    rows.push({
      time: Date.parse(end),
      row: { kind: 'run-end', key: `terminal-${eventId}`, createdAt, ...endOf(run) },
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

type TimelineOptions = {
  showProgress: boolean;
  /** One entry for each panel, always in the same order. */
  panels?: readonly PanelRows[];
};

/** A place from which the list can be built anew: nothing above it depends on what comes below. */
type Seam = { index: number; rowCount: number };
const SEAM_DISTANCE = 50;

/**
 * Builds the whole list in drawing order. A row object stays the same while what it shows does, so that a list of
 * memoised components draws only what changed; and what stood above the first change is taken over as it was.
 */
export function createTimeline() {
  let known: readonly TeamMessage[] = [];
  let knownPanels: readonly PanelRows[] = [];
  let knownProgress = false;
  let rows: readonly ListRow[] = [];
  let seams: Seam[] = [];

  return (
    messages: readonly TeamMessage[],
    { showProgress, panels = [] }: TimelineOptions,
  ): readonly ListRow[] => {
    const isSameKind = showProgress === knownProgress;
    if (isSameKind && messages === known && isSameList(panels, knownPanels)) return rows;
    const changedAt = isSameKind
      ? Math.min(firstDifference(messages, known), firstNewRows(messages, panels, knownPanels))
      : 0;
    seams = seams.filter(({ index }) => index <= changedAt);
    const start = seams.at(-1) ?? { index: 0, rowCount: 0 };
    const built = rows.slice(0, start.rowCount);

    /** What runs show, by the index of the message that it stands before. */
    const reports = new Map<number, TimelineRow[]>();
    let lowest = -1;
    for (let index = start.index; index < messages.length; index += 1) {
      const message = messages[index] as TeamMessage;
      if (lowest < index && index >= (seams.at(-1)?.index ?? 0) + SEAM_DISTANCE) {
        seams.push({ index, rowCount: built.length });
      }
      built.push(...(reports.get(index) ?? []));
      for (const { before } of panels) built.push(...(before?.get(message.id) ?? []));
      built.push(messageRow(message));
      for (const { after } of panels) built.push(...(after?.get(message.id) ?? []));
      if (showProgress && message.privateEvent) {
        lowest = Math.max(lowest, placeReports(message, index, messages, reports));
      }
    }
    built.push(...(reports.get(messages.length) ?? []), DRAFTS);
    for (const { atEnd = [] } of panels) built.push(...atEnd);

    known = messages;
    knownPanels = panels;
    knownProgress = showProgress;
    rows = built;
    return rows;
  };
}

function firstDifference(list: readonly unknown[], other: readonly unknown[]) {
  let index = 0;
  while (index < list.length && list[index] === other[index]) index += 1;
  return index;
}

const isSameList = (list: readonly unknown[] = [], other: readonly unknown[] = []) =>
  list === other || (list.length === other.length && firstDifference(list, other) === list.length);

/** The index of the first message at which the panels show something else than before. */
function firstNewRows(
  messages: readonly TeamMessage[],
  panels: readonly PanelRows[],
  knownPanels: readonly PanelRows[],
) {
  const changed = new Set<string>();
  const compare = (now: RowsByMessage = new Map(), before: RowsByMessage = new Map()) => {
    if (now === before) return;
    for (const [id, rows] of now) if (!isSameList(rows, before.get(id))) changed.add(id);
    for (const id of before.keys()) if (!now.has(id)) changed.add(id);
  };
  for (const [index, panel] of panels.entries()) {
    compare(panel.before, knownPanels[index]?.before);
    compare(panel.after, knownPanels[index]?.after);
  }
  const first = changed.size ? messages.findIndex(({ id }) => changed.has(id)) : -1;
  return first < 0 ? messages.length : first;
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
