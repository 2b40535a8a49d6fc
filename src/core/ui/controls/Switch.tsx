/*
 * Turns a native check box into a sliding switch by classes alone; whether it is on is up to the
 * caller.
 */
import type { ComponentProps } from 'react';
import { mergeClasses } from './mergeClasses';

/** A check box that turns something on at once. */
export function Switch({ checked, className, ...rest }: ComponentProps<'input'> & { checked: boolean }) {
  // The thumb starts 0.5 from the left, is 5 wide and moves by 4: that makes 9.5 of the track's
  // 10, so the same 0.5 stays free on the right.
  return (
    <input
      type="checkbox"
      role="switch"
      checked={checked}
      aria-checked={checked}
      className={mergeClasses(
        'relative h-6 w-10 shrink-0 cursor-pointer appearance-none rounded-full bg-kv-faint transition-colors checked:bg-kv-ink',
        'before:absolute before:top-0.5 before:left-0.5 before:size-5 before:rounded-full before:bg-white before:transition-transform checked:before:translate-x-4',
        'focus-visible:outline-2 focus-visible:outline-offset-2 focus-visible:outline-kv-ink disabled:cursor-not-allowed disabled:opacity-50',
        className,
      )}
      {...rest}
    />
  );
}
