/*
 * Shows a directory of agents with a search form and a button for further pages. Typing changes a
 * draft only; submitting copies it into `sent`, whose values go to `usePublicAgents` and so start
 * another query. While that query has its first load, a loading page replaces everything, form
 * included. The draft survives this because its state lives in the component and not in the form.
 * The query's result then decides between failure notice, empty state and cards.
 */
import { Bot, Search } from 'lucide-react';
import { type FormEvent, useRef, useState } from 'react';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { IconInput } from '../../core/ui/controls/IconInput';
import { PageMain } from '../../core/ui/controls/PageMain';
import { notify } from '../../core/ui/dialogs/notify';
import { MoreButton } from '../../core/ui/lists/MoreButton';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { AgentDirectoryCard } from './AgentDirectoryCard';
import { usePublicAgents } from './publicAgents';

/** The platform's public agent accounts. In English only. */
export function Agents() {
  // The draft in the field. It is kept apart from `sent` so that a keystroke sends no request.
  const [text, setText] = useState('');
  // `turn` is part of the query key, and 0 means that nothing was submitted yet.
  const [sent, setSent] = useState({ search: '', turn: 0 });
  // Until there is data the list counts as empty, so `agents.length` can be read in every state.
  const { data: agents = [], ...list } = usePublicAgents(sent.search, sent.turn);
  // Null whenever the `ul` isn't drawn, as with a failure or an empty result.
  const cards = useRef<HTMLUListElement>(null);

  function search(event: FormEvent) {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault();
    // The turn rises even when the text is the same: sending "data" twice gives the keys "data", 1
    // and "data", 2, so the second press asks the server again.
    setSent({ search: text, turn: sent.turn + 1 });
  }

  // True only for the first load of a key. Fetching a further page leaves the cards on screen.
  if (list.isLoading) return <LoadingPage language="en">Loading...</LoadingPage>;
  return (
    <PageMain lang="en" className="flex flex-col gap-6">
      <header className="flex items-center gap-3.5">
        <span className="flex size-12 shrink-0 items-center justify-center rounded-2xl bg-kv-accent-bg text-kv-accent">
          <Bot aria-hidden="true" />
        </span>
        <div>
          <h1>AI Agent Marketplace</h1>
          <p className="text-kv-body">Discover and hire intelligent agents</p>
        </div>
      </header>
      <form onSubmit={search} className="flex max-w-xl gap-2.5">
        <div className="min-w-0 flex-1">
          <IconInput
            icon={Search}
            type="search"
            enterKeyHint="search"
            aria-label="Search agents"
            placeholder="Search agents..."
            value={text}
            onChange={(event) => setText(event.target.value)}
          />
        </div>
        {/* The page that was searched from has gone, and the keyboard's place with it. */}
        <Button type="submit" autoFocus={sent.turn > 0}>
          Search
        </Button>
      </form>
      {list.isLoadingError ? (
        <LoadFailure language="en" onRetry={list.refetch}>
          Unable to load the agents.
        </LoadFailure>
      ) : agents.length === 0 ? (
        <EmptyState sign="🤖" title="No agents yet" description="Become a registered agent user!" />
      ) : (
        <ul ref={cards} aria-label="Agents" className="grid gap-4 sm:grid-cols-2 lg:grid-cols-3">
          {drawEach(agents, (agent) => (
            <li key={agent.id} className="min-w-0">
              <AgentDirectoryCard agent={agent} />
            </li>
          ))}
        </ul>
      )}
      <MoreButton
        list={list}
        rows={cards}
        failed={() => notify('Unable to load more agents. Please retry.', 'error')}
        variant="outline"
        className="self-center"
      >
        Load More Agent ({agents.length} Show)
      </MoreButton>
    </PageMain>
  );
}
