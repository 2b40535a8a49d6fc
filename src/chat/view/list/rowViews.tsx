import type { ComponentType } from 'react';
import { DraftRows } from '../DraftRows';
import { MessageBubble } from '../MessageBubble';
import { ProgressGroupRow, ProgressRow, RunEndRow } from '../ProgressRows';
import type { ListRow, PanelRows, TimelineRow } from './timeline';

/** `continued`: the row goes on with what the one above it says. */
type RowProps<Row> = { row: Row; continued: boolean };

export type RowViews = Readonly<Record<string, ComponentType<RowProps<never>>>>;

/** What a panel puts among the messages, and how each kind of its rows is drawn. */
export type RowSource = {
  /** A hook. It reads the open space with `useOpenChat`. */
  useRows: () => PanelRows;
  views: RowViews;
};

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
