import { Component, type ReactNode } from 'react';
import { useText } from '../../core/session/language';
import { Notice } from '../../core/ui/Notice';

/** Keeps a section that fails, or whose code can't be fetched, from taking the dashboard with it. */
export class SectionErrorBoundary extends Component<{ children: ReactNode }, { failed: boolean }> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override render() {
    return this.state.failed ? <SectionFailure /> : this.props.children;
  }
}

function SectionFailure() {
  const t = useText();
  return (
    <Notice>
      {t('Unable to display this section. Please refresh and retry.', '暂时无法显示，请刷新重试。')}
    </Notice>
  );
}
