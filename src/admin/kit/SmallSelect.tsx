import type { ComponentProps } from 'react';
import { Select } from '../../core/ui/fields';

interface SmallSelectProps extends ComponentProps<'select'> {
  /** The values with their labels. */
  options: Record<string, string>;
}

/** A choice as high as the small buttons beside it. */
export function SmallSelect({ options, children, ...rest }: SmallSelectProps) {
  return (
    <Select compact className="w-auto" {...rest}>
      {children}
      {Object.entries(options).map(([value, label]) => (
        <option key={value} value={value}>
          {label}
        </option>
      ))}
    </Select>
  );
}
