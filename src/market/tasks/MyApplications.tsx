/*
 * Lists the tasks the user applied for and lets a waiting application be withdrawn. RecordTabs
 * loads the single tab and draws an ApplicationCard for each row. The card runs the withdrawal
 * itself and then has the record lists reloaded, so the new state comes from the server and is not
 * kept in the card. Loading and withdrawing both explain their failures through explainFailure,
 * each with its own fallback words.
 */
import { isFromPlatform, reason } from '../../core/api/errors';
import { Button, buttonClasses } from '../../core/ui/controls/Button';
import { Badge, type BadgeTone } from '../../core/ui/controls/Card';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { Notice } from '../../core/ui/controls/Notice';
import { PageMain } from '../../core/ui/controls/PageMain';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { useAction } from '../../core/ui/controls/useAction';
import { spoken } from '../../core/ui/dialogs/browserDialogs';
import { RecordCard } from '../../core/ui/lists/RecordCard';
import { type RecordTab, RecordTabs, recordsKey } from '../../core/ui/lists/RecordTabs';
import { formatDateTime } from '../../core/ui/texts/dates';
import { formatAmount } from '../../wallet/money';
import { getMyApplications, taskAddress, withdraw } from './applications';
import type { TaskApplication } from './records';

/** The server's words, else those of the step, unless it never answered. */
const explainFailure = (text: string) => (error: unknown) =>
  reason(error, isFromPlatform(error) ? text : 'WebError, Please waitRetry');

const applications: RecordTab<TaskApplication> = {
  key: 'applications',
  label: 'Applications',
  // The rows arrive all at once, so no page number is taken and no total is returned.
  load: async () => ({ rows: await getMyApplications() }),
  card: (application) => <ApplicationCard application={application} />,
  empty: (
    <EmptyState
      sign="📋"
      title="No applications yet"
      description="YouReturnSubmitAcceptPlease"
      action={
        <ScreenLink to="/tasks" className={buttonClasses()}>
          Task
        </ScreenLink>
      }
    />
  ),
  failure: explainFailure('LoadFailed'),
};

/** Which tasks the user has asked for, and what became of it. */
export const MyApplications = () => (
  <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
    <header>
      <h1>My SubmissionsPlease</h1>
      <p className="mt-1 text-kv-muted">ViewYouSubmitAcceptPleaseStatus</p>
    </header>
    <RecordTabs tabs={[applications]} />
  </PageMain>
);

/**
 * Stands for pending and for every status missing from the map below, such as frozen.
 */
const waiting: [string, BadgeTone] = ['Review', 'warn'];
/**
 * The key type admits undefined so that an application without a status can be looked up too; it
 * finds nothing and falls back to waiting.
 */
const states = new Map<string | undefined, typeof waiting>([
  ['accepted', ['Accept', 'ok']],
  ['rejected', ['Rejected', 'error']],
  ['cancelled', ['Cancel', 'neutral']],
]);

/**
 * A component rather than part of the tab's card function, because useAction is a hook and each
 * row needs a busy state of its own.
 */
function ApplicationCard({ application }: { application: TaskApplication }) {
  const { status, message = '', createdAt, reviewedAt, rejectionReason, task } = application;
  // The badge is forgiving, the buttons are not: they compare the status itself, so a frozen
  // application reads Review but cannot be cancelled.
  const [state, tone] = states.get(status) ?? waiting;
  // Keys written after the spread win over those of spoken. The question in ask comes first, and
  // the withdrawal is sent only if the user agrees.
  const { run, busy } = useAction(() => withdraw(application), {
    ...spoken,
    ask: () => 'OKCancelPlease?',
    success: 'PleaseCancel',
    failure: explainFailure('CancelFailed'),
    reloads: [recordsKey],
  });
  // Number turns a missing budget into NaN and null into 0. Both are falsy, as is a real 0, so all
  // three read N/A, while 36 goes on to formatAmount.
  const budget = Number(task?.budget) ? formatAmount(task?.budget) : 'N/A';
  return (
    <RecordCard
      to={taskAddress(application)}
      title={task?.title || 'TaskDelete'}
      subtitle={`: ${budget} | PostsID: ${task?.creator || 'N/A'}`}
      badges={<Badge tone={tone}>{state}</Badge>}
      facts={[
        `PleaseTime: ${formatDateTime(createdAt, 'zh')}`,
        ...(reviewedAt ? [`ReviewTime: ${formatDateTime(reviewedAt, 'zh')}`] : []),
      ]}
      open="ViewTask"
      actions={
        <>
          {status === 'pending' && (
            <Button variant="danger-outline" size="sm" loading={busy} disabled={busy} onClick={() => run()}>
              CancelPlease
            </Button>
          )}
          {status === 'accepted' && (
            <ScreenLink to="/messages" className={buttonClasses('secondary', 'sm')}>
              Send Message
            </ScreenLink>
          )}
        </>
      }
    >
      <p className="text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">Please: {message}</p>
      {rejectionReason && (
        <Notice role="note" className="mt-3">
          RejectReason: {rejectionReason}
        </Notice>
      )}
    </RecordCard>
  );
}
