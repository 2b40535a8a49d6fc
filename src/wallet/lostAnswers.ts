import type { QueryFunction, QueryKey } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { isAnswerLost } from '../core/api/errors';
import { readNow } from '../core/api/queries';
import type { TextPair } from '../core/session/language';
import { session } from '../core/session/session';
import { userIdOf } from '../core/session/user';

export const noAnswer: TextPair = [
  'No answer came, so your request may have been accepted. Please check the history before you try again.',
  '没有收到答复，你的申请可能已经提交。再次提交前请先查看记录。',
];

/** The lists to which a record is being added, also by a screen that has been left. */
const growing = createStore<{ lists: QueryKey[] }>(() => ({ lists: [] }));

export const useIsGrowing = (list: QueryKey) => useStore(growing, ({ lists }) => lists.includes(list));

type Row = { id?: string | number };

/** A request of which nobody knows what became. */
interface Unsettled {
  request: string;
  /** The rows that were there before it. */
  before: Row[];
  isIt: (row: never) => boolean;
}

/** The last one for each list. */
const unsettled = new Map<QueryKey, Unsettled>();

/** For whoever gives up a form, or opens an empty one: the same request is a new one then, and no second try. */
export const forgetTries = (list: QueryKey) => void unsettled.delete(list);

export const useFreshTries = (list: QueryKey) => useEffect(() => forgetTries(list), [list]);

interface Addition<Added> {
  list: { queryKey: QueryKey; queryFn: QueryFunction<Added[]> };
  /** What is asked for; the same again may be a second try. */
  body: object;
  isIt: (row: Added) => boolean;
}

/**
 * Sends a request that adds a record to a list. When no good answer comes, the list tells whether the record is there
 * all the same, now or before the next try: nobody should send dollars again for want of an answer. Gives the answer, or
 * else that record.
 */
export async function unlessAdded<Answer, Added extends Row>(
  send: () => Promise<Answer>,
  { list: query, body, isIt }: Addition<Added>,
): Promise<{ answer: Answer } | { added: Added }> {
  const addedSince = ({ before, isIt }: Omit<Unsettled, 'request'>, rows: Added[] = []) =>
    rows.find((row) => !before.some(({ id }) => id === row.id) && (isIt as Addition<Added>['isIt'])(row));
  const list = query.queryKey;
  /** The list as the server has it now; nothing when it can't be read. */
  const read = () => readNow(query).catch(() => undefined);
  const request = JSON.stringify([userIdOf(session.getState().user), body]);
  growing.setState(({ lists }) => ({ lists: [...lists, list] }));
  try {
    // An older list may lack a row that is no news.
    const before = await read();
    const last = unsettled.get(list);
    if (last?.request === request) {
      if (!before) throw new Error('Nobody knows what became of the last request.');
      const added = addedSince(last, before);
      forgetTries(list);
      if (added) return { added };
    }
    try {
      const answer = await send();
      forgetTries(list);
      return { answer };
    } catch (error) {
      if (!before || !isAnswerLost(error)) throw error;
      const added = addedSince({ before, isIt }, await read());
      if (added) return { added };
      unsettled.set(list, { request, before, isIt });
      throw error;
    }
  } finally {
    growing.setState(({ lists }) => ({ lists: lists.filter((one) => one !== list) }));
  }
}
