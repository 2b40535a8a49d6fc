import type { Space } from '../store.ts';

const second = 1000;

/** An entry of a list that an AI computer keeps and reports. */
export interface Reported {
  id: string;
  pending?: string;
  failed?: { action: string };
  /** The next wish about it comes to nothing. */
  resists?: boolean;
}

/** What owners want their AI computers to do with such entries. Some seconds pass until it is done. */
export function createWishes<Entry extends Reported>(
  now: () => number,
  carryOut: (entry: Entry, action: string) => void,
) {
  const due = new Map<Entry, number>();

  return {
    add(entry: Entry, action: string) {
      Object.assign(entry, { pending: action, failed: undefined });
      due.set(entry, now() + 8 * second);
    },

    /** Does what is due by now. */
    settle() {
      for (const [entry, at] of due) {
        if (at > now()) continue;
        due.delete(entry);
        const { pending: action = '', resists } = entry;
        Object.assign(entry, { pending: undefined, resists: undefined });
        if (resists) entry.failed = { action };
        else carryOut(entry, action);
      }
    },
  };
}

/** When the computer of a space last told of its lists. One that is off hasn't since it was made. */
export const reportTime = ({ agentOnline, createdAt }: Space, now: number) =>
  agentOnline ? new Date(Math.floor(now / (5 * second)) * 5 * second).toISOString() : createdAt;
