import { Component, type ReactNode } from 'react';
import { storedLanguage, textIn } from '../core/session/language';
import { Button } from '../core/ui/Button';
import { EmptyState } from '../core/ui/EmptyState';

interface Props {
  /** The address that is open: another one gets another try. */
  address: string;
  children: ReactNode;
}

/** Stands in for a screen that broke or could not be fetched, and offers the way out. */
export class ErrorBoundary extends Component<Props, { broken: boolean }> {
  override state = { broken: false };

  static getDerivedStateFromError() {
    return { broken: true };
  }

  override componentDidUpdate({ address }: Props) {
    if (this.state.broken && address !== this.props.address) this.setState({ broken: false });
  }

  override componentDidCatch(error: unknown) {
    console.error('[app] a screen broke:', error);
  }

  override render() {
    if (!this.state.broken) return this.props.children;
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
}
