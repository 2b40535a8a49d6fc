import type { ReactNode } from 'react';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';

/** A text that leaves room for the columns beside it: on up to three lines, and only the rest is cut. */
export const FlowingText = ({ className, children }: { className?: string; children: ReactNode }) => (
  <span className={mergeClasses('line-clamp-3 min-w-25 whitespace-normal', className)}>{children}</span>
);
