/*
 * Styles the native input, select, textarea and label, and leaves their values and events to the
 * caller. The three controls share `look` and add their own height and padding.
 */
import type { ComponentProps } from 'react';
import { mergeClasses } from './mergeClasses';

/**
 * The error colours are repeated for `focus:`, as the dark ones would otherwise show while
 * somebody types the correction.
 */
const look = (invalid?: boolean) =>
  mergeClasses(
    'w-full rounded-[14px] border border-kv-line bg-white px-3.5 text-[15px] text-kv-ink outline-none',
    // Phones zoom into a field with smaller text.
    'pointer-coarse:text-base',
    'placeholder:text-kv-faint focus:border-kv-ink focus:ring-1 focus:ring-kv-ink',
    'disabled:cursor-not-allowed disabled:bg-kv-soft disabled:text-kv-muted',
    invalid && 'border-kv-err focus:border-kv-err focus:ring-kv-err',
  );

interface Validity {
  invalid?: boolean;
}

/**
 * `invalid` is taken out of the props, as the DOM has no such attribute, and false leaves
 * `aria-invalid` out altogether. The rest is spread last: an `aria-invalid` from the caller wins,
 * while `className` goes through `mergeClasses`.
 */
export function Input({ invalid, className, ...rest }: ComponentProps<'input'> & Validity) {
  return (
    <input
      aria-invalid={invalid || undefined}
      className={mergeClasses(look(invalid), 'min-h-12', className)}
      {...rest}
    />
  );
}

/**
 * `appearance-none` takes the browser's own arrow away.
 */
export function Select({ invalid, className, ...rest }: ComponentProps<'select'> & Validity) {
  return (
    <select
      aria-invalid={invalid || undefined}
      className={mergeClasses(look(invalid), 'kovalo-select min-h-11 appearance-none pr-10', className)}
      {...rest}
    />
  );
}

export function Textarea({ invalid, className, ...rest }: ComponentProps<'textarea'> & Validity) {
  return (
    <textarea
      aria-invalid={invalid || undefined}
      className={mergeClasses(look(invalid), 'min-h-24 py-3 leading-relaxed', className)}
      {...rest}
    />
  );
}

/** A caption with its control below it. */
export function FieldLabel({ className, ...rest }: ComponentProps<'label'>) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: the control comes with the children
    <label
      className={mergeClasses('flex flex-col gap-2 text-[13px] font-medium text-kv-body', className)}
      {...rest}
    />
  );
}
