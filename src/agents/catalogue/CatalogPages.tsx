/*
 * Splits a list into pages and draws the search field that goes with such lists. The caller owns
 * the search text and draws the items of a page through `children`; only the page number is kept
 * here.
 */
import { Search } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { useOpenChat } from '../../chat/view/openChat';
import { IconInput } from '../../core/ui/controls/IconInput';
import { Pager } from '../../core/ui/lists/Pager';
import { paginateCatalog } from './snapshot';

interface CatalogSearchProps {
  label: string;
  placeholder: string;
  value: string;
  onChange: (text: string) => void;
}

export const CatalogSearch = ({ label, onChange, ...field }: CatalogSearchProps) => (
  <IconInput
    icon={Search}
    type="search"
    aria-label={label}
    onChange={({ target }) => onChange(target.value)}
    {...field}
  />
);

interface CatalogPagesProps<Item> {
  items: readonly Item[];
  /** Which list this is: another one begins with its first page. */
  name: string;
  /** The pages stand also where one is enough. */
  always?: boolean;
  children: (items: readonly Item[]) => ReactNode;
}

/** A long list, page by page. */
export function CatalogPages<Item>({ items, name, always = false, children }: CatalogPagesProps<Item>) {
  const { language } = useOpenChat().channel;
  // The page is kept with the name it was chosen for, so a new name shows page 0 without an effect
  // to reset it. Going back to the former name before turning a page finds the old page again.
  const [wanted, want] = useState({ name, page: 0 });
  // `page` may differ from the wanted one when the list has shrunk, so turning counts from `page`.
  const { page, count, items: shown } = paginateCatalog(items, wanted.name === name ? wanted.page : 0);
  const turnTo = (next: number) => want({ name, page: next });
  return (
    <>
      {children(shown)}
      {(always || count > 1) && (
        <Pager
          position={`${page + 1} / ${count}`}
          language={language}
          onPrevious={page > 0 && (() => turnTo(page - 1))}
          onNext={page < count - 1 && (() => turnTo(page + 1))}
        />
      )}
    </>
  );
}
