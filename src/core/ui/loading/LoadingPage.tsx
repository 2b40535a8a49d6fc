import type { ReactNode } from 'react';
import { useText } from '../../session/language';
import type { Language } from '../../session/texts';
import { PageMain } from '../controls/PageMain';
import { LoadingSpinner } from './Spinner';

interface LoadingPageProps {
  language?: Language;
  /** Says to everybody that the page loads; without it only readers of screens hear it. */
  children?: ReactNode;
}

/** A page that waits for its first records, as tall as the one that waited for its code: nothing jumps between them. */
export function LoadingPage({ language, children }: LoadingPageProps) {
  const t = useText(language);
  return (
    <PageMain
      role="status"
      lang={language}
      aria-label={children ? undefined : t('Loading…', '正在加载…')}
      className="flex min-h-dvh flex-col items-center justify-center gap-3 text-sm text-kv-muted"
    >
      <LoadingSpinner size={children ? 'lg' : 'md'} />
      {children}
    </PageMain>
  );
}
