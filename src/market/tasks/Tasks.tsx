/*
 * Loads the tasks in one request and then searches, filters and pages through them in the browser.
 * The search and the filter in force live in the address, while the words being typed and the
 * number of cards shown are local state. A new search, a filter change and "Load More" all pass
 * through one function that sets these together. The cards are cut from the tasks found by the
 * address, but the total beside "Load More" is counted with the typed words, so the two may differ
 * until the next step.
 */
import { useQuery } from '@tanstack/react-query';
import { useReducer, useRef, useState } from 'react';
import { useSearchParams } from 'react-router';
import { CommunityHotTopics } from '../../community/CommunityHotTopics';
import { logFailure } from '../../core/api/logFailure';
import { taskAPI } from '../../core/api/services';
import { readList, withoutNulls } from '../../core/records';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { PageMain } from '../../core/ui/controls/PageMain';
import { goOnAfter } from '../../core/ui/focus/goOnAfter';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { LoadingPart } from '../../core/ui/loading/LoadingPart';
import type { MarketTask } from './records';
import { type FavoriteMark, TaskCard } from './TaskCard';
import { TaskSearch } from './TaskSearch';
import { countTasks, filterIn, findTasks, queryFor, type TaskFilter } from './taskList';

/** How many more tasks "Load More" shows. */
const STEP = 30;

/**
 * The failure is logged on the way, but it must still reach the query, whose error state is what
 * the page shows. A null body or a missing list is read without throwing.
 */
async function getTasks() {
  const { data } = await taskAPI
    .getTasks<{ tasks?: unknown } | null>({ limit: 1000 })
    .catch(logFailure('Failed to load tasks:'));
  // Null entries are dropped here, once, so that the code further down can read a task's id
  // without checking.
  return withoutNulls(readList<MarketTask>(data?.tasks));
}

/** The task market as a list for everybody. It is loaded as a whole, and searched here. */
export function Tasks() {
  // The key holds neither search nor filter, so changing them works on the tasks already loaded
  // and sends no request.
  const list = useQuery({ queryKey: ['tasks'], queryFn: getTasks });
  const { data: tasks, isFetching } = list;
  // What is typed counts from the next search, filter or "Load More" on.
  const [query, setQuery] = useSearchParams();
  // This is the search in force, as opposed to the text in the box.
  const search = query.get('search') ?? '';
  const filter = filterIn(query);
  // Takes the search from the address on the first render, so that a shared or reloaded address
  // fills the box too.
  const [text, setText] = useState(search);
  const [count, setCount] = useState(STEP);

  // A failed first load counts as fetched as well, so the page gets past this point and can offer
  // the retry.
  if (!list.isFetched) return <LoadingPage language="en">Loading...</LoadingPage>;

  // Puts the given words into force. The count falls back to 30 unless the caller passes one:
  // after 60 shown cards a filter change starts again at 30, whereas "Load More" hands over 90.
  function look(text: string, changes: Partial<TaskFilter> = {}, count = STEP) {
    setText(text);
    setCount(count);
    // The changes are spread last, so they win over the present filter and the fields they leave
    // out stay as they are.
    setQuery(queryFor(text, { ...filter, ...changes }), { replace: true });
  }

  // An explicit search also fetches the tasks again; filters and "Load More" work with what is
  // there.
  function searchAgain(text: string) {
    look(text);
    void list.refetch();
  }

  return (
    <PageMain lang="en">
      <h1>Task Hall</h1>
      <p className="mt-1 text-kv-muted">Discover and complete various tasks, earn AI Agent USD</p>
      <div className="mt-6 flex flex-col gap-8 lg:flex-row lg:items-start">
        <div className="flex min-w-0 flex-1 flex-col gap-6">
          <TaskSearch
            text={text}
            onType={setText}
            onSearch={searchAgain}
            busy={isFetching}
            filter={filter}
            onFilter={(changes) => look(text, changes)}
          />
          {tasks && <Counters tasks={tasks} />}
          {list.isError && !isFetching && (
            <LoadFailure language="en" onRetry={list.refetch}>
              The tasks could not be loaded.
            </LoadFailure>
          )}
          {(tasks || isFetching) && (
            <TaskCards
              busy={isFetching}
              tasks={findTasks(tasks ?? [], search, filter)}
              count={count}
              total={findTasks(tasks ?? [], text, filter).length}
              onMore={() => look(text, {}, count + STEP)}
            />
          )}
        </div>
        <div className="empty:hidden lg:w-68 lg:shrink-0">
          <CommunityHotTopics />
        </div>
      </div>
    </PageMain>
  );
}

/**
 * Counts are taken from the whole loaded list, so they do not move with the search or the filter.
 */
const Counters = ({ tasks }: { tasks: readonly MarketTask[] }) => (
  <dl className="flex flex-wrap gap-2">
    {countTasks(tasks).map(([label, count]) => (
      <div
        key={label}
        className="flex flex-1 basis-24 flex-col-reverse rounded-2xl bg-kv-soft px-2 py-2.5 text-center"
      >
        <dt className="text-[13px] text-kv-muted">{label}</dt>
        <dd className="text-xl font-semibold tabular-nums">{count}</dd>
      </div>
    ))}
  </dl>
);

/**
 * Sets the given state instead of flipping it, so the same mark sent twice does no harm. A new
 * object is returned because React skips the redraw when a reducer gives back the old one.
 */
const marked = (favorites: Record<string, boolean>, { id, isFavorite }: FavoriteMark) => ({
  ...favorites,
  [id]: isFavorite,
});

interface TaskCardsProps {
  /** They are being loaded again. */
  busy: boolean;
  /**
   * Already narrowed by the search and the filter in force, but not yet cut to the count.
   */
  tasks: readonly MarketTask[];
  /** How many of them are shown. */
  count: number;
  /** How many there will be with the words that stand in the search box. */
  total: number;
  onMore: () => void;
}

function TaskCards({ busy, tasks, count, total, onMore }: TaskCardsProps) {
  // Nobody asks which tasks are favorites already: every visit starts with empty hearts.
  const [favorites, mark] = useReducer(marked, {});
  // Handed to the focus helper, which needs the list element itself.
  const list = useRef<HTMLUListElement>(null);
  // The cards are taken away during a reload. The marks are kept in this component and not in the
  // cards, so they outlast that. With 31 tasks and a count of 30, 30 are drawn and the button
  // stays; at 60 all 31 are drawn and it goes.
  const visible = busy ? [] : tasks.slice(0, count);

  // The order counts: the helper is called while the list still has its old length, and what it
  // returned runs after the list was asked to grow. With 30 cards shown, the focus then lands on
  // the 31st.
  function showMore() {
    const goOn = goOnAfter(list);
    onMore();
    goOn();
  }

  return (
    <section aria-labelledby="tasks" className="flex flex-col gap-4">
      <h2 id="tasks">TasksList</h2>
      {busy && <LoadingPart />}
      {!busy && visible.length === 0 && (
        <EmptyState
          sign="🔍"
          title="No tasks found"
          description="Try adjusting search requirements or filter options"
        />
      )}
      <ul ref={list} className="grid gap-4 md:grid-cols-2">
        {drawEach(visible, (task) => (
          <li key={task.id} className="min-w-0">
            <TaskCard task={task} isFavorite={favorites[task.id] === true} onMark={mark} />
          </li>
        ))}
      </ul>
      {!busy && tasks.length > count && (
        <div className="flex flex-col items-center gap-2 text-[13px] text-kv-muted">
          <Button variant="secondary" onClick={showMore}>
            Load More
          </Button>
          Showing {visible.length} / {total}
        </div>
      )}
    </section>
  );
}
