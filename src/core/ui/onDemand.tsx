import { type ComponentType, lazy, type ReactNode, Suspense, useState } from 'react';

interface Substitutes<Props> {
  loading: (props: Props) => ReactNode;
  /** Without it a unit that can't be fetched breaks the screen. */
  failed?: (props: Props) => ReactNode;
}

/**
 * A component of another unit, by its name there, which is fetched when the component is first shown. Where that
 * fails, the next visit tries again; React's `lazy` alone would keep the failure for ever.
 */
export function onDemand<Name extends string, Props extends object>(
  load: () => Promise<Record<Name, ComponentType<Props>>>,
  name: Name,
  { loading: Loading, failed }: Substitutes<Props>,
): ComponentType<Props> {
  const attempt = () =>
    lazy<ComponentType<Props>>(async () => {
      try {
        return { default: (await load())[name] };
      } catch (error) {
        latest = attempt();
        if (!failed) throw error;
        return { default: failed };
      }
    });
  let latest = attempt();

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each unit, beside the imports of its file
  return function OnDemand(props) {
    const [Unit] = useState(() => latest);
    return (
      <Suspense fallback={<Loading {...props} />}>
        <Unit {...props} />
      </Suspense>
    );
  };
}
