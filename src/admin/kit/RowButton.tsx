import type { ComponentProps } from 'react';
import { type ButtonVariant, buttonClasses } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';

const look = (variant: ButtonVariant = 'outline') =>
  mergeClasses(
    buttonClasses(variant, 'sm'),
    'mr-1.5 min-h-8 px-3 text-xs whitespace-nowrap last:mr-0 aria-busy:cursor-progress aria-busy:opacity-50',
  );

export function RowButton({ variant, ...rest }: ComponentProps<'button'> & { variant?: ButtonVariant }) {
  return <button type="button" className={look(variant)} {...rest} />;
}

/** Leads from a row to another page of the console; nothing where there is no such page. */
export function RowLink(props: ComponentProps<typeof ScreenLink>) {
  return <ScreenLink className={look()} {...props} />;
}
