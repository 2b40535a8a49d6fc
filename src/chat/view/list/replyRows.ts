import { shallow } from 'zustand/shallow';
import type { PanelRows } from './timeline';

/** What a panel shows below a reply. */
export interface ReplyRow<Item> {
  kind: string;
  key: string;
  items: readonly Item[];
}

/** Makes the rows out of the items of each reply; a row stays the same object for as long as its items do. */
export function createReplyRows<Item>(kind: string) {
  let known = new Map<string, ReplyRow<Item>[]>();
  return (byReply: ReadonlyMap<string, readonly Item[]>): PanelRows<ReplyRow<Item>> => {
    const after = new Map<string, ReplyRow<Item>[]>();
    for (const [id, items] of byReply) {
      const before = known.get(id);
      after.set(
        id,
        before && shallow(before[0]?.items, items) ? before : [{ kind, key: `${kind}-${id}`, items }],
      );
    }
    known = after;
    return { after };
  };
}
