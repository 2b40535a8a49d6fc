/*
 * Lets a reader narrow the forum to a category or to one part of it, drawn as rows of chips. The
 * choice is held by the caller: a press only reports an id, and the marked chip follows from the
 * value that comes back. The second row appears when the open category has parts.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { drawEach } from '../core/ui/controls/Boundary';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { categoriesQuery, partsOf } from './categories';
import { openCategory } from './feed';

interface FeedCategoriesProps {
  /**
   * May be the id of a category or of a subcategory, as both rows report through the same
   * onChoose.
   */
  chosen: number | undefined;
  /** Nothing stands for all of them. */
  onChoose: (category: number | undefined) => void;
}

/** The parts of the forum, and those of the chosen one. */
export function FeedCategories({ chosen, onChoose }: FeedCategoriesProps) {
  // Until the categories are loaded the list is empty, and only the chip for all of them is drawn.
  const { data: categories = [] } = useQuery(categoriesQuery);
  // The open category need not be the chosen one. When a part is chosen, its chip is marked in the
  // second row and the category above it is not.
  const open = openCategory(categories, chosen);
  const parts = open ? partsOf(open) : [];
  return (
    <div className="flex flex-col gap-3">
      <Row label="Category">
        <Chip isChosen={chosen === undefined} onClick={() => onChoose(undefined)}>
          🌐 All
        </Chip>
        {drawEach(categories, ({ id, icon, name, color }) => (
          <Chip key={id} isChosen={id === chosen} color={color} onClick={() => onChoose(id)}>
            {icon} {name}
          </Chip>
        ))}
      </Row>
      {open && parts.length > 0 && (
        <div className="flex flex-wrap items-center gap-x-3 gap-y-2 rounded-2xl bg-kv-soft px-4 py-3">
          <span className="text-[13px] text-kv-muted">
            {open.icon} {open.name}'s subcategories
          </span>
          <Row label="Subcategory">
            {drawEach(parts, ({ id, icon, name }) => (
              <Chip key={id} isChosen={id === chosen} onClick={() => onChoose(id)}>
                {icon} {name}
              </Chip>
            ))}
          </Row>
        </div>
      )}
    </div>
  );
}

const Row = ({ label, children }: { label: string; children: ReactNode }) => (
  <fieldset aria-label={label} className="flex max-w-full min-w-0 flex-wrap gap-2">
    {children}
  </fieldset>
);

interface ChipProps {
  isChosen: boolean;
  color?: string | undefined;
  onClick: () => void;
  children: ReactNode;
}

/**
 * A category's own color is set as an inline style, which wins over the dark background class, and
 * only while the chip is chosen. Without a color, that class decides.
 */
const Chip = ({ isChosen, color, onClick, children }: ChipProps) => (
  <button
    type="button"
    aria-pressed={isChosen}
    onClick={onClick}
    style={isChosen && color ? { backgroundColor: color, borderColor: color } : undefined}
    className={mergeClasses(
      'min-h-9 rounded-full border border-kv-line bg-white px-3.5 text-sm font-medium transition-colors hover:bg-kv-soft',
      isChosen && 'border-kv-ink bg-kv-ink text-white hover:bg-kv-ink-hover',
    )}
  >
    {children}
  </button>
);
