/*
 * Lets the user pick a category from tiles and then one of its parts from chips. The caller owns
 * the choice and passes it in as two ids; chosenIn turns them into the category and part objects
 * that decide what is drawn. Each pick reports both ids at once, so the caller never has to work
 * out the other one.
 */
import { drawEach } from '../../core/ui/controls/Boundary';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { partsOf } from '../categories';
import type { CommunityCategory } from '../records';
import { chosenIn, nameOf } from './categoryChoice';

interface Choice {
  /** The category itself. */
  group: string;
  /** The part of it under which a post is filed. */
  category: string;
}

interface CategoryPickerProps {
  categories: CommunityCategory[];
  /**
   * Both ids are text, and an empty one means that nothing is chosen yet. Picking a tile empties
   * `category`, as a part of the former category would not belong to the new one.
   */
  value: Choice;
  onChange: (choice: Choice) => void;
}

/** Chooses a category, and then one of its parts. */
export function CategoryPicker({ categories, value, onChange }: CategoryPickerProps) {
  // The tiles compare with `top` by identity, so it has to be an object out of this same list, not
  // a copy.
  const { top, part } = chosenIn(categories, value);
  // A category without parts shows no second step.
  const parts = top ? partsOf(top) : [];

  return (
    <fieldset aria-label="Category" className="flex min-w-0 flex-col gap-4">
      <div className="grid grid-cols-2 gap-2.5 sm:grid-cols-3">
        {drawEach(categories, (category) => (
          <CategoryTile
            key={category.id}
            category={category}
            isChosen={category === top}
            onPick={() => onChange({ group: String(category.id), category: '' })}
          />
        ))}
      </div>
      {top && parts.length > 0 && (
        <div className="flex flex-col gap-2.5 rounded-2xl bg-kv-soft p-4">
          <p className="text-[13px] text-kv-muted">
            <span aria-hidden="true">▸</span> Select subcategory
          </p>
          <ChoiceButtons
            look="chips"
            label="Select subcategory"
            options={parts.map((one) => [String(one.id), `${one.icon ?? ''} ${nameOf(one)}`] as const)}
            value={value.category}
            onChange={(category) => onChange({ group: value.group, category })}
          />
        </div>
      )}
      {top && part && (
        <p role="status" className="text-sm text-kv-ok">
          ✓ Select: {top.name} › {part.icon} {nameOf(part)}
        </p>
      )}
    </fieldset>
  );
}

interface CategoryTileProps {
  category: CommunityCategory;
  isChosen: boolean;
  onPick: () => void;
}

function CategoryTile({ category, isChosen, onPick }: CategoryTileProps) {
  // The tint behind a chosen tile is the colour with "15" added as its opacity: "#336699" becomes
  // "#33669915", about 8 percent. This works with six-digit hex colours. The count of parts
  // depends on `children` being there, so an empty list reads "0 subcategories" and a missing one
  // shows no line.
  const { icon, color, children } = category;
  return (
    <button
      type="button"
      aria-pressed={isChosen}
      onClick={onPick}
      style={isChosen && color ? { borderColor: color, color, backgroundColor: `${color}15` } : undefined}
      className={mergeClasses(
        'flex min-w-0 flex-col items-center gap-0.5 rounded-2xl border border-kv-line bg-white px-3 py-3.5 text-sm transition-colors hover:bg-kv-soft',
        'disabled:cursor-not-allowed disabled:opacity-50 aria-pressed:border-kv-ink aria-pressed:bg-kv-soft',
      )}
    >
      <span aria-hidden="true" className="text-2xl">
        {icon}
      </span>
      <span className="max-w-full font-medium wrap-anywhere">{nameOf(category)}</span>
      {children && <span className="text-xs text-kv-muted">{partsOf(category).length} subcategories</span>}
    </button>
  );
}
