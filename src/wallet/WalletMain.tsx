import type { ComponentProps } from 'react';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { PageMain } from '../core/ui/controls/PageMain';

/** A page about the user's money or standing: whoever goes from one to the next finds the same left edge. */
export const WalletMain = ({ className, ...rest }: ComponentProps<'main'>) => (
  <PageMain className={mergeClasses('flex max-w-4xl flex-col gap-5', className)} {...rest} />
);
