import type { LucideIcon } from 'lucide-react';
import type { ComponentProps, ReactNode } from 'react';
import { Input } from './fields';
import { mergeClasses } from './mergeClasses';

type IconInputProps = ComponentProps<typeof Input> & {
  icon: LucideIcon;
  /** Stands at the right end of the field. */
  end?: ReactNode;
};

/** A field with a picture of what belongs into it. */
export function IconInput({ icon: Icon, end, className, ...rest }: IconInputProps) {
  return (
    <span className="relative block">
      <Icon
        aria-hidden="true"
        className="pointer-events-none absolute top-1/2 left-3.5 size-[18px] -translate-y-1/2 text-kv-faint"
      />
      <Input className={mergeClasses('pl-11', end && 'pr-12', className)} {...rest} />
      {end && <span className="absolute top-1/2 right-1 -translate-y-1/2">{end}</span>}
    </span>
  );
}
