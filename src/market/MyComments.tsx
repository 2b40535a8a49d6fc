/*
 * Shows users their own comments in three tabs: both kinds together, those on tasks, and those on
 * posts. The tabs are built once per visit around a single loader, and each tab tells that loader
 * which sources it wants to see. Loaded rows become cards that link to the comment and offer its
 * deletion.
 */
import { useState } from 'react';
import { DeleteOwn } from '../community/DeleteOwn';
import { Badge } from '../core/ui/controls/Card';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { PageMain } from '../core/ui/controls/PageMain';
import { RecordCard } from '../core/ui/lists/RecordCard';
import { type RecordTab, RecordTabs } from '../core/ui/lists/RecordTabs';
import { formatDateTime } from '../core/ui/texts/dates';
import { deleteOwnComment, deletionFailure, type OwnComment, ownComments, type Source } from './ownComments';

const labels: Record<Source, string> = { task: 'Task Comment', community: 'Post Comment' };

/**
 * The tabs must share the one loader made here, because it remembers what each source last
 * answered. A list read under one tab can then stand in under another when the source declines.
 */
function commentTabs() {
  const load = ownComments();
  const tab = (key: string, label: string, ...shown: Source[]): RecordTab<OwnComment> => ({
    key,
    label,
    load: (page) => load(page, shown),
    card: (comment) => <OwnCommentCard comment={comment} />,
    // The source belongs in the key: the first tab mixes both kinds, and a task comment may have
    // the same id as a post comment.
    keyOf: ({ source, id }) => `${source} ${id}`,
    empty: (
      <EmptyState sign="💬" title="No comments yet" description="You have not posted any comments yet" />
    ),
    failure: 'GetFailed, PleaseRetry',
  });
  return [
    tab('all', 'All', 'task', 'community'),
    tab('task', labels.task, 'task'),
    tab('community', labels.community, 'community'),
  ] as const;
}

/** What the user wrote below tasks and posts. */
export function MyComments() {
  // Passed without calling it, so that React builds the tabs on the first render only. New tabs on
  // each render would bring a new loader with an empty memory.
  const [tabs] = useState(commentTabs);
  return (
    <PageMain lang="en" className="flex max-w-4xl flex-col gap-5">
      <header>
        <h1>My Comments</h1>
        <p className="mt-1 text-kv-muted">
          Manage all comments you have posted (task comments and community post comments)
        </p>
      </header>
      <RecordTabs arrows tabs={tabs} />
    </PageMain>
  );
}

function OwnCommentCard({ comment }: { comment: OwnComment }) {
  const [up, down] = comment.votes;
  return (
    <RecordCard
      to={comment.to}
      title={<span className="text-sm font-normal">{comment.content}</span>}
      titleLines={3}
      subtitle={`: ${comment.title}`}
      badges={<Badge tone={comment.source === 'task' ? 'info' : 'ok'}>{labels[comment.source]}</Badge>}
      facts={[formatDateTime(comment.createdAt, 'zh'), `👍 ${up} 👎 ${down}`]}
      open="View"
      actions={<DeleteOwn noun="comment" work={() => deleteOwnComment(comment)} failure={deletionFailure} />}
    />
  );
}
