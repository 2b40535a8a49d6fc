import { type ComponentType, type ReactNode, useLayoutEffect, useState } from 'react';

interface Substitutes<Props> {
  loading: (props: Props) => ReactNode;
  /** Without it a unit that can't be fetched breaks the screen. */
  failed?: (props: Props) => ReactNode;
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
      if (Unit) return;
      load().then(
        (unit) => {
          loaded = unit[name];
          setUnit(() => loaded);
        },
        (cause) => setFailure({ cause }),
      );
    }, [Unit]);

    if (Unit) return <Unit {...props} />;
    if (!failure) return <Loading {...props} />;
    if (!Failed) throw failure.cause;
    return <Failed {...props} />;
  };
}
