import type { ComponentProps } from 'react';
import { buttonClasses } from '../../core/ui/Button';
import { mergeClasses } from '../../core/ui/mergeClasses';
import { ScreenLink } from '../../core/ui/ScreenLink';

const look = mergeClasses(
  buttonClasses('outline', 'sm'),
  'mr-1.5 min-h-8 px-3 text-xs last:mr-0 aria-busy:cursor-progress aria-busy:opacity-50',
);

/** A button in a row of a table. */
export function RowButton(props: ComponentProps<'button'>) {
  return <button type="button" className={look} {...props} />;
}

/** The same as a way to another page of the console; nothing where there is no such page. */
export function RowLink(props: { to: string; children: string }) {
  return <ScreenLink className={look} {...props} />;
}
