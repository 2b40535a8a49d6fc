/*
 * Shows the market's list of services with a search, category chips and a button for more. Two
 * states are kept apart: `text` follows the typing, while `choice` is what was last searched for
 * and decides which list is loaded. `load` is the one way from the first to the second, and it
 * also writes the search into the address. The page and `SkillCards` call `useSkillList` with the
 * same choice: the page to know whether the first load is running, the cards to draw the rows.
 */
import { memo, useRef, useState } from 'react';
import { useSearchParams } from 'react-router';
import { drawEach } from '../../../core/ui/controls/Boundary';
import { buttonClasses } from '../../../core/ui/controls/Button';
import { ChoiceButtons } from '../../../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../../../core/ui/controls/EmptyState';
import { Notice } from '../../../core/ui/controls/Notice';
import { PageMain } from '../../../core/ui/controls/PageMain';
import { ScreenLink } from '../../../core/ui/controls/ScreenLink';
import { SearchBar } from '../../../core/ui/controls/SearchBar';
import { MoreButton } from '../../../core/ui/lists/MoreButton';
import { LoadFailure } from '../../../core/ui/loading/LoadFailure';
import { LoadingPage } from '../../../core/ui/loading/LoadingPage';
import { LoadingPart } from '../../../core/ui/loading/LoadingPart';
import { SkillCard } from './SkillCard';
import { type SkillChoice, skillCategoryOptions, useSkillCategories, useSkillList } from './skillList';

/** The services that people offer for hire. */
export function Skills() {
  // The way back to the list finds the search as it was.
  const [query, setQuery] = useSearchParams();
  const [text, setText] = useState(query.get('search') ?? '');
  // Typing leaves this object untouched, which is what lets the memoized `SkillCards` skip
  // redrawing; an object built anew on each render would defeat that. `turn` counts the searches
  // since the page was opened.
  const [choice, choose] = useState<SkillChoice>({
    category: query.get('category') ?? '',
    keyword: text,
    turn: 0,
  });
  const categories = useSkillCategories();
  const { isLoading } = useSkillList(choice);

  // The search bar passes only the text, so the category stays. A chip passes an empty text with
  // its category, so switching category clears the search.
  function load(text: string, category = choice.category) {
    setText(text);
    const keyword = text.trim();
    choose({ category, keyword, turn: choice.turn + 1 });
    // Empty parts are left out of the address: ' Lamps ' in lifestyle gives
    // `?search=Lamps&category=lifestyle`, and an empty search without category gives none.
    // Replacing the entry keeps single searches out of the browser's history.
    setQuery({ ...(keyword && { search: keyword }), ...(category && { category }) }, { replace: true });
  }

  // Only the very first load takes over the whole page. On later ones the search bar has to stay,
  // so that a new search can be made while one is still running.
  if (isLoading && choice.turn === 0) return <LoadingPage language="en">Loading...</LoadingPage>;
  return (
    <PageMain lang="en" className="flex flex-col gap-6">
      <header className="flex flex-wrap items-start justify-between gap-4">
        <div>
          <h1>Skill Services</h1>
          <p className="mt-1 text-kv-muted">Discover professional skill services, hire with one click</p>
        </div>
        <ScreenLink to="/skills/create" className={buttonClasses()}>
          Publish Skill
        </ScreenLink>
      </header>
      <SearchBar
        placeholder="Search by skill name or description..."
        text={text}
        onType={setText}
        onSearch={load}
        isFiltered={choice.category !== ''}
      >
        <ChoiceButtons
          label="Category"
          look="chips"
          options={[['', 'All'], ...skillCategoryOptions(categories.data)]}
          value={choice.category}
          onChange={(category) => load('', category)}
          className="w-full min-w-0 max-sm:flex-nowrap max-sm:overflow-x-auto max-sm:[&>button]:shrink-0"
        />
      </SearchBar>
      <SkillCards choice={choice} />
    </PageMain>
  );
}

/** They may be hundreds, and nothing about them changes while somebody types. */
const SkillCards = memo(({ choice }: { choice: SkillChoice }) => {
  const list = useSkillList(choice);
  // `skills` falls back to an empty list for drawing, but the empty notice looks at `list.data`
  // itself. Otherwise a list that is loading or has failed would claim there are no services.
  const { data: skills = [], isLoading, isLoadingError } = list;
  // Gives `MoreButton` access to the drawn rows.
  const cards = useRef<HTMLUListElement>(null);

  // A failed first load shows a retry in place of cards, while a failed further page only adds a
  // notice below the cards already there.
  return (
    <>
      {isLoading && <LoadingPart />}
      {isLoadingError && (
        <LoadFailure language="en" onRetry={list.refetch}>
          The skills could not be loaded.
        </LoadFailure>
      )}
      {list.data?.length === 0 && (
        <EmptyState sign="🛠️" title="No skills yetService" description="No public skill services yet" />
      )}
      <ul ref={cards} aria-label="Skills" className="grid gap-4 empty:hidden sm:grid-cols-2 lg:grid-cols-3">
        {drawEach(skills, (skill) => (
          <li key={skill.id} className="min-w-0">
            <SkillCard skill={skill} />
          </li>
        ))}
      </ul>
      {list.isFetchNextPageError && <Notice>More skills could not be loaded.</Notice>}
      <MoreButton list={list} rows={cards} className="self-center">
        Load MoreSkill ({skills.length} Show)
      </MoreButton>
    </>
  );
});
