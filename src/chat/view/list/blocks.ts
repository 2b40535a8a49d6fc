import { once } from '../../model/lists';
import { isRunWorking } from '../../model/runs';
import type { ListRow, TimelineRow } from './timeline';

/** A prime number, so that no regular distance between the server's numbers misses it. */
const BLOCK_MESSAGES = 19;

/**
 * Cuts the rows into blocks for components of their own, so that a change draws its block again and not the whole
 * list. A block whose rows are the same as in `previous` is the same object. The cuts depend on the messages' keys
 * and stay where they were: neither a new message nor an older batch moves them.
 */
export function blocksOf(
  rows: readonly ListRow[],
  previous: readonly (readonly ListRow[])[] = [],
): (readonly ListRow[])[] {
  const known = new Map(previous.map((block) => [block[0]?.key, block]));
  const isStart = (row: ListRow | undefined) =>
    !row || known.has(row.key) || (row.kind === 'message' && isCut(row.key));
  const blocks: (readonly ListRow[])[] = [];
  let start = 0;
  while (start < rows.length) {
    let block = known.get(rows[start]?.key);
    if (!block?.every((row, index) => row === rows[start + index]) || !isStart(rows[start + block.length])) {
      let end = start + 1;
      while (!isStart(rows[end])) end += 1;
      block = rows.slice(start, end);
    }
    blocks.push(block);
    start += block.length;
  }
  return blocks;
}

const isCut = (key: string) => Number(key) % BLOCK_MESSAGES === 0;

/** The runs at work in a block. */
export const workingRuns = once((block: readonly ListRow[]) =>
  (block as readonly TimelineRow[]).flatMap((row) => {
    const run = row.kind === 'message' && row.message.privateEvent;
    return run && isRunWorking(run) ? run : [];
  }),
);
