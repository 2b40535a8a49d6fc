/*
 * Gives the publisher the controls for a task in work: asking to cancel it, and judging what the
 * worker delivered. TaskInProgress offers the cancellation only while none is recorded on the
 * task. DeliverableReview shows the latest deliverable with one feedback text that serves both
 * verdicts. Every request reloads the task's data through onTask, and accepting reloads the wallet
 * balance too.
 */
import { explain } from '../../../core/api/errors';
import { logFailure } from '../../../core/api/logFailure';
import { deliverableAPI, taskAPI } from '../../../core/api/services';
import { useWaitingForm } from '../../../core/session/useWaitingForm';
import { Button } from '../../../core/ui/controls/Button';
import { FieldLabel, Textarea } from '../../../core/ui/controls/fields';
import { useAction } from '../../../core/ui/controls/useAction';
import { tell } from '../../../core/ui/dialogs/browserDialogs';
import { withTyped } from '../../../core/ui/dialogs/withTyped';
import { balanceKey } from '../../../wallet/balance';
import { useDepositOffer } from '../money';
import type { MarketTask } from '../records';
import { onTask } from '../task';
import { DeliverableFiles } from './DeliverableFiles';
import { nameOf } from './History';
import { Panel, Written } from './Panel';

/** The publisher's side of a task that somebody works on. */
export function TaskInProgress({ task }: { task: MarketTask }) {
  // The worker's name is taken from the first accepted entry of the history; if that is missing or
  // has no name, the assigned id stands in.
  const accepted = task.assignmentHistory?.find(({ status }) => status === 'accepted');
  // Three cases follow from this: without a cancellation there is the button, with
  // 'apply_cancellation' the note about waiting, and with another type neither of them.
  const { cancellation_info: cancellation } = task;
  return (
    <Panel
      title="Task in Progress"
      text={`${accepted?.workerName || `User ${task.assignedTo}`} is working hard. Complete your tasks. Please be patient. If you have any questions, you can communicate via the message system.`}
    >
      {!cancellation && <AskCancellation task={task} />}
      {cancellation?.type === 'apply_cancellation' && (
        <p className="text-sm text-kv-muted">You applied to cancel task, waiting for worker confirmation</p>
      )}
    </Panel>
  );
}

/**
 * Amounts as the server reports them; nothing here calculates them. By the rules in the question
 * below, a budget of 200 means a penalty of 100, of which the worker gets 90 and the platform 10.
 */
interface Penalty {
  penalty?: number;
  workerAmount?: number;
  refundAmount?: number;
}

/**
 * Sends the request with whatever reason was typed. The place of that text contains the task's id,
 * so reasons for different tasks stay apart.
 */
function AskCancellation({ task }: { task: MarketTask }) {
  const { run, busy } = useAction(
    () =>
      withTyped(
        {
          question: 'Please enterCancelReason( (optional)): ',
          place: `cancellation of task ${task.id}`,
          // Whoever dismisses this question cancels all the same, without a reason.
          mayBe: 'dismissed',
        },
        (reason) => taskAPI.applyCancellation<Penalty | null>(task.id, reason),
      ).catch(logFailure('ApplyCancelFailed:')),
    {
      ...onTask(task.id),
      ask: () =>
        [
          'OK to apply cancel this task?',
          '',
          'Cancel rules: ',
          '- Penalty is 50% of task budget',
          '- Penalty allocated to Worker (90%) and platform (10%)',
          '- Worker confirmed after, task will be cancelled',
        ].join('\n'),
      // The answer or its data may be empty. The message then leaves out the block of amounts,
      // which would otherwise show 'undefined USD'.
      success(answer) {
        const { data: amounts } = answer || {};
        return [
          'Submitted cancellation application',
          ...(amounts
            ? [
                '',
                'Penalty calculation: ',
                `- 50% of budget as penalty: ${amounts.penalty} USD`,
                `- Worker gets: ${amounts.workerAmount} USD`,
                `- You will get refund: ${amounts.refundAmount} USD`,
              ]
            : []),
          '',
          'Waiting for worker confirmation, task will be cancelled.',
        ].join('\n');
      },
      failure: explain('Failed to submit cancellation request'),
    },
  );
  return (
    <Button variant="danger-outline" loading={busy} disabled={busy} onClick={() => run()}>
      ApplyCancelTasks
    </Button>
  );
}

