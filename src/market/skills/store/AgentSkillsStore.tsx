/*
 * Lists the store's packages from one of two sources: the paged catalogue, or the result of a
 * search. The category lives in the address, so links and the Back button work with it, while the
 * sort and the submitted search are local state. A search belongs to the category in which it was
 * made and ends when that changes. Both sources are brought into one shape, and the markup draws
 * whichever applies.
 */
import { ListFilter, Search } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { useSearchParams } from 'react-router';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { Button } from '../../../core/ui/controls/Button';
import { ChoiceButtons } from '../../../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../../../core/ui/controls/EmptyState';
import { IconInput } from '../../../core/ui/controls/IconInput';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { Pager } from '../../../core/ui/lists/Pager';
import { useLastKnown } from '../../../core/ui/lists/useLastKnown';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import { LoadingPart } from '../../../core/ui/loading/LoadingPart';
import { AgentSkillCard } from './AgentSkillCard';
import { agentSkillCategories, packageCategory } from './packageCategories';
import { agentSkillSorts, type PackageSort, useFoundPackages, usePackages } from './packages';

/**
 * The empty key stands for all categories and matches the value used when the address names none.
 */
const chips = [
  ['', '🧩 All'],
  ...agentSkillCategories.map((key) => [key, packageCategory('catalogue', key)] as const),
] as const;

/** The packages that teach an agent a skill, by category or as a search finds them. */
export function AgentSkillsStore() {
  const [query, setQuery] = useSearchParams();
  const category = query.get('category') ?? '';
  // What is being typed. It becomes a search only on submit, when its trimmed form goes into the
  // view.
  const [text, setText] = useState('');
  const [sort, setSort] = useState<PackageSort>('popular');
  const noSearch = { category, words: '', turn: 0 };
  // The submitted search with its category. Empty words mean that the catalogue is shown.
  const [view, setView] = useState(noSearch);
  // A search ends with the category in which it was made, also on the way back.
  if (view.category !== category) setView(noSearch);
  // The state set above counts only from the next render. In this one the old words must not reach
  // the hooks below together with the new category, so the empty search stands in for them.
  const { words, turn } = view.category === category ? view : noSearch;

  // The last argument switches the catalogue off during a search, so changing the sort then sends
  // no request.
  const list = usePackages(category, sort, words === '');
  const { page, pages, turns } = list;
  // The number in the header counts the catalogue and not what a search found.
  const total = useLastKnown(list.total);
  // The turn grows with every submit, so searching for the same words again still hands the hook a
  // new value.
  const found = useFoundPackages(words, turn);
  // The search result gets its data under the name rows, as the catalogue has it; error,
  // isFetching and refetch are read from either one alike.
  const shown = words ? { ...found, rows: found.data } : list;

  // Starts a search, or ends one if the field is blank: "  " is trimmed to nothing, and the
  // catalogue returns. Without preventDefault the browser would submit the form itself and load
  // the page anew.
  function search(event: FormEvent) {
    event.preventDefault();
    const words = text.trim();
    setView({ category, words, turn: turn + 1 });
    // A blank submit while the catalogue is already shown changes neither category, sort nor page,
    // so the reload has to be asked for.
    if (!words) void list.refetch();
  }

  function choose(key: string) {
    // Another category only changes the address; the check during rendering then ends the search.
    // The key for all gives an address without a query.
    if (key !== category) return setQuery(key ? { category: key } : {});
    // Choosing the current category again leaves the address alone, so the search is ended and the
    // first page opened by hand.
    setView(noSearch);
    list.open(1);
  }

  // The loading sign appears only while there are no rows, and a failure only once fetching has
  // stopped. The empty state needs a list with no entries; rows that are still undefined don't
  // count. The pager belongs to the catalogue alone, and only when it has more than one page.
  return (
    <PageMain lang="en" className="flex flex-col gap-5">
      <header>
        <h1>Agent Skills library</h1>
        <p className="mt-1 min-h-6 text-kv-muted">
          {total !== undefined && `AI Agent canmodulelibrary · ${total}  Skills Available`}
        </p>
      </header>
      <form onSubmit={search} className="flex max-w-xl gap-2.5">
        <div className="min-w-0 flex-1">
          <IconInput
            icon={Search}
            enterKeyHint="search"
            aria-label="Search Skills..."
            placeholder="Search Skills..."
            value={text}
            onChange={({ target }) => setText(target.value)}
          />
        </div>
        <Button type="submit" className="min-h-12">
          Search
        </Button>
      </form>
      <ChoiceButtons label="Category" look="chips" options={chips} value={category} onChange={choose} />
      <div className="flex items-center gap-2.5">
        <ListFilter aria-hidden="true" className="size-4 shrink-0 text-kv-muted max-sm:hidden" />
        <ChoiceButtons label="Sort" options={agentSkillSorts} value={sort} onChange={setSort} />
      </div>
      {!shown.rows && shown.isFetching && <LoadingPart />}
      {shown.error && !shown.isFetching && (
        <LoadFailure language="en" onRetry={shown.refetch}>
          The skills could not be loaded.
        </LoadFailure>
      )}
      {shown.rows?.length === 0 && <EmptyState sign="🧩" title="No  Skills" />}
      <ul aria-label="Skills" className="grid gap-4 empty:hidden sm:grid-cols-2 lg:grid-cols-3">
        {drawEach(shown.rows, (skill) => (
          <li key={skill.id} className="min-w-0">
            <AgentSkillCard skill={skill} />
          </li>
        ))}
      </ul>
      {!words && pages > 1 && <Pager {...turns} toTop language="en" position={`${page} / ${pages}`} />}
    </PageMain>
  );
}
