/*
 * Draws a catalogue occupation as a button and, while the parent has it open, its preview right
 * after it. Which card is open is the parent's state; this component adds only scrolling and
 * focus. A press opens the preview and scrolls to it, and closing returns the focus to the button.
 */
import { useEffect, useRef, useState } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { Badge } from '../../core/ui/controls/Card';
import { smoothly } from '../../core/ui/focus/smoothly';
import { labelOf } from '../../core/ui/texts/labels';
import { OccupationPreview, type OccupationPreviewProps } from './OccupationPreview';
import { OCCUPATION_MARKETS } from './occupation';

/**
 * The ref is left out because the card sets it itself, to find the preview it scrolls to.
 */
interface OccupationCardProps extends Omit<OccupationPreviewProps, 'ref'> {
  isOpen: boolean;
  onOpen: () => void;
}

/** An occupation in the catalogue. What it brings along opens below it, across all columns. */
export function OccupationCard({ isOpen, onOpen, ...preview }: OccupationCardProps) {
  const t = useChatText();
  const card = useRef<HTMLButtonElement>(null);
  const below = useRef<HTMLDivElement>(null);
  // Only a press leads to the preview, not a list that shows the open card again.
  const [opening, setOpening] = useState<object>();
  // Runs after the render that a press caused, when the preview is already in the page. A card
  // that is mounted again starts with undefined and does not scroll.
  useEffect(() => {
    if (opening) below.current?.scrollIntoView({ behavior: smoothly(), block: 'nearest' });
  }, [opening]);
  const { item, state, onClose } = preview;
  const skills = item.skillSlugs.length;
  // Without a known market its span stays empty but is still drawn, which keeps the counts at the
  // right edge.
  const market = labelOf(OCCUPATION_MARKETS, item.market);

  function open() {
    // A new object differs from the last one, so pressing a card that is already open scrolls
    // again. Setting true twice would not run the effect a second time.
    setOpening({});
    onOpen();
  }

  function close() {
    onClose();
    // The control that closed the preview disappears with it, so without this the keyboard focus
    // would be lost.
    card.current?.focus();
  }

  // The class contents takes away the item's own box, so button and preview are both laid out
  // directly in the catalogue's grid. The second title line swaps the arguments of t on purpose,
  // showing the title in the other language.
  return (
    <li className="contents">
      <button
        ref={card}
        type="button"
        aria-pressed={isOpen}
        onClick={open}
        className="flex min-w-0 flex-col rounded-2xl border border-kv-line bg-white p-4 text-left hover:bg-kv-soft aria-pressed:border-kv-ink aria-pressed:ring-1 aria-pressed:ring-kv-ink"
      >
        <span className="flex w-full items-start justify-between gap-3">
          <span className="min-w-0 text-[15px] font-medium wrap-anywhere">
            {t(item.titleEn, item.titleZh)}
          </span>
          {item.slug === state.selection.occupationSlug && <Badge tone="ok">{t('Active', '当前')}</Badge>}
        </span>
        <span className="text-[13px] text-kv-muted">{t(item.titleZh, item.titleEn)}</span>
        <span className="mt-2 mb-3 line-clamp-2 text-[13px] text-kv-body">
          {t(item.summaryEn, item.summaryZh)}
        </span>
        <span className="mt-auto flex w-full flex-wrap justify-between gap-x-3 text-xs text-kv-muted">
          <span>{market && t(...market.text)}</span>
          <span>
            {t(
              `${skills} skills · ${item.drillCountEn} drills`,
              `${skills} 个技能 · ${item.drillCountZh} 节教案`,
            )}
          </span>
        </span>
      </button>
      {isOpen && <OccupationPreview {...preview} ref={below} onClose={close} />}
    </li>
  );
}
