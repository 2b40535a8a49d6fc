import { mergeClasses } from '../../core/ui/mergeClasses';

/** Stands in place of what is being loaded. */
export const LoadingLine = ({
  className,
  children = '加载中...',
}: {
  className?: string;
  children?: string;
}) => (
  <p role="status" className={mergeClasses('p-8 text-center text-kv-muted', className)}>
    {children}
  </p>
);
