import { mergeClasses } from './mergeClasses';

/** How many things wait to be looked at; nothing where there are none. */
export const CountBadge = ({ count, className }: { count: number | undefined; className?: string }) =>
  count !== undefined &&
  count > 0 && (
    <span
      className={mergeClasses(
        'shrink-0 rounded-full bg-kv-err px-2 text-xs leading-5 font-medium text-white tabular-nums',
        className,
      )}
    >
      {count > 99 ? '99+' : count}
    </span>
  );
