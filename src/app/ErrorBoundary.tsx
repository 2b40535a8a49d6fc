import type { ReactNode } from 'react';
import { storedLanguage, textIn } from '../core/session/texts';
import { Boundary } from '../core/ui/controls/Boundary';
import { Button } from '../core/ui/controls/Button';
import { EmptyState } from '../core/ui/controls/EmptyState';

/** Stands in for a screen that broke or could not be fetched, and offers the way out. Another address ends it. */
export const ErrorBoundary = ({ address, children }: { address: string; children: ReactNode }) => (
  <Boundary of={address} fallback={<BrokenScreen />}>
    {children}
  </Boundary>
);

function BrokenScreen() {
  const t = textIn(storedLanguage());
  return (
    <main role="alert" className="flex min-h-dvh items-center justify-center bg-white">
      <EmptyState
        title={t('This page could not be shown', '页面无法显示')}
        description={t(
          'The connection may have been lost, or a new version is out. Reloading usually helps.',
          '可能是网络中断，或程序刚刚更新。重新加载通常可以解决。',
        )}
        action={<Button onClick={() => window.location.reload()}>{t('Reload', '重新加载')}</Button>}
      />
    </main>
  );
}
