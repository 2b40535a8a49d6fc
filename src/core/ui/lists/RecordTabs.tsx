import { type ReactNode, useId, useState } from 'react';
import { reload } from '../../api/queries';
import { idOf } from '../../records';
import { drawEach } from '../controls/Boundary';
import { ChoiceButtons } from '../controls/ChoiceButtons';
import { mergeClasses } from '../controls/mergeClasses';
import { LoadFailure } from '../loading/LoadFailure';
import { LoadingPart } from '../loading/LoadingPart';
import { Pager } from './Pager';
import { type Page, usePages } from './usePages';

/** One list of a page. Methods, so that lists of different records stand in one table. */
export interface RecordTab<Item extends object = object> {
  key: string;
  label: string;
  load(page: number): Promise<Page<Item>>;
  /** Draws an entry. `reload` is for its actions, and ends when the list is there again. */
  card(item: Item, reload: () => Promise<unknown>): ReactNode;
  /** Tells the entries apart where their `id` doesn't. */
  keyOf?(item: Item): string | number;
  /** Stands in the place of an empty list. */
  empty: ReactNode;
  /** What the reader is told when the list can't be loaded: always this, or made from the error. */
  failure: string | ((error: unknown) => string);
}

/** For the `reloads` of an action on an entry: whatever lists are on screen. */
export const recordsKey = ['records'];

interface RecordTabsProps {
  /** The first one is open at first. A single one needs no buttons. */
  tabs: readonly [RecordTab, ...RecordTab[]];
  /** Stands above the tabs, for headings that count the open list; nothing is known before its first answer. */
  heading?: (total: number | undefined) => ReactNode;
  /** Cards side by side, where there is room. */
  grid?: boolean;
  /** The place in the list: "1 / 3". */
  position?: (page: number, pages: number) => string;
  /** The pager has arrows in place of words. */
  arrows?: boolean;
}

/**
 * Lists of a user's records behind tabs, on pages that speak English only. It keeps which one is open, its page, and what
 * to show meanwhile.
 */
export function RecordTabs({
  tabs,
  heading,
  grid = false,
  position = (page, pages) => `${page} / ${pages}`,
  arrows,
}: RecordTabsProps) {
  const id = useId();
  const [key, open] = useState(tabs[0].key);
  const tab = tabs.find((one) => one.key === key) ?? tabs[0];
  const list = usePages({ queryKey: [...recordsKey, id, key], load: (page) => tab.load(page) });
  const { page, pages, total, rows, error, isFetching, refetch, turns } = list;
  const reloadAll = () => reload([...recordsKey, id]);

  return (
    <>
      {heading?.(total)}
      {tabs.length > 1 && (
        <ChoiceButtons
          label="Lists"
          options={tabs.map((one) => [one.key, one.label] as const)}
          value={key}
          onChange={open}
        />
      )}
      {error && !isFetching && (
        <LoadFailure language="en" onRetry={refetch}>
          {typeof tab.failure === 'string' ? tab.failure : tab.failure(error)}
        </LoadFailure>
      )}
      {turns.busy && <LoadingPart />}
      {rows?.length === 0 && tab.empty}
      {rows && rows.length > 0 && (
        <ul className={mergeClasses('grid gap-4', grid && 'sm:grid-cols-2 lg:grid-cols-3')}>
          {drawEach(rows, (item) => (
            <li key={tab.keyOf?.(item) ?? ('id' in item ? idOf(item.id) : undefined)} className="min-w-0">
              {tab.card(item, reloadAll)}
            </li>
          ))}
        </ul>
      )}
      {pages > 1 && <Pager {...turns} toTop arrows={arrows} language="en" position={position(page, pages)} />}
    </>
  );
}
