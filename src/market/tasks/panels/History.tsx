/*
 * Lists the deliverables of a task and, after them, its dispute if there is one. Both kinds are
 * drawn through Entry, which takes a time, a person, an action and a state, and puts the details
 * below. The state comes from a table that maps the server's status to a text and a tone, with a
 * fallback for a status the table lacks. Acceptance also decides whether the delivery package gets
 * links.
 */
import type { ReactNode } from 'react';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Badge, type BadgeTone } from '../../../core/ui/controls/Card';
import { formatDateTime } from '../../../core/ui/texts/dates';
import type { Dispute, MarketTask, MarketUser, TaskDeliverable } from '../records';
import { DeliverableFiles } from './DeliverableFiles';
import { Panel, Written } from './Panel';

/**
 * The wording of a badge and its colour, in this order.
 */
type State = [text: string, tone: BadgeTone];

/**
 * Any other status, such as 'submitted', gets the fallback of the caller, 'Pending Review'.
 */
const deliverableStates: Record<string, State> = {
  accepted: ['Approved', 'ok'],
  rejected: ['Rejected', 'error'],
};

/**
 * The first three are also named in isGoingOn. A further status for an open dispute has to be
 * added in both places, or it would read 'Closed' and lose the note about waiting.
 */
const disputeStates: Record<string, State> = {
  opened: ['Pending Review', 'warn'],
  investigating: ['Investigating', 'info'],
  arbitrating: ['Arbitrating', 'info'],
  resolved: ['Resolved', 'ok'],
};

/**
 * A dispute without a status does not count as going on.
 */
const isGoingOn = ({ status = '' }: Dispute) => ['opened', 'investigating', 'arbitrating'].includes(status);

/**
 * The check for an own key matters because the status is outside data: a plain lookup of
 * 'constructor' would find a member that every object inherits. With the check, such a status gets
 * the fallback.
 */
const stateOf = (states: Record<string, State>, status = '', other: State) =>
  Object.hasOwn(states, status) ? (states[status] ?? other) : other;

/** A person's name, or their number. */
export const nameOf = (user: MarketUser | undefined, id: unknown) => user?.username || `User ${id ?? ''}`;

/** Everything that was handed in for a task, what became of it, and whether customer service had to step in. */
export function History({ task }: { task: MarketTask }) {
  // The number in the title counts deliverables alone; a dispute adds an entry but not a record.
  const { deliverables = [], dispute } = task;
  return (
    <Panel
      title={`Submit/Accept history (${deliverables.length} records)`}
      badge={dispute && isGoingOn(dispute) && <Badge tone="warn">Dispute In Progress</Badge>}
    >
      <ol className="flex w-full flex-col gap-6">
        {drawEach(deliverables, (deliverable) => (
          <TaskDeliverableHistory key={deliverable.id} deliverable={deliverable} />
        ))}
        {dispute && <DisputeEntry dispute={dispute} />}
      </ol>
    </Panel>
  );
}

/**
 * The time is handed over as the server wrote it and formatted in Entry.
 */
interface EntryProps {
  time: string | undefined;
  who: string;
  what: string;
  state: State;
  children: ReactNode;
}

const Entry = ({ time, who, what, state: [text, tone], children }: EntryProps) => (
  <li className="flex flex-col gap-3 border-l-2 border-kv-line pl-4">
    <div className="flex flex-wrap items-center gap-x-2 gap-y-1 text-sm">
      <Badge tone={tone} dot>
        {text}
      </Badge>
      <strong className="font-semibold wrap-anywhere">{who}</strong>
      <span>{what}</span>
      <span className="text-[13px] text-kv-muted">{formatDateTime(time, 'en')}</span>
    </div>
    {children}
  </li>
);

/**
 * The preview has links in every state, the delivery package just after acceptance. With
 * 'submitted' the entry reads 'Pending Review', the delivery is marked as coming later and no
 * decision is drawn. With 'accepted' it reads 'Approved', has links and names the reviewer.
 */
function TaskDeliverableHistory({ deliverable }: { deliverable: TaskDeliverable }) {
  const { status, submitter, submitterId, previewFiles, deliveryFiles } = deliverable;
  const isAccepted = status === 'accepted';
  return (
    <Entry
      time={deliverable.createdAt}
      who={nameOf(submitter, submitterId)}
      what="SubmitTasksDeliverable"
      state={stateOf(deliverableStates, status, ['Pending Review', 'warn'])}
    >
      <Written>{deliverable.content || 'No text description'}</Written>
      <DeliverableFiles
        isHistory
        title={(count) => `📦 Preview Package (${count}) - canDownload`}
        files={previewFiles}
        access="open"
      />
      <DeliverableFiles
        isHistory
        title={(count) =>
          `📦 Delivery Package (${count}) - ${isAccepted ? 'Can download' : 'Accepted visible after delivery is accepted'}`
        }
        files={deliveryFiles}
        access={isAccepted ? 'open' : 'later'}
      />
      {status !== 'submitted' && <Decision deliverable={deliverable} isAccepted={isAccepted} />}
    </Entry>
  );
}

/**
 * Knows two outcomes: whatever is not accepted is worded as a rejection, so the caller has to
 * leave out deliverables that still wait. The same reason field is labelled as a pass or a reject
 * reason accordingly.
 */
function Decision({ deliverable, isAccepted }: { deliverable: TaskDeliverable; isAccepted: boolean }) {
  const { reviewer, reviewedBy, reviewComment, rejectionReason, reviewedAt } = deliverable;
  return (
    <div className="flex flex-col gap-1 text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">
      <p>
        <strong className="font-semibold text-kv-ink">{nameOf(reviewer, reviewedBy)}</strong>{' '}
        {isAccepted ? 'Accepted' : 'RejectDeliverable'}
      </p>
      {reviewComment && <p>Review comments: {reviewComment}</p>}
      {rejectionReason && (
        <p>
          {isAccepted ? 'Pass Reason: ' : 'Reject Reason: '}
          {rejectionReason}
        </p>
      )}
      {reviewedAt && (
        <p className="text-[13px] text-kv-muted">Review time: {formatDateTime(reviewedAt, 'en')}</p>
      )}
    </div>
  );
}

/**
 * Stands last whatever its date. A status outside the table reads 'Closed', and the note about the
 * expected wait appears only while the dispute is going on.
 */
const DisputeEntry = ({ dispute }: { dispute: Dispute }) => (
  <Entry
    time={dispute.createdAt}
    who={nameOf(dispute.reporter, dispute.reporterId)}
    what="Customer service has beenCSIntervene"
    state={stateOf(disputeStates, dispute.status, ['Closed', 'neutral'])}
  >
    <Written>
      Reason: {dispute.description || 'No reason provided'}
      {dispute.resolution && <p className="mt-2">Resolution: {dispute.resolution}</p>}
      {isGoingOn(dispute) && (
        <p className="mt-2">
          Customer service has intervened in this task. Results expected in about 3 days. Please be patient.
        </p>
      )}
    </Written>
  </Entry>
);
