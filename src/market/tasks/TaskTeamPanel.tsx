/*
 * Shows the members of a task's chat what the task is about, who takes part, what was delivered
 * and what comes next, and lets them extend the life of the space. `TaskTeamPanel` loads one
 * context and hands it to the sections, which leave themselves out when they have nothing to show.
 * The state of an extension (days, open dialog, error, busy) lives in `useExtension` and is shared
 * by `TeamEnd`, the dialog and the error notice.
 */
import { Minus, Plus } from 'lucide-react';
import { taskTeamAPI } from '../../core/api/services';
import { recordsIn } from '../../core/records';
import { drawEach } from '../../core/ui/controls/Boundary';
import { buttonClasses, IconButton } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { DetailRows } from '../../core/ui/controls/DetailRows';
import { Notice } from '../../core/ui/controls/Notice';
import { formatDay, typedDay } from '../../core/ui/texts/dates';
import { MarketLink, NoContext, PanelSection, Party } from '../team/panelParts';
import { ExtensionDialog, TeamEnd } from '../team/TeamEnd';
import { useTeamContext } from '../team/teamContext';
import { type Extension, useExtension } from '../team/useExtension';
import type { TaskDeliverable } from './records';
import { excerpt, nextStep, type TaskContext } from './teamPanel';
import { chatStatus, deliverableStatus } from './vocabulary';

interface TaskTeamPanelProps {
  teamId: string;
  onClose: () => void;
}

/** Beside the chat of those who work on a task: what it is about, what comes next, and when the space ends. */
export function TaskTeamPanel({ teamId, onClose }: TaskTeamPanelProps) {
  const query = useTeamContext<TaskContext>(teamId, taskTeamAPI.getTaskContext);
  // Called before the early return below, since hooks must run in the same order on each render.
  // It gets the whole query, and with it the same context the panel shows.
  const extension = useExtension(teamId, query);
  const { data: context, isPending } = query;
  // Covers loading, a failed load and an answer without content alike; `isPending` tells
  // `NoContext` which of them to show. `onClose` is used only in this case.
  if (!context) {
    return (
      <NoContext isLoading={isPending} onClose={onClose}>
        Cannot load task information
      </NoContext>
    );
  }
  // Drops entries that are not records, such as null, so the count in the heading and the list
  // rest on the same entries.
  const deliverables = recordsIn<TaskDeliverable>(context.deliverables);
  // An extension error is drawn here only while the dialog is closed, because the open dialog
  // shows it itself and it would otherwise appear twice.
  return (
    <div lang="en" className="flex flex-col gap-6">
      <TeamEnd context={context} extension={extension}>
        After team is dissolved, all chat messages will be cleared. Please backup in advance.
      </TeamEnd>
      <Task context={context} />
      {context.taskDescription && (
        <PanelSection title="Task Description">
          <p className="text-sm whitespace-pre-line wrap-anywhere text-kv-body">
            {excerpt(context.taskDescription)}
          </p>
        </PanelSection>
      )}
      <PanelSection title="Team Members">
        <ul className="divide-y divide-kv-hair">
          <Party person={context.publisher} side="👑 Publisher" />
          <Party person={context.worker} side="⚡ Worker" />
        </ul>
      </PanelSection>
      {deliverables.length > 0 && <Deliverables deliverables={deliverables} />}
      <NextStep context={context} />
      {extension.error && !extension.isOpen && <Notice>{extension.error}</Notice>}
      {extension.isOpen && <TaskExtension context={context} extension={extension} />}
    </div>
  );
}

function Task({ context }: { context: TaskContext }) {
  const { taskTitle, taskStatus, taskBudget, taskDeadline, teamSource } = context;
  // A status outside the vocabulary still gets a badge, with the raw word as its text.
  const status = chatStatus(taskStatus);
  // The budget is compared with undefined, so a budget of 0 still shows as "0 USD". The deadline
  // row is spread in only when there is a deadline; otherwise the list has no such row at all.
  return (
    <section>
      <h3 className="wrap-anywhere">{taskTitle}</h3>
      <MarketLink
        page="/tasks"
        id={context.taskId}
        className="mt-1 inline-block text-sm text-kv-accent underline-offset-4 hover:underline"
      >
        ViewTask Details →
      </MarketLink>
      <div className="my-3 flex flex-wrap gap-1.5">
        <Badge tone={status.tone}>{status.text}</Badge>
        {teamSource === 'task' && <Badge>🔗 System Created</Badge>}
      </div>
      <DetailRows
        rows={[
          ['Budget', taskBudget !== undefined && `${taskBudget} USD`],
          ...(taskDeadline
            ? [['Deadline', formatDay(typedDay(taskDeadline), 'zh')] as [string, string]]
            : []),
        ]}
      />
    </section>
  );
}

