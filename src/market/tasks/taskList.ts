import { textOf } from '../../core/records';
import { categoryOptions } from '../categories';
import type { MarketTask } from './records';
import { difficultyOptions, listStatus } from './vocabulary';

const anything = 'all';

/** What the reader of the task list looks for. */
export interface TaskFilter {
  type: string;
  difficulty: string;
  status: string;
  sort: string;
}

/** A search in the address, so that the way back to the list finds it as it was. What is usual isn't named. */
export function queryFor(search: string, filter: TaskFilter) {
  const chosen = Object.entries(filter).filter(
    ([name, value]) => value !== noFilter[name as keyof TaskFilter],
  );
  return { ...(search && { search }), ...Object.fromEntries(chosen) };
}

export const filterIn = (query: URLSearchParams): TaskFilter => ({
  type: query.get('type') ?? noFilter.type,
  difficulty: query.get('difficulty') ?? noFilter.difficulty,
  status: query.get('status') ?? noFilter.status,
  sort: query.get('sort') ?? noFilter.sort,
});

const wordOf = (status: string) => [status, listStatus(status).text] as const;

export const filterOptions = {
  type: [[anything, 'All Categories'], ...categoryOptions('filter')],
  difficulty: [[anything, 'All Difficulty'], ...difficultyOptions],
  status: [
    [anything, 'AllStatus'],
    ...['active', 'matching', 'in_progress', 'submitted', 'completed'].map(wordOf),
  ],
  sort: [
    ['recent', 'Latest'],
    ['reward', 'RewardsMaximum'],
    ['difficulty', 'DifficultySort'],
    ['completion', 'CompletedSort'],
  ],
} as const;

export const noFilter: TaskFilter = {
  type: anything,
  difficulty: anything,
  status: anything,
  sort: 'recent',
};

const byDifficulty = difficultyOptions.map(([difficulty]) => difficulty);
const placeOf = ({ difficulty = '' }: MarketTask) =>
  byDifficulty.includes(difficulty) ? byDifficulty.indexOf(difficulty) : byDifficulty.length;

const orders: Record<string, (one: MarketTask, other: MarketTask) => number> = {
  reward: (one, other) => (Number(other.budget) || 0) - (Number(one.budget) || 0),
  difficulty: (one, other) => placeOf(one) - placeOf(other),
  completion: (one, other) => (other.completedCount ?? 0) - (one.completedCount ?? 0),
};

/** The tasks that somebody looks for. Without another order they stay in the server's. */
export function findTasks(tasks: readonly MarketTask[], search: string, filter: TaskFilter): MarketTask[] {
  const words = search.toLowerCase();
  const found = tasks.filter(
    (task) =>
      (!words ||
        [task.title, task.description].some((text) => textOf(text)?.toLowerCase().includes(words))) &&
      (['status', 'type', 'difficulty'] as const).every(
        (field) => filter[field] === anything || filter[field] === task[field],
      ),
  );
  const order = orders[filter.sort];
  return order ? found.sort(order) : found;
}

/** How many tasks there are, in all and in the states that the reader may be waiting for. */
export function countTasks(tasks: readonly MarketTask[]) {
  const counted = ['active', 'matching', 'in_progress', 'completed'].map(
    (status) => [listStatus(status).text, tasks.filter((task) => task.status === status).length] as const,
  );
  return [['Total Tasks', tasks.length] as const, ...counted];
}
