/*
 * Shows a spinner beside the children or, without them, beside a loading text in the user's
 * language, announced as a status.
 */
import type { ReactNode } from 'react';
import { useText } from '../../session/language';
import { KovaloSpinner } from './Spinner';

/** A part of a page that waits. */
export function LoadingLine({ children }: { children?: ReactNode }) {
  const t = useText();
  return (
    <p role="status" className="flex items-center gap-2.5 py-4 text-sm text-kv-muted">
      <KovaloSpinner size={20} />
      {children ?? t('Loading…', '正在加载…')}
    </p>
  );
}
