import type { ReactNode } from 'react';
import { useText } from '../../session/language';
import type { Language } from '../../session/texts';
import { Button } from '../controls/Button';
import { Notice } from '../controls/Notice';

interface LoadFailureProps {
  /** That of the text, where it isn't the user's own. */
  language?: Language;
  /** What the button says, where it isn't "Retry". */
  retryLabel?: string;
  onRetry: () => unknown;
  children: ReactNode;
}

/** Stands where records would be that couldn't be loaded, so that nobody takes it for an empty list. */
export function LoadFailure({ language, retryLabel, onRetry, children }: LoadFailureProps) {
  const t = useText(language);

  return (
    <Notice>
      <p>{children}</p>
      <Button variant="outline" size="sm" className="mt-3" onClick={() => onRetry()}>
        {retryLabel ?? t('Retry', '重试')}
      </Button>
    </Notice>
  );
}
