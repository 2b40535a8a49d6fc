import { LoadFailure } from '../../core/ui/LoadFailure';
import { failureText } from './failureText';

interface Waited {
  isFetching: boolean;
  error: unknown;
  refetch: () => unknown;
}

interface WaitingProps {
  of: Waited;
  /** What the codes of its failures read. */
  texts?: Record<string, string>;
}

/** Stands in place of a whole page whose record isn't there yet. */
export const WaitingPage = ({ of, texts }: WaitingProps) => (
  <main>
    <section>
      {of.isFetching ? (
        <p role="status" className="p-8 text-center text-kv-muted">
          加载中...
        </p>
      ) : (
        <FailedLoad of={of} texts={texts} />
      )}
    </section>
  </main>
);

/** A load that failed, with its cause. */
export const FailedLoad = ({ of: { error, refetch }, texts }: WaitingProps) => (
  <LoadFailure language="zh" onRetry={refetch}>
    加载失败：{failureText(error, texts)}
  </LoadFailure>
);
