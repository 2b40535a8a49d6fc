import { type ClassValue, clsx } from 'clsx';
import { extendTailwindMerge } from 'tailwind-merge';

const merge = extendTailwindMerge({
  extend: { theme: { shadow: ['kv-float', 'kv-window'], animate: ['kv-rise', 'kv-dot', 'kv-wave'] } },
});

/** Joins class names; where two set the same property, the later one stays. */
export const mergeClasses = (...values: ClassValue[]) => merge(clsx(values));
