import type { ComponentProps } from 'react';
import { mergeClasses } from './mergeClasses';

/** The content of a page between the site's header and footer. */
export function PageMain({ className, ...rest }: ComponentProps<'main'>) {
  return (
    <main
      className={mergeClasses('mx-auto w-full max-w-6xl px-4 py-8 sm:px-6 sm:py-10', className)}
      {...rest}
    />
  );
}
