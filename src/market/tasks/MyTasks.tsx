/*
 * Describes three tabs for RecordTabs, each with its own loader, card, empty notice and failure
 * text. The loaders return rows alone, without a total or a number of pages. Posted and marked
 * tasks share TaskBadges and participants, since both end in a MarketTask; an application carries
 * a status of its own, and the task inside it may be gone.
 */
import { Heart } from 'lucide-react';
import { path } from '../../core/api/path';
import { withoutNulls } from '../../core/records';
import { Badge } from '../../core/ui/controls/Card';
import { PageMain } from '../../core/ui/controls/PageMain';
import { RecordCard } from '../../core/ui/lists/RecordCard';
import { type RecordTab, RecordTabs } from '../../core/ui/lists/RecordTabs';
import { formatDay } from '../../core/ui/texts/dates';
import { formatAmount } from '../../wallet/money';
import { getTaskFavorites } from '../favoriteLists';
import type { MarketFavorite } from '../favorites';
import { MyListEmptyState } from '../MyListEmptyState';
import { getMyApplications, taskAddress } from './applications';
import { ownTasks } from './newTask';
import type { MarketTask, TaskApplication } from './records';
import { difficultyOf, ownStatus } from './vocabulary';

const created: RecordTab<MarketTask> = {
  key: 'created',
  label: 'Tasks I Created',
  // Runs the function of ownTasks directly. Null rows are dropped because the card reads task.id
  // at once and would throw on null.
  load: async () => ({ rows: withoutNulls(await ownTasks.queryFn()) }),
  card: (task) => (
    <RecordCard
      to={path`/tasks/${task.id}`}
      title={task.title || 'No title'}
      badges={<TaskBadges task={task} />}
      text={task.description}
      facts={[
        `💰 ${formatAmount(task.budget)} USD`,
        participants(task),
        `💬 ${task.commentCount ?? 0}`,
        `🕒 ${formatDay(task.createdAt, 'en')}`,
      ]}
      open="Manage"
    />
  ),
  empty: (
    <MyListEmptyState
      icon="📋"
      title="No Created Tasks"
      desc="Go to Task Hall and post your tasks"
      to="/create-task"
    />
  ),
  failure: 'Your tasks could not be loaded.',
};

const favorites: RecordTab<MarketFavorite> = {
  key: 'favorites',
  label: 'Favorited Tasks',
  // Asks for the first page of 20 and keeps just its rows, so a 21st favorite does not appear in
  // this tab.
  load: async () => ({ rows: (await getTaskFavorites(1, 20)).rows }),
  // createdAt belongs to the favorite, so the day shown is that of marking, not of posting.
  // Without a task the row draws nothing.
  card: ({ task, createdAt }) =>
    task && (
      <RecordCard
        to={path`/tasks/${task.id}`}
        title={task.title || 'No title'}
        badges={
          <>
            <TaskBadges task={task} />
            <Heart aria-hidden="true" className="size-5 fill-kv-err text-kv-err" />
          </>
        }
        text={task.description}
        facts={[
          `💰 +${formatAmount(task.budget)} USD`,
          participants(task),
          `🕒 ${formatDay(createdAt, 'en')}`,
        ]}
      />
    ),
  empty: <MyListEmptyState icon="❤️" title="No Favorited Tasks" desc="Task Hall Favorite Tasks" to="/tasks" />,
  failure: 'Your favorites could not be loaded.',
};

const applications: RecordTab<TaskApplication> = {
  key: 'applications',
  label: 'Apply Tasks',
  load: async () => ({ rows: await getMyApplications() }),
  // The link is built from the application's own taskId, so it stands even when the task is null
  // and the title reads Tasks Deleted. A budget that is missing or 0 reads N/A.
  card: ({ taskId, task, status, message, createdAt }) => (
    <RecordCard
      to={taskAddress({ taskId })}
      title={task?.title || 'Tasks Deleted'}
      badges={<StatusBadge status={status} />}
      facts={[
        `💰 ${Number(task?.budget) ? formatAmount(task?.budget) : 'N/A'} USD`,
        `🕒 ${formatDay(createdAt, 'en')}`,
      ]}
      open="View"
    >
      <p className="text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">
        Application Message: {message || 'No message'}
      </p>
    </RecordCard>
  ),
  empty: <MyListEmptyState icon="📝" title="No applications yet" desc="Task HallApply" to="/tasks" />,
  failure: 'Your applications could not be loaded.',
};

/** What the user has to do with the task market: posted, marked and asked for. */
export const MyTasks = () => (
  <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
    <header>
      <h1>My Tasks</h1>
      <p className="mt-1 text-kv-muted">Manage your created and favorited apply tasks</p>
    </header>
    <RecordTabs tabs={[created, favorites, applications]} />
  </PageMain>
);

/**
 * The defaults apply to undefined alone: a task with neither number gives 0/1.
 */
const participants = ({ currentParticipants = 0, maxParticipants = 1 }: MarketTask) =>
  `👥 ${currentParticipants}/${maxParticipants}`;

/**
 * Takes the bare status instead of a record, so that it serves tasks and applications alike.
 */
function StatusBadge({ status }: { status: string | undefined }) {
  const { text, tone } = ownStatus(status);
  return <Badge tone={tone}>{text}</Badge>;
}

/**
 * The difficulty is left out when difficultyOf finds none; the status badge is drawn in any case,
 * even for an undefined status.
 */
function TaskBadges({ task }: { task: MarketTask }) {
  const difficulty = difficultyOf(task.difficulty);
  return (
    <>
      {difficulty && <Badge tone={difficulty.tone}>{difficulty.text}</Badge>}
      <StatusBadge status={task.status} />
    </>
  );
}
