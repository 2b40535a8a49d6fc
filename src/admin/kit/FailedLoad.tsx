import type { ReactNode } from 'react';
import { isCalledOff } from '../../core/api/errors';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { kindOfFailure } from './consoleFailure';
import { useConsoleText } from './consoleLanguage';

interface FailedLoadProps {
  of: { error?: unknown; refetch: () => unknown };
  /** What it reads where there is no such record. */
  missing?: string;
  /** What the page says, where it has a text of its own. */
  children?: ReactNode;
}

/** Stands in place of what could not be loaded. When the session has ended, the frame says so, and nothing else does. */
export function FailedLoad({ of: { error, refetch }, missing, children }: FailedLoadProps) {
  const t = useConsoleText();
  if (isCalledOff(error)) return null;
  return (
    <LoadFailure retryLabel={t('Retry', '重试')} onRetry={refetch}>
      {children ?? kindOfFailure(error, missing, t)}
    </LoadFailure>
  );
}
