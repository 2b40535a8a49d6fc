/*
 * Draws the mark as an image that screen readers skip, so whoever shows it has to say what is
 * loading.
 */
import { mergeClasses } from '../controls/mergeClasses';

/** The brand's animated mark. */
export function KovaloSpinner({ size = 24, className }: { size?: number; className?: string }) {
  return (
    <img
      src="/kovalo/loading-sheen.svg"
      alt=""
      aria-hidden="true"
      draggable={false}
      width={size}
      height={size}
      className={mergeClasses('inline-block shrink-0 select-none', className)}
    />
  );
}

const sizes: Record<string, number> = { sm: 20, md: 36, lg: 52, xl: 68 };

export function LoadingSpinner({ size = 'md', className }: { size?: string; className?: string }) {
  // `size` may be any string: `lg` gives 52 pixels, and a name that `sizes` lacks gets 36, like
  // `md`.
  return (
    <span className={mergeClasses('inline-flex items-center justify-center', className)}>
      <KovaloSpinner size={sizes[size] ?? 36} />
    </span>
  );
}
