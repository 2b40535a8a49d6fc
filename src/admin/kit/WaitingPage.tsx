import type { ReactNode } from 'react';
import { LoadFailure } from '../../core/ui/LoadFailure';
import { failureText } from './failureText';
import { LoadingLine } from './LoadingLine';

interface Waited {
  isFetching: boolean;
  error?: unknown;
  refetch: () => unknown;
}

interface FailedLoadProps {
  of: Waited;
  /** What the codes of its failures read. */
  texts?: Record<string, string>;
  /** What every failure reads instead. */
  children?: ReactNode;
}

/** Stands in place of a whole page whose record isn't there yet. Without a load to follow it only waits. */
export const WaitingPage = ({ of, ...failure }: Partial<FailedLoadProps>) => (
  <main>
    <section>{!of || of.isFetching ? <LoadingLine /> : <FailedLoad of={of} {...failure} />}</section>
  </main>
);

/** A load that failed, with its cause. */
export const FailedLoad = ({ of: { error, refetch }, texts, children }: FailedLoadProps) => (
  <LoadFailure language="zh" onRetry={refetch}>
    {children ?? `加载失败：${failureText(error, texts)}`}
  </LoadFailure>
);
