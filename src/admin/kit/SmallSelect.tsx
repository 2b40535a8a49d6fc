import type { ComponentProps } from 'react';
import { Select } from '../../core/ui/fields';

/** A choice as high as the small buttons beside it. */
export const SmallSelect = (props: ComponentProps<'select'>) => (
  <Select className="min-h-9 w-auto rounded-xl text-[13px]" {...props} />
);
