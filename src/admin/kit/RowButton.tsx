import type { ComponentProps } from 'react';
import { Link } from 'react-router';
import { buttonClasses } from '../../core/ui/Button';
import { mergeClasses } from '../../core/ui/mergeClasses';
import { useHasScreen } from '../../core/ui/screens';

const look = mergeClasses(
  buttonClasses('outline', 'sm'),
  'mr-1.5 min-h-8 px-3 text-xs last:mr-0 aria-busy:cursor-progress aria-busy:opacity-50',
);

/** A button in a row of a table. */
export function RowButton(props: ComponentProps<'button'>) {
  return <button type="button" className={look} {...props} />;
}

/** The same as a way to another page of the console; nothing where there is no such page. */
export function RowLink({ to, children }: { to: string; children: string }) {
  const hasScreen = useHasScreen();
  return (
    hasScreen(to) && (
      <Link to={to} className={look}>
        {children}
      </Link>
    )
  );
}
