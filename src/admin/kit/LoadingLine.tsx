import { mergeClasses } from '../../core/ui/mergeClasses';

/** Stands in place of what is being loaded. */
export const LoadingLine = ({ className }: { className?: string }) => (
  <p role="status" className={mergeClasses('p-8 text-center text-kv-muted', className)}>
    加载中...
  </p>
);
