import { Component, type ComponentProps, createRef } from 'react';

/** Until then, a press is meant for the row that was there before. */
const READING_MS = 400;

type Place = [row: HTMLElement, onScreen: DOMRect];

/**
 * The section around the rows of a table, or other rows with a `data-key`. One that has come to the place of another, at
 * once or after a line that waits, can't be pressed for a moment: nobody has read it. The keyboard goes with its row, and
 * may.
 */
export class RowPlaces extends Component<ComponentProps<'section'>> {
  section = createRef<HTMLElement>();
  /** The last rows that there were. */
  before: Place[] = [];

  find(): Place[] {
    const rows = this.section.current?.querySelectorAll<HTMLElement>('[data-key]') ?? [];
    return Array.from(rows, (row) => [row, row.getBoundingClientRect()]);
  }

  override getSnapshotBeforeUpdate() {
    const places = this.find();
    if (places.length > 0) this.before = places;
    return null;
  }

  override componentDidUpdate() {
    for (const [row, { top, height }] of this.find()) {
      const middle = top + height / 2;
      const last = this.before.find(([, place]) => place.top <= middle && middle < place.bottom)?.[0];
      if (last && last.dataset.key !== row.dataset.key)
        row.animate({ pointerEvents: ['none', 'none'] }, READING_MS);
    }
  }

  override render() {
    return <section ref={this.section} {...this.props} />;
  }
}
