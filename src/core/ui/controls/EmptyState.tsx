/*
 * Draws a centred message for a place with nothing to show, from optional parts that are rendered
 * when given. A sign, such as an emoji, is hidden from screen readers, so the title and
 * description have to carry the meaning.
 */
import type { ReactNode } from 'react';
import { mergeClasses } from './mergeClasses';
import { BrandSymbol } from './pictures';

interface EmptyStateProps {
  /** Stands in the place of the brand's symbol. */
  sign?: string;
  title?: ReactNode;
  description?: ReactNode;
  action?: ReactNode;
  /**
   * Merged into the outer box, after its own classes for spacing and alignment.
   */
  className?: string;
}

export function EmptyState({ sign, title, description, action, className }: EmptyStateProps) {
  return (
    <div className={mergeClasses('flex flex-col items-center gap-2 px-6 py-10 text-center', className)}>
      {sign ? (
        <p aria-hidden="true" className="text-4xl">
          {sign}
        </p>
      ) : (
        <BrandSymbol size={48} />
      )}
      {title && <p className="mt-2 text-base font-semibold text-kv-ink">{title}</p>}
      {description && <p className="max-w-96 text-sm text-kv-muted">{description}</p>}
      {action && <div className="mt-3">{action}</div>}
    </div>
  );
}
