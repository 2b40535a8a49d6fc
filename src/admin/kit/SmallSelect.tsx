import type { ComponentProps } from 'react';
import { Select } from '../../core/ui/controls/fields';
import { type Choices, Options } from '../../core/ui/controls/Options';

interface SmallSelectProps extends ComponentProps<'select'> {
  /** The values with their labels. */
  options: Choices;
}

/** A choice as high as the small buttons beside it. */
export function SmallSelect({ options, children, ...rest }: SmallSelectProps) {
  return (
    <Select compact className="w-auto max-w-full" {...rest}>
      {children}
      <Options of={options} chosen={rest.value} />
    </Select>
  );
}
