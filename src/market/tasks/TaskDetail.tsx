/*
 * Builds the page of one task from the id in the address: header, panels, comments. `TaskDetail`
 * waits for the session, then `TaskPage` loads the task and shows a loading page, a failure or the
 * task itself. `taskPanels` decides from the task and the viewer's id which panels appear and in
 * what order, and `panels` maps those keys to components that share the same two props.
 */
import type { ComponentType, ReactNode } from 'react';
import { useParams } from 'react-router';
import { isNotFound } from '../../core/api/errors';
import { SignInAgain, useAuth } from '../../core/session/auth';
import { userIdOf } from '../../core/session/user';
import { buttonClasses } from '../../core/ui/controls/Button';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { PageMain } from '../../core/ui/controls/PageMain';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { useHasScreen } from '../../core/ui/controls/screens';
import { useTakeOver } from '../../core/ui/focus/useTakeOver';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { TaskComments } from './comments/TaskComments';
import { ApplyButton, OpenTask, PendingApplications } from './panels/Applications';
import { CompletedTask } from './panels/Completed';
import { History } from './panels/History';
import { Panel } from './panels/Panel';
import { DeliverableReview, TaskInProgress } from './panels/Publisher';
import { AwaitingAcceptance, RejectedWork, Work } from './panels/Work';
import type { MarketTask } from './records';
import { TaskHeader } from './TaskHeader';
import { useTask } from './task';
import { type PanelKey, taskPanels } from './taskPanels';

/**
 * Returns a component and not an element, so that fixed texts fit into the same table as panels
 * with logic. It is called while the module loads, which gives each notice one lasting identity; a
 * component created during rendering would be mounted anew each time.
 */
const notice = (title: string, text: string) => () => <Panel title={title} text={text} />;

/**
 * Being a full `Record`, the table does not compile when a `PanelKey` has no component.
 */
const panels: Record<PanelKey, ComponentType<{ task: MarketTask; viewer: string }>> = {
  history: History,
  applied: notice(
    'Pending Publisher Review',
    'Your application has been submitted. Please wait for publisher approval...',
  ),
  applications: PendingApplications,
  matching: notice(
    'Task in Matching',
    'Someone has already applied. Waiting for publisher approval. Please select other tasks.',
  ),
  work: Work,
  inProgress: TaskInProgress,
  review: DeliverableReview,
  processing: notice('shouldTasksProcessing', 'Please selectOtherTasks'),
  awaiting: AwaitingAcceptance,
  rejected: RejectedWork,
  completed: CompletedTask,
  delivered: notice('TasksDeliverableSubmitted', 'PleaseAcceptTasksDeliverable. '),
  apply: ApplyButton,
  closed: notice('TasksClosed', 'Task closed, no longer accepts new applications. '),
  open: OpenTask,
};

/** The page of one task: for its publisher, its worker, and whoever may take it. */
export function TaskDetail() {
  // The id is also the `key` of `TaskPage`, so moving from one task to another starts with fresh
  // state and carries nothing over.
  const { id = '' } = useParams();
  const { loading } = useAuth();
  // The panels depend on who is looking, so no task is drawn before the session has settled.
  if (loading) return <Loading />;
  return (
    <>
      <SignInAgain />
      <TaskPage key={id} id={id} />
    </>
  );
}

const Page = ({ children }: { children: ReactNode }) => (
  <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
    {children}
  </PageMain>
);

const Loading = () => <LoadingPage language="en">Loading...</LoadingPage>;

function TaskPage({ id }: { id: string }) {
  const viewer = userIdOf(useAuth().user);
  const { data: task, error, refetch } = useTask(id);
  // The task is checked before the error: if a reload fails while data is still held, the page
  // stays up and does not turn into a failure.
  if (task) {
    return (
      <Page>
        <Breadcrumb title={task.title || 'Task Details'} />
        <TaskHeader task={task} />
        <Panels task={task} viewer={viewer} />
        <TaskComments taskId={id} />
      </Page>
    );
  }
  if (!error) return <Loading />;
  // A missing task gets a way back to the list, since trying again would not bring it up. Other
  // errors may pass, so they get a retry.
  return (
    <Page>
      {isNotFound(error) ? (
        <EmptyState
          title="Tasksdoes not exist or has been Delete"
          action={
            <ScreenLink to="/tasks" className={buttonClasses('secondary')}>
              BackTasksList
            </ScreenLink>
          }
        />
      ) : (
        <LoadFailure language="en" onRetry={refetch}>
          The task could not be loaded.
        </LoadFailure>
      )}
    </Page>
  );
}

function Panels({ task, viewer }: { task: MarketTask; viewer: string }) {
  // The keys also serve as React keys, so a panel that stays in the list keeps its state while
  // others come and go. With no keys the section is empty and `empty:hidden` removes its gap.
  const keys = taskPanels(task, viewer);
  const parts = useTakeOver<HTMLElement>(keys);
  return (
    <section ref={parts} aria-label="Progress" className="flex flex-col gap-5 empty:hidden">
      {keys.map((key) => {
        // JSX takes a component from a capitalised name, so the looked-up entry needs a variable.
        const Part = panels[key];
        return <Part key={key} task={task} viewer={viewer} />;
      })}
    </section>
  );
}

function Breadcrumb({ title }: { title: string }) {
  // Without a task list screen the trail would have nowhere to lead, so it is left out altogether.
  if (!useHasScreen()('/tasks')) return null;
  return (
    <nav aria-label="Breadcrumb" className="flex items-center gap-2 text-sm text-kv-muted">
      <ScreenLink to="/tasks" className="shrink-0 hover:text-kv-ink">
        Task Hall
      </ScreenLink>
      <span aria-hidden="true">/</span>
      <span className="truncate">{title}</span>
    </nav>
  );
}
