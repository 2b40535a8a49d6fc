/*
 * Draws the search bar of the task list with four filters and a link to the favourites. It holds
 * no state: text and filter come in as props, and changes go back through callbacks.
 */
import { buttonClasses } from '../../core/ui/controls/Button';
import { type Field, FieldTable } from '../../core/ui/controls/FieldTable';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { SearchBar } from '../../core/ui/controls/SearchBar';
import { filterOptions, queryFor, type TaskFilter } from './taskList';

/**
 * The name picks both the filter's property and its options, so the two cannot drift apart.
 */
const field = (name: keyof TaskFilter, label: string): Field<keyof TaskFilter> => ({
  name,
  label,
  kind: 'select',
  options: filterOptions[name],
});

const fields = [
  field('type', 'TasksCategory'),
  field('difficulty', 'DifficultyLevel'),
  field('status', 'TasksStatus'),
  field('sort', 'Sort By'),
];

interface TaskSearchProps {
  text: string;
  onType: (text: string) => void;
  /** Looks for these words among the tasks of this moment. */
  onSearch: (text: string) => void;
  /** The tasks are on their way. */
  busy: boolean;
  /**
   * The bar counts as filtered if `queryFor` yields parameters even for an empty text, so typed
   * words alone do not count.
   */
  filter: TaskFilter;
  /**
   * Receives only what changed, so the owner has to merge it into the filter.
   */
  onFilter: (changes: Partial<TaskFilter>) => void;
}

/** The search of the task list, with its filters behind a button. */
export const TaskSearch = ({ filter, onFilter, ...search }: TaskSearchProps) => (
  <SearchBar
    placeholder="Search by title or description..."
    searching="Searching..."
    isFiltered={Object.keys(queryFor('', filter)).length > 0}
    {...search}
  >
    <FieldTable
      fields={fields}
      values={filter}
      onChange={onFilter}
      className="w-full min-[480px]:grid-cols-2 xl:grid-cols-4"
    />
    <ScreenLink to="/favorites" className={buttonClasses('outline', 'sm')}>
      Favorite
    </ScreenLink>
  </SearchBar>
);
