import type { ComponentProps, FocusEvent } from 'react';
import { newId } from '../../newId';
import { mergeClasses } from './mergeClasses';

const look = (invalid?: boolean) =>
  mergeClasses(
    'w-full rounded-[14px] border border-kv-line bg-white px-3.5 text-[15px] text-kv-ink outline-none',
    // Phones zoom into a field with smaller text.
    'pointer-coarse:text-base',
    'placeholder:text-kv-faint focus:border-kv-ink focus:ring-1 focus:ring-kv-ink',
    'disabled:cursor-not-allowed disabled:bg-kv-soft disabled:text-kv-muted',
    invalid && 'border-kv-err focus:border-kv-err focus:ring-kv-err',
  );

const height = (compact?: boolean) =>
  compact ? 'min-h-9 rounded-xl text-[13px] pointer-coarse:min-h-10' : 'min-h-12';

interface Validity {
  invalid?: boolean;
}

interface LineLook extends Validity {
  /** As high as the small buttons beside it. */
  compact?: boolean;
}

/** What is wrong with a field, or with the form around it. */
function problemOf(field: Element) {
  let place = field.parentElement;
  while (place && !place.matches('main, body')) {
    const problem = place.querySelector(':scope > [role=alert], :scope > .kovalo-in-sight > [role=alert]');
    if (problem) return problem;
    place = place.matches('section, [role=dialog]') ? null : place.parentElement;
  }
  return null;
}

/** Whoever comes to a field hears what is wrong with it, besides its `hint`. */
const describe =
  (hint: string | undefined) =>
  ({ currentTarget: field }: FocusEvent) => {
    const problem = problemOf(field);
    if (problem) problem.id ||= newId('problem');
    field.setAttribute('aria-describedby', [problem?.id, hint].filter(Boolean).join(' '));
  };

interface InputKind {
  /** Numbers have their own `NumberInput`, and dates their `DateInput`. */
  type?: 'text' | 'email' | 'password' | 'url' | 'tel' | 'search';
  value?: string;
}

export function Input({
  invalid,
  compact,
  className,
  ...rest
}: ComponentProps<'input'> & LineLook & InputKind) {
  return (
    <input
      onFocus={describe(rest['aria-describedby'])}
      aria-invalid={invalid || undefined}
      className={mergeClasses(look(invalid), height(compact), className)}
      {...rest}
    />
  );
}

export function Select({ invalid, compact, className, ...rest }: ComponentProps<'select'> & LineLook) {
  return (
    <select
      onFocus={describe(rest['aria-describedby'])}
      aria-invalid={invalid || undefined}
      className={mergeClasses(
        look(invalid),
        height(compact),
        'kovalo-select appearance-none pr-10',
        className,
      )}
      {...rest}
    />
  );
}

export function Textarea({ invalid, className, ...rest }: ComponentProps<'textarea'> & Validity) {
  return (
    <textarea
      onFocus={describe(rest['aria-describedby'])}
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
