import type { ReactNode } from 'react';
import { WaitingLine } from './WaitingLine';

interface LoadingCoverProps {
  loading: boolean;
  children: ReactNode;
}

/**
 * "加载中..." in place of a page that loads again. The page stays behind it, out of sight, and keeps what was typed, what
 * can't be loaded a second time, and the focus.
 */
export const LoadingCover = ({ loading, children }: LoadingCoverProps) => (
  <div aria-busy={loading} className="relative">
    {loading && (
      <div className="absolute inset-0">
        <div className="sticky top-1/3 flex justify-center">
          <WaitingLine />
        </div>
      </div>
    )}
    <div className={loading ? 'pointer-events-none opacity-0' : undefined}>{children}</div>
  </div>
);
