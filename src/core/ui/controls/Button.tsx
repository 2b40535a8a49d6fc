/*
 * Draws text buttons and round icon buttons from shared tables of classes. `buttonClasses` joins a
 * common base with one variant and one size, for `Button` as well as for links; `IconButton` takes
 * just the colours of a variant and sets its own measures. Both have the type `button` unless told
 * otherwise, because a plain HTML button would submit the form around it.
 */
import type { ComponentProps, ReactNode } from 'react';
import { KovaloSpinner } from '../loading/Spinner';
import { mergeClasses } from './mergeClasses';

const variants = {
  primary: 'bg-kv-ink text-white hover:bg-kv-ink-hover',
  secondary: 'bg-kv-chip text-kv-ink hover:bg-kv-chip-hover',
  outline: 'border border-kv-line bg-white text-kv-ink hover:bg-kv-soft',
  ghost: 'text-kv-body hover:bg-kv-soft hover:text-kv-ink',
  danger: 'bg-kv-err text-white hover:bg-kv-err-hover',
  'danger-outline': 'border border-kv-err-line bg-white text-kv-err hover:bg-kv-err-bg',
  'ok-outline': 'border border-kv-ok/25 bg-white text-kv-ok hover:bg-kv-ok-bg',
};

/**
 * These are least heights, so a label that wraps makes the button taller and isn't cut off.
 */
const sizes = {
  sm: 'min-h-9 px-3.5 text-[13px]',
  md: 'min-h-11 px-[18px] text-[15px]',
  lg: 'min-h-12 px-[22px] text-base',
};

/**
 * Derived from the table: a new entry there is at once a variant that callers may name.
 */
export type ButtonVariant = keyof typeof variants;
type ButtonSize = keyof typeof sizes;

/** The look of a button, for links that stand where a button would. */
export const buttonClasses = (variant: ButtonVariant = 'primary', size: ButtonSize = 'md') =>
  mergeClasses(
    'kovalo-reach inline-flex items-center justify-center gap-2 rounded-full py-1.5 text-center font-medium transition-colors',
    'disabled:cursor-not-allowed disabled:opacity-50 aria-disabled:cursor-not-allowed aria-disabled:opacity-50',
    variants[variant],
    sizes[size],
  );

interface ButtonProps extends ComponentProps<'button'> {
  variant?: ButtonVariant;
  size?: ButtonSize;
  /** Shows that the button's work goes on; whoever wants no second press disables it as well. */
  loading?: boolean;
}

/**
 * `variant` and `size` have no defaults here; left out, they get those of `buttonClasses`.
 * `loading` adds the spinner and `aria-busy` but doesn't block presses.
 */
export function Button({
  variant,
  size,
  type = 'button',
  loading = false,
  className,
  children,
  ...rest
}: ButtonProps) {
  return (
    <button
      type={type}
      aria-busy={loading || undefined}
      className={mergeClasses(buttonClasses(variant, size), className)}
      {...rest}
    >
      {loading && <KovaloSpinner size={16} />}
      {children}
    </button>
  );
}

/**
 * `label` is required because an icon has no text a screen reader could read. It also serves as
 * the tooltip unless `title` is given.
 */
interface IconButtonProps extends Omit<ComponentProps<'button'>, 'children'> {
  label: string;
  variant?: ButtonVariant;
  size?: number;
  children: ReactNode;
}

/**
 * `size` is in pixels for both width and height. The caller's `style` is spread after it, so a
 * width given there wins.
 */
export function IconButton({
  label,
  variant = 'ghost',
  size = 44,
  type = 'button',
  title = label,
  className,
  style,
  ...rest
}: IconButtonProps) {
  return (
    <button
      type={type}
      aria-label={label}
      title={title}
      style={{ width: size, height: size, ...style }}
      className={mergeClasses(
        'inline-flex shrink-0 items-center justify-center rounded-full transition-colors',
        'disabled:cursor-not-allowed disabled:opacity-40',
        variants[variant],
        className,
      )}
      {...rest}
    />
  );
}
