import type { ComponentType } from 'react';
import type { TimelineRow } from '../model/timeline';
import { DraftRows } from './DraftRows';
import { MessageBubble } from './MessageBubble';
import { ProgressGroupRow, ProgressRow, RunEndRow } from './ProgressRows';

/** Whatever stands in the message list; the panels add kinds of their own. */
export type ListRow = { kind: string; key: string };

/** `continued`: the row goes on with what the one above it says. */
export type RowProps<Row> = { row: Row; continued: boolean };

export type RowViews = Readonly<Record<string, ComponentType<RowProps<never>>>>;

type Views = { [Kind in TimelineRow['kind']]: ComponentType<RowProps<Extract<TimelineRow, { kind: Kind }>>> };

export const rowViews = {
  message: ({ row }) => <MessageBubble message={row.message} />,
  progress: ProgressRow,
  'progress-group': ProgressGroupRow,
  'run-end': RunEndRow,
  drafts: DraftRows,
} satisfies Views;

/** Lines of progress that follow each other are one report: only the first names the assistant. */
export const continues = (row: ListRow, above: ListRow | undefined) =>
  above?.kind === 'progress' && (row.kind === 'progress' || row.kind === 'run-end');