/**
 * The heading counts all deliverables while the list stops after the first three in the order
 * received: four deliveries give "(4)" above three entries.
 */
function Deliverables({ deliverables }: { deliverables: TaskDeliverable[] }) {
  return (
    <PanelSection title={`Deliverable Records (${deliverables.length})`}>
      <ul className="flex flex-col gap-2">
        {drawEach(deliverables.slice(0, 3), ({ id, status, createdAt, content, reviewComment }) => {
          const { text, tone } = deliverableStatus(status);
          return (
            <li key={id} className="rounded-2xl bg-kv-soft p-3 text-sm">
              <div className="flex items-center justify-between gap-2">
                <Badge tone={tone}>{text}</Badge>
                <span className="text-xs text-kv-muted">{formatDay(createdAt, 'zh')}</span>
              </div>
              <p className="mt-2 line-clamp-2 wrap-anywhere text-kv-body">{content}</p>
              {reviewComment && (
                <p className="mt-1 text-[13px] wrap-anywhere text-kv-muted">💬 {reviewComment}</p>
              )}
            </li>
          );
        })}
      </ul>
    </PanelSection>
  );
}

function NextStep({ context }: { context: TaskContext }) {
  const step = nextStep(context);
  // No step means no section, so an empty "Quick Actions" heading does not appear.
  if (!step) return null;
  // A step may have a text, links or both; without links the list is empty and only the text is
  // drawn.
  const { text, links = [] } = step;
  // Only the first link of a step without text is drawn as primary. With a text, or from the
  // second link on, the outline style is used. Labels double as React keys, so they must differ
  // within one step.
  return (
    <PanelSection title="Quick Actions">
      {text && <p className="text-sm text-kv-body">{text}</p>}
      <div className="mt-2 flex flex-wrap gap-2">
        {links.map((label, place) => (
          <MarketLink
            key={label}
            page="/tasks"
            id={context.taskId}
            className={buttonClasses(text || place > 0 ? 'outline' : 'primary', 'sm')}
          >
            {label}
          </MarketLink>
        ))}
      </div>
    </PanelSection>
  );
}

/**
 * Used both for the look of the button and for the limit in its handler, which have to agree.
 */
const MAX_DAYS = 30;

function TaskExtension({ context, extension }: { context: TaskContext; extension: Extension }) {
  // The handlers clamp the count themselves because `aria-disabled` only announces and styles the
  // limit and does not block clicks: at 1, `Math.max(1, 0)` stays 1, and at 30, `Math.min(30, 31)`
  // stays 30. In return the button keeps the keyboard focus when the limit is reached. While a
  // request runs, the disabled `fieldset` really locks both buttons, so the days cannot change
  // under it. At one a day the total is simply the number of days.
  const { days, setDays, busy } = extension;
  return (
    <ExtensionDialog context={context} extension={extension} title="⏰ Extend Dissolution Time">
      <fieldset disabled={busy} className="flex items-center justify-between gap-4">
        <legend className="float-left text-sm font-medium">Extend days</legend>
        <div className="flex items-center gap-3">
          <IconButton
            label="One day less"
            variant="outline"
            aria-disabled={days === 1}
            onClick={() => setDays(Math.max(1, days - 1))}
            className="aria-disabled:opacity-40"
          >
            <Minus aria-hidden="true" className="size-4" />
          </IconButton>
          <output className="w-12 text-center">
            <span className="block text-2xl leading-none font-semibold tabular-nums">{days}</span>
            <span className="text-xs text-kv-muted">days</span>
          </output>
          <IconButton
            label="One day more"
            variant="outline"
            aria-disabled={days === MAX_DAYS}
            onClick={() => setDays(Math.min(MAX_DAYS, days + 1))}
            className="aria-disabled:opacity-40"
          >
            <Plus aria-hidden="true" className="size-4" />
          </IconButton>
        </div>
      </fieldset>
      <dl className="mt-5 grid grid-cols-[1fr_auto] gap-y-1.5 rounded-2xl bg-kv-soft p-4 text-sm">
        <dt className="text-kv-muted">Fee</dt>
        <dd className="text-right">1 credit/day</dd>
        <dt className="font-medium">Total</dt>
        <dd className="text-right font-semibold">{days} USD</dd>
      </dl>
    </ExtensionDialog>
  );
}
