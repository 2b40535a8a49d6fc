import type { QueryFunction, QueryKey } from '@tanstack/react-query';
import { useEffect } from 'react';
import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import type { TextPair } from '../session/language';
import { session } from '../session/session';
import { unsentTexts } from '../session/unsentTexts';
import { userIdOf } from '../session/user';
import { isAnswerLost } from './errors';
import { readNow } from './queries';

export const noAnswer: TextPair = [
  'No answer came, so your request may have been accepted. Please check the history before you try again.',
  '没有收到答复，你的申请可能已经提交。再次提交前请先查看记录。',
];

/** The lists to which a record is being added, also by a screen that has been left. */
const growing = createStore<{ lists: QueryKey[] }>(() => ({ lists: [] }));

export const useIsGrowing = (list: QueryKey) => useStore(growing, ({ lists }) => lists.includes(list));

interface Row {
  id?: string | number;
  createdAt?: string;
  created_at?: string;
}

/** A request of which nobody knows what became. */
interface Unsettled {
  request: string;
  sentAt: number;
  /** The ids of the rows that were there before it, if they could be read. */
  before: string[] | undefined;
  /** Goes with the page. */
  isIt?: (row: never) => boolean;
}

/** The last one for each list. */
const unsettled = new Map<QueryKey, Unsettled>();

const placeOf = (list: QueryKey) => `request for ${list.join(' ')}`;
const waiting = () => unsentTexts(userIdOf(session.getState().user));

function lastTry(list: QueryKey): Unsettled | undefined {
  const kept = waiting().get(placeOf(list));
  return unsettled.get(list) ?? (kept ? (JSON.parse(kept) as Unsettled) : undefined);
}

/** For whoever gives up a form, or opens an empty one: the same request is a new one then, and no second try. */
export function forgetTries(list: QueryKey) {
  unsettled.delete(list);
  waiting().set(placeOf(list), '');
}

export const useFreshTries = (list: QueryKey) => useEffect(() => forgetTries(list), [list]);

/** The server's clock may be minutes away from this one. */
const LEEWAY_MS = 300_000;

/** Whether a row has come since the request was sent. Where nobody knows what was there before, its age tells. */
function isNew({ id, createdAt, created_at }: Row, { before, sentAt }: Unsettled) {
  if (before) return !before.includes(String(id));
  return Date.parse(createdAt ?? created_at ?? '') > sentAt - LEEWAY_MS;
}

interface Addition<Added> {
  list: { queryKey: QueryKey; queryFn: QueryFunction<Added[]> };
  /** What is asked for; the same again may be a second try. */
  body: object;
  isIt: (row: Added) => boolean;
  /** The form waits in the tab, and what is known of its request waits with it. */
  isWaiting?: boolean;
}

/**
 * Sends a request that adds a record to a list. When no good answer comes, the list tells whether the record is there
 * all the same, now or before the next try: nobody should pay or write twice for want of an answer. Gives the answer, or
 * else that record.
 */
export async function unlessAdded<Answer, Added extends Row>(
  send: () => Promise<Answer>,
  { list: query, body, isIt, isWaiting = false }: Addition<Added>,
): Promise<{ answer: Answer } | { added: Added }> {
  const list = query.queryKey;
  /** The list as the server has it now; nothing when it can't be read. */
  const read = () => readNow(query).catch(() => undefined);
  const find = (request: Unsettled, rows: Added[] = []) =>
    rows.find((row) => isNew(row, request) && ((request.isIt ?? isIt) as typeof isIt)(row));
  const request = JSON.stringify([userIdOf(session.getState().user), body]);
  growing.setState(({ lists }) => ({ lists: [...lists, list] }));
  try {
    // An older list may lack a row that is no news.
    const rows = await read();
    const last = lastTry(list);
    if (last?.request === request) {
      if (!rows) throw new Error('Nobody knows what became of the last request.');
      const added = find(last, rows);
      forgetTries(list);
      if (added) return { added };
    }
    const current: Unsettled = {
      request,
      sentAt: Date.now(),
      before: rows?.map(({ id }) => String(id)),
      isIt,
    };
    // Whoever reloads the page now never sees the answer.
    if (isWaiting) waiting().set(placeOf(list), JSON.stringify(current));
    try {
      const answer = await send();
      forgetTries(list);
      return { answer };
    } catch (error) {
      const added = isAnswerLost(error) ? find(current, await read()) : undefined;
      if (added || !isAnswerLost(error)) waiting().set(placeOf(list), '');
      else unsettled.set(list, current);
      if (added) return { added };
      throw error;
    }
  } finally {
    growing.setState(({ lists }) => ({ lists: lists.filter((one) => one !== list) }));
  }
}
