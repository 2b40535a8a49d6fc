import { ChevronLeft, ChevronRight, type LucideIcon } from 'lucide-react';
import type { ReactNode } from 'react';
import { useText } from '../../session/language';
import type { Language } from '../../session/texts';
import { Button } from '../controls/Button';
import { mergeClasses } from '../controls/mergeClasses';
import { pageBox } from '../pageBox';

/** Turns the page; nothing where the list ends. */
type Turn = (() => void) | false | undefined;

interface PagerProps {
  /** Which list this is about. */
  label?: string;
  /** Where the reader is: "2 / 7". */
  position: ReactNode;
  onPrevious: Turn;
  onNext: Turn;
  /** A page is on its way, and no other can be asked for. */
  busy?: boolean;
  /** The next page is read from its first line, where the list is the whole screen. */
  toTop?: boolean;
  /** That of the place where it stands, if not the user's. */
  language?: Language;
  /** Arrows stand in place of the words, which only name the buttons. */
  arrows?: boolean;
  className?: string;
}

/** Leads through the pages of a list. */
export function Pager({
  label,
  position,
  onPrevious,
  onNext,
  busy = false,
  toTop = false,
  language,
  arrows = false,
  className,
}: PagerProps) {
  const t = useText(language);
  // A button that is truly disabled would lose the keyboard's place with every page.
  const turn = (onTurn: Turn, text: string, Arrow: LucideIcon) => (
    <Button
      variant="outline"
      size="sm"
      aria-label={arrows ? text : undefined}
      aria-disabled={busy || !onTurn}
      onClick={() => {
        if (busy || !onTurn) return;
        onTurn();
        if (toTop) pageBox().scrollTop = 0;
      }}
    >
      {arrows ? <Arrow aria-hidden="true" className="size-4" /> : text}
    </Button>
  );
  return (
    <nav
      aria-label={label ?? t('Pages', '分页')}
      aria-busy={busy}
      className={mergeClasses(
        'flex flex-wrap items-center justify-end gap-3 text-[13px] text-kv-muted',
        className,
      )}
    >
      {turn(onPrevious, t('Previous', '上一页'), ChevronLeft)}
      <span className="tabular-nums">{position}</span>
      {turn(onNext, t('Next', '下一页'), ChevronRight)}
    </nav>
  );
}
