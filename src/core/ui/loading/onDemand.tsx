import { type ComponentType, type ReactNode, useLayoutEffect, useState } from 'react';
import { useText } from '../../session/language';
import { Part } from '../controls/Part';
import { LoadFailure } from './LoadFailure';

interface Substitutes<Props> {
  loading: (props: Props) => ReactNode;
  /** Without it a unit that can't be fetched, or breaks, says so in its place. */
  failed?: (props: Props & { cause: unknown }) => ReactNode;
}

/**
 * A component of another unit, by its name there, which is fetched when the component is first shown. React's `lazy`
 * would keep a failure for ever, and show what stands there meanwhile for 300 ms at least.
 */
export function onDemand<Name extends string, Props extends object>(
  load: () => Promise<Record<Name, ComponentType<Props>>>,
  name: Name,
  { loading: Loading, failed: Failed }: Substitutes<Props>,
): ComponentType<Props> {
  let loaded: ComponentType<Props> | undefined;

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each unit, beside the imports of its file
  return function OnDemand(props) {
    const [Unit, setUnit] = useState(() => loaded);
    const [failure, setFailure] = useState<{ cause: unknown }>();

    useLayoutEffect(() => {
      if (Unit || failure) return;
      load().then(
        (unit) => {
          loaded = unit[name];
          setUnit(() => loaded);
        },
        (cause) => setFailure({ cause }),
      );
    }, [Unit, failure]);

    if (Unit && Failed) return <Unit {...props} />;
    if (Unit) {
      return (
        <Part>
          <Unit {...props} />
        </Part>
      );
    }
    if (!failure) return <Loading {...props} />;
    if (Failed) return <Failed {...props} cause={failure.cause} />;
    return <FetchFailure onRetry={() => setFailure(undefined)} />;
  };
}

function FetchFailure({ onRetry }: { onRetry: () => void }) {
  const t = useText();
  return (
    <LoadFailure onRetry={onRetry}>
      {t(
        'This part could not be loaded. If that happens again, reload the page: a new version may be out.',
        '此部分加载失败。如果再次失败，请刷新页面：程序可能刚刚更新。',
      )}
    </LoadFailure>
  );
}
