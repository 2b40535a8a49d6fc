import type { ComponentProps } from 'react';
import { mergeClasses } from './mergeClasses';

/** What may be wider than its place. Not every browser lets the keyboard scroll it without a stop of its own. */
export function ScrollArea({ label, className, ...rest }: ComponentProps<'div'> & { label: string }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset groups the controls of a form
    <div
      role="group"
      aria-label={label}
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the arrow keys scroll it
      tabIndex={0}
      className={mergeClasses('overflow-x-auto outline-offset-[-2px]!', className)}
      {...rest}
    />
  );
}
