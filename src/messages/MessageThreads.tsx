/*
 * Draws the page of conversations: a choice of tabs, a button that marks everything as read, and
 * the list. The page holds the chosen tab and the open dialog, while ThreadList fetches the
 * threads of that tab and shows a failure, a loading line, an empty state or the rows. A row hands
 * a dialog up through onDialog, and the page draws it next to the list for the person it is about.
 * Marking everything reloads what lies under allThreadsKey, so the unread counts follow.
 */
import { useState } from 'react';
import { detailOf, reason, wasDeclined } from '../core/api/errors';
import { reload } from '../core/api/queries';
import { messageAPI } from '../core/api/services';
import { useSession } from '../core/session/session';
import { userIdOf } from '../core/session/user';
import { drawEach } from '../core/ui/controls/Boundary';
import { Button } from '../core/ui/controls/Button';
import { ChoiceButtons } from '../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../core/ui/controls/EmptyState';
import { PageMain } from '../core/ui/controls/PageMain';
import { useAction } from '../core/ui/controls/useAction';
import { notify } from '../core/ui/dialogs/notify';
import { GrowingList } from '../core/ui/lists/GrowingList';
import { LoadFailure } from '../core/ui/loading/LoadFailure';
import { LoadingLine } from '../core/ui/loading/LoadingLine';
import { useNow } from '../core/ui/texts/useNow';
import type { PersonDialog } from './PersonActions';
import { ThreadRow } from './ThreadRow';
import { allThreadsKey, threadsKey, useThreads } from './threads';

const tabs = [
  ['', 'All'],
  ['task', 'Task Messages'],
  ['social', 'Direct Messages'],
] as const;

/**
 * Derived from the tabs, so a tab added there without its text in emptyTexts doesn't compile.
 */
type Tab = (typeof tabs)[number][0];

const emptyTexts: Record<Tab, string> = {
  '': 'Start chatting with users or task participants',
  task: 'Task messages will appear here',
  social: 'Direct messages will appear here',
};

/** The user's conversations with other people. The page speaks English only. */
export function MessageThreads() {
  // Also the key of ThreadList, so another tab mounts a new list instead of carrying over the
  // state of the last one.
  const [tab, setTab] = useState<Tab>('');
  const [dialog, setDialog] = useState<PersonDialog>();
  // A refusal by the platform shows its own reason, with "Unknown error" to fall back on; other
  // errors show their detail.
  const markAll = useAction(() => messageAPI.markAllThreadsAsRead(), {
    failure: (error) =>
      `Failed to mark: ${wasDeclined(error) ? reason(error, 'Unknown error') : detailOf(error)}`,
    success: 'All marked as read',
    report: notify,
    reloads: [allThreadsKey],
  });
  return (
    <PageMain lang="en" className="flex max-w-3xl flex-col gap-5">
      <header>
        <div className="flex items-center justify-between gap-4">
          <h1>Messages</h1>
          <Button
            variant="ghost"
            size="sm"
            className="-mr-3.5"
            loading={markAll.busy}
            disabled={markAll.busy}
            onClick={markAll.run}
          >
            Mark all as read
          </Button>
        </div>
        <p className="text-kv-body">View and manage all message conversations</p>
      </header>
      <ChoiceButtons label="Messages" options={tabs} value={tab} onChange={setTab} />
      <ThreadList key={tab} tab={tab} onDialog={setDialog} />
      {/* What was typed there outlives the list, should that fail to load. */}
      {dialog && <dialog.Dialog user={dialog.user} onClose={() => setDialog(undefined)} />}
    </PageMain>
  );
}

interface ThreadListProps {
  tab: Tab;
  onDialog: (dialog: PersonDialog) => void;
}

function ThreadList({ tab, onDialog }: ThreadListProps) {
  const ownId = useSession(({ user }) => userIdOf(user));
  // One moment shared by the rows, so their time labels are counted from the same point.
  const now = useNow(60_000);
  const { data: threads, error, isFetching } = useThreads(tab);
  // During a retry the error may still be there, but isFetching is true, so the loading line below
  // takes over from the failure.
  if (error && !isFetching) {
    const text = 'Failed to fetch conversation list';
    return (
      <LoadFailure language="en" retryLabel="Reload" onRetry={() => reload(threadsKey(tab))}>
        {wasDeclined(error) ? reason(error, text) : text}
      </LoadFailure>
    );
  }
  // Threads from an earlier load stay hidden as long as there is an error.
  if (!threads || error) return <LoadingLine>Loading...</LoadingLine>;
  // Reached only with threads and without an error, so a failed load can't pass for an empty list.
  if (threads.length === 0)
    return <EmptyState sign="💬" title="No messages yet" description={emptyTexts[tab]} />;
  return (
    <section aria-label="Conversations">
      <GrowingList items={threads}>
        {(drawn) => (
          <ul className="-mx-3 flex flex-col gap-0.5 sm:-mx-4">
            {drawEach(drawn, (thread) => (
              <ThreadRow key={thread.id} thread={thread} ownId={ownId} now={now} onDialog={onDialog} />
            ))}
          </ul>
        )}
      </GrowingList>
    </section>
  );
}
