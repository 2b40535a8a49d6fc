import type { ReactNode } from 'react';
import { useText } from '../session/language';
import { Button } from './Button';
import { Notice } from './Notice';

/** Stands where records would be that couldn't be loaded, so that nobody takes it for an empty list. */
export function LoadFailure({ onRetry, children }: { onRetry: () => unknown; children: ReactNode }) {
  const t = useText();
  return (
    <Notice>
      <p>{children}</p>
      <Button variant="outline" size="sm" className="mt-3" onClick={onRetry}>
        {t('Retry', '重试')}
      </Button>
    </Notice>
  );
}
