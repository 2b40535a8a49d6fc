import { Component, isValidElement, type ReactNode } from 'react';

interface BoundaryProps {
  /** What is shown: another one gets another try. */
  of?: unknown;
  /** Stands in place of what can't be drawn; without it, nothing does. */
  fallback?: ReactNode;
  children: ReactNode;
}

/** What can't be drawn takes nothing with it that stands outside. */
export class Boundary extends Component<BoundaryProps, { isBroken: boolean }> {
  override state = { isBroken: false };

  static getDerivedStateFromError() {
    return { isBroken: true };
  }

  override componentDidUpdate({ of }: BoundaryProps) {
    if (this.state.isBroken && of !== this.props.of) this.setState({ isBroken: false });
  }

  override render() {
    return this.state.isBroken ? this.props.fallback : this.props.children;
  }
}

/**
 * Draws records as `map` would, but each by itself: an odd one that can't be drawn is left out, and the page lives.
 * Without a key, the place in the list is one.
 */
export const drawEach = <Item,>(
  records: readonly Item[] | undefined,
  draw: (record: Item, index: number) => ReactNode,
): ReactNode[] =>
  (records ?? []).map((record, index) => {
    try {
      const drawn = draw(record, index);
      return (
        <Boundary key={(isValidElement(drawn) && drawn.key) || `place ${index}`} of={record}>
          {drawn}
        </Boundary>
      );
    } catch (error) {
      console.error('A record can’t be drawn:', error);
      return null;
    }
  });
