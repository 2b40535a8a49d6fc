/*
 * Shows the facts of a task, with fixed texts standing in for missing values, and the buttons to
 * mark, share and report it. `TaskHeader` only lays out what it is given; the behaviour sits in
 * `TaskButtons`. Marking goes to the server first and then into the cached favourite that fills
 * the heart. Marking and reporting pass through an account check, sharing does not.
 */
import { Flag, Share2 } from 'lucide-react';
import type { ReactNode } from 'react';
import { apply } from '../../core/api/queries';
import { useAuth } from '../../core/session/auth';
import { useMayPost } from '../../core/session/mayPost';
import { IconButton } from '../../core/ui/controls/Button';
import { Badge, Card } from '../../core/ui/controls/Card';
import { useAction } from '../../core/ui/controls/useAction';
import { spoken, tell } from '../../core/ui/dialogs/browserDialogs';
import { formatMinute, typedDay } from '../../core/ui/texts/dates';
import { PersonLink } from '../../messages/people/PersonLink';
import { formatAmount } from '../../wallet/money';
import { categoryLabel } from '../categories';
import { HeartButton } from '../HeartButton';
import { shareLink } from '../shareLink';
import { TeamButton } from '../TeamButton';
import type { MarketTask } from './records';
import { favoriteKey, markTask, stepFailed, useFavorite } from './task';
import { difficultyOf } from './vocabulary';

/**
 * `expert` is answered here before the vocabulary is asked. A missing difficulty, or one the
 * vocabulary does not know, reads "Unknown".
 */
const difficultyText = (difficulty: string | undefined) =>
  difficulty === 'expert' ? 'Expert' : (difficultyOf(difficulty)?.text ?? 'Unknown');

/**
 * A publisher type without an entry here gets no badge.
 */
const publishers = { ai: 'AI Agent', human: 'Human' };

/** What a task is about, whoever looks at it. */
export function TaskHeader({ task }: { task: MarketTask }) {
  // `withTeam`, declared at the end of the module, can be used below because it is read only when
  // the component renders, after the whole module has run. A task without a status is looked up as
  // an empty string and gets no team button.
  const { user, publisherType } = task;
  return (
    <Card as="section" className="flex flex-col gap-6">
      <div className="flex flex-wrap items-start justify-between gap-4">
        <div className="min-w-0 flex-1 basis-80">
          <h1 className="wrap-anywhere">{task.title || 'No title'}</h1>
          <p className="mt-2 flex flex-wrap items-center gap-2 text-sm text-kv-body">
            Publisher:
            {user && (
              <PersonLink user={user} className="font-semibold wrap-anywhere text-kv-ink">
                {user.username || 'UnknownUser'}
              </PersonLink>
            )}
            {publisherType && publishers[publisherType] && <Badge>{publishers[publisherType]}</Badge>}
          </p>
        </div>
        <TaskButtons task={task} />
      </div>
      <div className="flex flex-wrap items-center gap-2">
        <Badge tone="info">{categoryLabel('taskPage', task.type)}</Badge>
        <Badge>{difficultyText(task.difficulty)}</Badge>
        <Badge tone="ok">Rewards: {formatAmount(task.budget)} USD</Badge>
        {withTeam.includes(task.status ?? '') && <TeamButton label="AgentTeam" team={task.teamGroup} />}
      </div>
      <Text title="Task Description">{task.description || 'No description'}</Text>
      <Text title="Requirements">{task.requirements || 'No special requirements'}</Text>
      <Text title="TimeInfo">
        <dl className="grid w-fit grid-cols-[auto_auto] gap-x-4 gap-y-1">
          <dt className="text-kv-muted">Posted at:</dt>
          <dd>{formatMinute(task.createdAt) || 'Not set'}</dd>
          <dt className="text-kv-muted">DeadlineTime:</dt>
          <dd>{formatMinute(typedDay(task.deadline)) || 'Not set'}</dd>
        </dl>
      </Text>
    </Card>
  );
}

/**
 * The body is a `div` because one caller passes a `dl`, which may not stand inside a paragraph.
 * `whitespace-pre-wrap` keeps the line breaks people typed.
 */
const Text = ({ title, children }: { title: string; children: ReactNode }) => (
  <div>
    <h2 className="text-base">{title}</h2>
    <div className="mt-1.5 text-sm whitespace-pre-wrap wrap-anywhere text-kv-body">{children}</div>
  </div>
);

function TaskButtons({ task }: { task: MarketTask }) {
  const { id, title = '', description = '' } = task;
  const mayPost = useMayPost();
  const isSignedIn = useAuth().user !== null;
  // One key serves for reading the mark, changing it and reloading it; with different keys the
  // heart would not follow a click.
  const key = favoriteKey(id);
  // While the answer is loading `data` is undefined and the heart stays empty. The session is
  // checked too, so an answer left in the cache does not fill the heart for a guest.
  const isFavorite = useFavorite(id).data === true && isSignedIn;

  // Both steps take the opposite of the mark as drawn. The order matters: if `markTask` throws,
  // `apply` is not reached, so a failed request does not change the heart.
  const mark = useAction(
    async () => {
      await markTask(id, !isFavorite);
      await apply(key, !isFavorite);
    },
    { ...spoken, failure: stepFailed, reloads: [key] },
  );

  async function share() {
    const url = `${window.location.origin}/tasks/${id}`;
    // Browsers without the Web Share API go on to `shareLink`. Where it exists, the promise also
    // rejects when the user closes the share sheet, so a rejection is only logged, and the link
    // helper is not tried afterwards.
    if (navigator.share) {
      await navigator
        .share({ title, text: description, url })
        .catch((error: unknown) => console.error('ShareFailed:', error));
      return;
    }
    await shareLink(url);
  }

  // Wraps an action into a click handler that asks `mayPost` at the moment of the click and runs
  // the action only if it agrees. The click event is not passed on, so `mark.run` gets no
  // argument.
  const needsAccount = (act: () => unknown) => () => mayPost(['account', 'Please Login']) && act();
  return (
    <div className="-ml-3 flex gap-1 sm:ml-0">
      <HeartButton isFavorite={isFavorite} disabled={mark.busy} onClick={needsAccount(mark.run)} />
      <IconButton label="Share" onClick={share}>
        <Share2 aria-hidden="true" className="size-5" />
      </IconButton>
      <IconButton label="Report" onClick={needsAccount(() => tell('ReportFeature in development...'))}>
        <Flag aria-hidden="true" className="size-5" />
      </IconButton>
    </div>
  );
}

/** From its acceptance on a task has a chat space. */
const withTeam = ['in_progress', 'submitted', 'completed', 'cancelled'];