/** What the worker delivered, to be accepted and paid, or sent back. */
export function DeliverableReview({ task }: { task: MarketTask }) {
  const offerDeposit = useDepositOffer();
  // The empty object lets the panel draw without a latest deliverable: the text falls back to 'No
  // text description' and the file lists draw nothing.
  const {
    id = '',
    submitter,
    submitterId,
    content,
    previewFiles,
    deliveryFiles,
  } = task.latestDeliverable ?? {};
  // It waits for whoever has to top up first.
  const { form, change, forget } = useWaitingForm(`feedback on deliverable ${id}`, { feedback: '' });
  const { feedback } = form;

  // Feedback is optional here. The reloads replace those from onTask, so these are repeated next
  // to the balance key, and a failure is passed to the deposit offer, as accepting costs the
  // publisher the budget.
  const accept = useAction(
    async () => {
      await deliverableAPI.acceptDeliverable(id, feedback).catch(logFailure('AcceptFailed:'));
      // Comes after the awaited request, so the feedback is still there while the verdict is on
      // its way.
      forget();
    },
    {
      ...onTask(task.id),
      reloads: [balanceKey, ...onTask(task.id).reloads],
      success: 'Accept completed! Deducted all budget USD, frozen USD released. ',
      failure: explain('AcceptFailed'),
      failed: offerDeposit,
    },
  );
  // Needs neither the balance key nor the deposit offer, since the budget is not paid. It does not
  // check the feedback itself; the button below does, and any other caller would have to.
  const reject = useAction(
    async () => {
      await deliverableAPI.rejectDeliverable(id, feedback).catch(logFailure('RejectFailed:'));
      forget();
    },
    {
      ...onTask(task.id),
      success: 'Rejected, please resubmit.',
      failure: explain('Failed to reject deliverable'),
    },
  );
  // Shared by both verdicts, so that one cannot be sent while the other is under way. It also
  // locks the text, which keeps the feedback on screen the same as the one sent.
  const busy = accept.busy || reject.busy;

  // The delivery package is marked as coming later without looking at the status, because this
  // panel stands before acceptance. Feedback is trimmed just to test for emptiness and sent as
  // typed: three blanks do not allow a rejection, but blanks around a word are kept.
  return (
    <Panel title={`${nameOf(submitter, submitterId)} SubmittedTasksDeliverable`}>
      <Written>SubmitContent: {content || 'No text description'}</Written>
      <DeliverableFiles
        title={(count) => `📦 Preview Package (${count}) - canDownload`}
        files={previewFiles}
        access="open"
      />
      <DeliverableFiles
        title={(count) => `📦 Delivery Package (${count}) - Accepted visible after `}
        files={deliveryFiles}
        access="later"
      />
      <FieldLabel className="w-full">
        Reply/Feedback (Required when rejecting)
        <Textarea
          placeholder="Please enter reply or rejection reason..."
          value={feedback}
          readOnly={busy}
          onChange={(event) => change({ feedback: event.target.value })}
        />
      </FieldLabel>
      <div className="flex flex-wrap gap-3">
        <Button loading={accept.busy} disabled={busy} onClick={() => accept.run()}>
          AcceptCompleted
        </Button>
        <Button
          variant="outline"
          loading={reject.busy}
          disabled={busy}
          onClick={() => (feedback.trim() ? reject.run() : tell('Please enter rejection reason'))}
        >
          Reject and resubmit
        </Button>
      </div>
    </Panel>
  );
}
