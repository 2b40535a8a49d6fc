/*
 * Shows a button whose click toggles a local open state, and renders the content below it while
 * that state is true. The state starts closed and belongs to the component, so a parent can
 * neither read nor set it.
 */
import { ChevronDown } from 'lucide-react';
import { type ReactNode, useState } from 'react';
import { mergeClasses } from './mergeClasses';

interface FoldProps {
  title: ReactNode;
  /** The title while it is open, if that is another. */
  openTitle?: ReactNode;
  /**
   * Styles the button, not the box around it.
   */
  className?: string;
  children: ReactNode;
}

/** A title that unfolds what belongs to it. */
export function Fold({ title, openTitle = title, className, children }: FoldProps) {
  // Closing unmounts the children, so whatever state they hold themselves is lost; keep it in a
  // parent if it must outlast a fold.
  const [isOpen, setOpen] = useState(false);
  return (
    <div className="w-full">
      <button
        type="button"
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
        className={mergeClasses(
          'flex items-center gap-1.5 text-left text-[13px] font-medium text-kv-body hover:text-kv-ink',
          className,
        )}
      >
        {isOpen ? openTitle : title}
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses('size-4 shrink-0 transition-transform', isOpen && 'rotate-180')}
        />
      </button>
      {isOpen && <div className="mt-3">{children}</div>}
    </div>
  );
}
