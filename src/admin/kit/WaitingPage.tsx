import type { ReactNode } from 'react';
import { consoleFailure } from './consoleFailure';
import { FailedLoad } from './FailedLoad';
import { WaitingLine } from './WaitingLine';

interface WaitingPageProps {
  of: { isFetching: boolean; error?: unknown; refetch: () => unknown };
  /** What the codes of its failures read. */
  texts?: Record<string, string>;
  /** What every failure reads instead. */
  children?: ReactNode;
}

/** Stands in place of a whole page that isn't there yet. Without a load to follow it only waits. */
export const WaitingPage = ({ of, texts, children }: Partial<WaitingPageProps>) => (
  <main>
    <section>
      {!of || of.isFetching ? (
        <WaitingLine />
      ) : (
        <FailedLoad of={of}>{children ?? failureWithCause(of.error, texts)}</FailedLoad>
      )}
    </section>
  </main>
);

export const failureWithCause = (error: unknown, texts?: Record<string, string>) =>
  `加载失败：${consoleFailure(error, texts)}`;
