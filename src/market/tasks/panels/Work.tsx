/*
 * Shows the worker's side of a task while it is being done, while it awaits acceptance and after a
 * rejection. The panels take everything from the `task` they are given and never change it.
 * Confirming a cancellation and calling customer service go through `useAction` with `onTask`,
 * which names the task for reloading, so the next state comes from the server. A requested
 * cancellation takes the place of the form in `Work`, but stands beside it in `RejectedWork`.
 */
import { explain } from '../../../core/api/errors';
import { logFailure } from '../../../core/api/logFailure';
import { newest } from '../../../core/api/newest';
import { disputeAPI, taskAPI } from '../../../core/api/services';
import { pageText } from '../../../core/session/texts';
import { Button } from '../../../core/ui/controls/Button';
import { Badge } from '../../../core/ui/controls/Card';
import { Notice } from '../../../core/ui/controls/Notice';
import { useAction } from '../../../core/ui/controls/useAction';
import { withTyped } from '../../../core/ui/dialogs/withTyped';
import type { MarketTask } from '../records';
import { onTask, readTaskNow } from '../task';
import { DeliverableFiles } from './DeliverableFiles';
import { DeliverableForm } from './DeliverableForm';
import { Panel, Written } from './Panel';

/** The publisher wants to cancel, and the worker has to agree. */
const isToBeCancelled = ({ cancellation_info }: MarketTask) =>
  cancellation_info?.type === 'apply_cancellation';

/** The worker's side of a task: doing it, waiting, and doing it again. */
export const Work = ({ task }: { task: MarketTask }) => (
  <Panel
    title="Congratulations! Your application has been approved"
    text="Please complete and submit task soon to avoid deadline. If you have any questions, you can communicate via the message system."
  >
    {isToBeCancelled(task) ? (
      <ConfirmCancellation task={task} />
    ) : (
      <DeliverableForm
        task={task}
        placeholder="Please enter your task deliverable content..."
        submit="Submit Deliverable"
      />
    )}
  </Panel>
);

/**
 * The amounts that come back with a confirmed cancellation. They are shown as received and not
 * worked out here.
 */
interface Shares {
  refundAmount?: number;
  workerAmount?: number;
  platformAmount?: number;
}

/**
 * Lets the worker agree to the publisher's request. Both `Work` and `RejectedWork` use it, and
 * both check `isToBeCancelled` first, as nothing in here does.
 */
function ConfirmCancellation({ task }: { task: MarketTask }) {
  const { run, busy } = useAction(
    () => taskAPI.confirmCancellation<Shares | null>(task.id).catch(logFailure('ConfirmCancelFailed:')),
    {
      ...onTask(task.id),
      // The shares in the question are fixed text, not figures from the task. For a budget of 100
      // they come to 50 for the refund and 45 for the other line. The lines are joined with line
      // breaks because a browser dialog takes plain text.
      ask: () =>
        [
          'OK to confirm cancel this task?',
          '',
          'Cancel after: ',
          '- Publisher gets refund (50% of budget)',
          '- You get penalty (50% of budget × 90%)',
          '- Task will be marked cancelled',
        ].join('\n'),
      // An absent answer and one with null data both end in the short message. Amounts of 50, 45
      // and 5 would fill the three lines in that order.
      success(answer) {
        const { data: shares } = answer ?? {};
        if (!shares) return 'Task cancelled';
        return [
          'Task cancelled',
          '',
          'Fund allocation: ',
          `- Publisher gets refund: ${shares.refundAmount} USD`,
          `- You get penalty: ${shares.workerAmount} USD`,
          `- Platform service fee: ${shares.platformAmount} USD`,
        ].join('\n');
      },
      failure: explain('ConfirmCancelFailed'),
    },
  );
  // The `<wbr />` allows the long label to break before the bracket where space is short.
  return (
    <Button variant="danger-outline" loading={busy} disabled={busy} onClick={() => run()}>
      <span>
        ConfirmCancelTasks
        <wbr />
        (PublisherApplyCancel)
      </span>
    </Button>
  );
}

/**
 * Without a deliverable all three fields are undefined. The text then falls back to 'No text
 * description', as it does for an empty one, and the file lists get undefined.
 */
export function AwaitingAcceptance({ task }: { task: MarketTask }) {
  const { content, previewFiles, deliveryFiles } = task.latestDeliverable ?? {};
  return (
    <Panel
      title="WaitingAccept"
      text="Your task results have been submitted. Please wait for publisher acceptance."
    >
      <Written>SubmitContent: {content || 'No text description'}</Written>
      <DeliverableFiles title={(count) => `📦 Preview Package (${count})`} files={previewFiles} />
      <DeliverableFiles
        title={(count) => `📦 Delivery Package (${count}) - Accepted visible after `}
        files={deliveryFiles}
      />
    </Panel>
  );
}

/**
 * Shows why the work was turned down and takes the next attempt. The badge tests `> 0` because
 * React would print a bare 0. Customer service is offered only while the task allows it and has no
 * dispute yet. The form stays even when a cancellation waits for an answer.
 */
export function RejectedWork({ task }: { task: MarketTask }) {
  const { latestDeliverable, rejectionCount = 0, canDispute, dispute } = task;
  return (
    <Panel
      title="Deliverable rejected"
      badge={
        rejectionCount > 0 && (
          <Badge tone="error" className="whitespace-pre">{`Page ${rejectionCount}  rejections`}</Badge>
        )
      }
    >
      <Written>
        <p>RejectReason: {latestDeliverable?.rejectionReason || 'No reason provided'}</p>
        {latestDeliverable?.reviewComment && <p>Additional feedback: {latestDeliverable.reviewComment}</p>}
      </Written>
      {canDispute && !dispute && <CallCustomerService task={task} />}
      {isToBeCancelled(task) && <ConfirmCancellation task={task} />}
      <p className="text-sm text-kv-body">Please modify deliverable based on feedback, then resubmit. </p>
      <DeliverableForm
        task={task}
        placeholder="Please enter modified deliverable content..."
        submit="Resubmit"
      />
    </Panel>
  );
}

function CallCustomerService({ task }: { task: MarketTask }) {
  // The second argument describes how to look the dispute up. It reads the task afresh instead of
  // using the prop, which may be older, and wraps its single dispute in a list. A task without one
  // gives an empty record, so description and status are undefined.
  const { run, busy } = useAction(
    (reason: string | null) =>
      disputeAPI
        .createDispute(
          { taskId: String(task.id), reason },
          {
            name: pageText('your application', '你的申请'),
            newest: newest(
              async () => [(await readTaskNow(task.id)).dispute ?? {}],
              (dispute) => [dispute.description, dispute.status],
            ),
            of: task.id,
          },
        )
        .catch(logFailure('ApplyCSCSInterveneFailed:')),
    {
      ...onTask(task.id),
      success: 'CSIntervene application submitted, CS will process soon',
      failure: explain('Failed to apply for CS intervention'),
    },
  );

  // The button calls this and not `run`, because the reason has to be typed first; `run` then
  // receives it. The place includes the task's id, which keeps the texts of different tasks apart.
  const start = () =>
    withTyped({ question: 'Please enter CSIntervene reason:', place: `dispute about task ${task.id}` }, run);

  return (
    <Notice tone="warning" className="w-full">
      <p>
        Your deliverable has been rejected {task.rejectionCount} times. You may apply for customer service
        intervention.
      </p>
      <Button size="sm" variant="outline" loading={busy} disabled={busy} onClick={start} className="mt-3">
        ApplyCSCSIntervene
      </Button>
    </Notice>
  );
}
