/*
 * Draws what a task shows while it looks for a worker: the applicants for its publisher to answer,
 * a button to apply, and a panel for unlisting it. Each request runs through useAction with the
 * settings of onTask(task.id), to which the components add their own texts. Accepting is the one
 * step here that depends on the wallet: the balance is compared first, and a refusal by the server
 * goes to the deposit offer.
 */
import { useNavigate } from 'react-router';
import { explain } from '../../../core/api/errors';
import { logFailure } from '../../../core/api/logFailure';
import { applicationAPI, taskAPI } from '../../../core/api/services';
import { useMayPost } from '../../../core/session/mayPost';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button } from '../../../core/ui/controls/Button';
import { useAction } from '../../../core/ui/controls/useAction';
import { ask } from '../../../core/ui/dialogs/browserDialogs';
import { balanceKey, useWalletBalance } from '../../../wallet/balance';
import { formatAmount } from '../../../wallet/money';
import { useDepositOffer } from '../money';
import type { MarketTask, TaskApplication } from '../records';
import { onTask } from '../task';
import { applicantOf, pendingIn } from '../taskPanels';
import { Panel } from './Panel';

/** Who wants to do the task: the publisher takes one of them, and the budget is frozen. */
export function PendingApplications({ task }: { task: MarketTask }) {
  const navigate = useNavigate();
  const offerDeposit = useDepositOffer();
  // Undefined until the balance has been read, which agree treats as unknown and not as zero.
  const balance = useWalletBalance().data;

  // The list of reloads stands after the spread and replaces the one from onTask, so the task's
  // own keys are repeated behind the balance key. Without the balance key the wallet would go on
  // showing the amount from before the freeze.
  const accept = useAction(
    (application: TaskApplication) =>
      applicationAPI.accept(application.id).catch(logFailure('AcceptApplyFailed:')),
    {
      ...onTask(task.id),
      reloads: [balanceKey, ...onTask(task.id).reloads],
      success: 'Accept completed! Frozen 100% Budget USD.',
      failure: explain('AcceptApplyFailed'),
      failed: offerDeposit,
    },
  );
  const reject = useAction(
    (application: TaskApplication) =>
      applicationAPI
        .reject(application.id, 'Does not meet requirements')
        .catch(logFailure('RejectApplyFailed:')),
    { ...onTask(task.id), success: 'Application rejected!', failure: explain('RejectApplyFailed') },
  );
  // One answer at a time: either request disables the buttons of all applicants. The spinner
  // appears just on the row whose application object is the first argument of the pending call.
  const busy = accept.busy || reject.busy;

  // Compares the whole budget with the available balance. With a budget of 100, a balance of 100
  // sends the request, while 40 leads to the question about a deposit. If no balance is known, the
  // request goes out and the server decides. A missing or unreadable amount counts as 0.
  function agree(application: TaskApplication) {
    const [budget, available] = [Number(task.budget) || 0, Number(balance?.available) || 0];
    if (!balance || available >= budget) return accept.run(application);
    const question = [
      `Insufficient balance! Accepting requires freezing ${formatAmount(budget)} USD (100% of budget). Your available balance: ${formatAmount(available)}.`,
      '',
      'No recharge yet?',
    ];
    // Neither answer accepts the application; after a deposit the publisher has to agree again.
    if (ask(question.join('\n'))) navigate('/wallet/deposit');
  }

  return (
    <Panel title="Pending Applications">
      <ul className="w-full divide-y divide-kv-hair">
        {drawEach(pendingIn(task), (application) => (
          <li
            key={application.id}
            className="flex flex-wrap items-center justify-between gap-3 py-3 first:pt-0 last:pb-0"
          >
            <p className="min-w-0 flex-1 basis-64 text-sm wrap-anywhere">
              {application.workerName || `User ${application.worker ?? applicantOf(application)}`} applied to
              your task <strong className="font-semibold">"{task.title}"</strong>
            </p>
            <div className="flex gap-2">
              <Button
                size="sm"
                loading={accept.pending?.[0] === application}
                disabled={busy}
                onClick={() => agree(application)}
              >
                Agree
              </Button>
              <Button
                size="sm"
                variant="outline"
                loading={reject.pending?.[0] === application}
                disabled={busy}
                onClick={() => reject.run(application)}
              >
                Reject
              </Button>
            </div>
          </li>
        ))}
      </ul>
    </Panel>
  );
}

/**
 * The application is sent only if mayPost returns a truthy value for both needs, the account and
 * the email.
 */
export function ApplyButton({ task }: { task: MarketTask }) {
  const mayPost = useMayPost();
  const { run, busy } = useAction(() => taskAPI.applyTask(task.id).catch(logFailure('ApplyFailed:')), {
    ...onTask(task.id),
    success: 'Apply completed!',
    failure: explain('Failed to apply for task'),
  });
  const question = 'You need to verify email first to accept tasks, go to verification?';
  return (
    <Button
      size="lg"
      loading={busy}
      disabled={busy}
      onClick={() => mayPost(['account', 'Please Login'], ['email', question]) && run()}
      className="self-start"
    >
      I want to take this task
    </Button>
  );
}

/** A task that nobody has asked for yet. */
export function OpenTask({ task }: { task: MarketTask }) {
  const { run, busy } = useAction(() => taskAPI.unpublishTask(task.id), {
    ...onTask(task.id),
    ask: () =>
      'OK to unlist this task? After unlisting, task will not accept new applications, but ongoing tasks unaffected. ',
    failure: explain('Failed to unlist task'),
  });
  // The arrow function keeps the click event from being passed to run as an argument.
  return (
    <Panel title="TasksOpen" text="No pending applications. Task is open, waiting for user applications.">
      <Button variant="danger-outline" loading={busy} disabled={busy} onClick={() => run()}>
        Unlist Task
      </Button>
    </Panel>
  );
}
