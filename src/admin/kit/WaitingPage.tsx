import { LoadFailure } from '../../core/ui/LoadFailure';
import { failureText } from './failureText';

interface Waited {
  isFetching: boolean;
  error: unknown;
  refetch: () => unknown;
}

/** Stands in place of a whole page whose record isn't there yet. */
export const WaitingPage = ({ of }: { of: Waited }) => (
  <main>
    <section>
      {of.isFetching ? (
        <p role="status" className="p-8 text-center text-kv-muted">
          加载中...
        </p>
      ) : (
        <FailedLoad of={of} />
      )}
    </section>
  </main>
);

/** A load that failed, with its cause. */
export const FailedLoad = ({ of: { error, refetch } }: { of: Waited }) => (
  <LoadFailure language="zh" onRetry={refetch}>
    加载失败：{failureText(error)}
  </LoadFailure>
);
