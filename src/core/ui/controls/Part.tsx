import type { ReactNode } from 'react';
import { useText } from '../../session/language';
import { Boundary } from './Boundary';
import { Notice } from './Notice';

/** A part of a page that says so in its place, should it break. */
export function Part({ children }: { children: ReactNode }) {
  const t = useText();
  const broken = t('Unable to display this section. Please refresh and retry.', '暂时无法显示，请刷新重试。');
  return <Boundary fallback={<Notice>{broken}</Notice>}>{children}</Boundary>;
}
