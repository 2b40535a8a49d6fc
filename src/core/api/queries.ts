import {
  type FetchQueryOptions,
  type Query,
  QueryCache,
  QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { isConsole } from '../features';
import { pageText } from '../session/texts';
import { ApiError, ExplainedError, isFromPlatform, statusOf } from './errors';

/** A single lost answer keeps nobody from a record. What the platform has refused isn't asked for again. */
const mayBeRead = (failures: number, error: Error) =>
  failures === 0 &&
  error instanceof ApiError &&
  error.lost !== 'timeout' &&
  error.lost !== 'cancelled' &&
  !isFromPlatform(error);

/** Nobody else shows it, or whoever does has been without it for a while. */
const isUnread = (query: Query) =>
  query.getObserversCount() === 1 ||
  (query.state.status === 'error' && Date.now() - query.state.errorUpdatedAt > 1000);

/** What `lookAgain` is loading, and the failures of that. */
const lookedAt = new Set<unknown>();
const echoes = new WeakSet<Error>();

/**
 * Server records live here and nowhere else. A screen that opens asks for the record of today, unless another part of
 * the page shows it already, or has failed to. Nothing else reloads by itself unless its query says so, and what nobody
 * shows is forgotten.
 */
export const queryClient = new QueryClient({
  queryCache: new QueryCache({
    onError(error, query) {
      // No request has failed, and no screen tells what has.
      if (!(error instanceof ApiError)) console.error(error);
      if (lookedAt.has(query)) echoes.add(error);
      // A colleague may have signed in over the page of somebody who was allowed to see it.
      if (statusOf(error) === 403 && isConsole()) query.setState({ data: undefined });
    },
  }),
  defaultOptions: {
    queries: {
      retry: mayBeRead,
      retryDelay: 500,
      networkMode: 'always',
      refetchOnWindowFocus: false,
      refetchOnReconnect: false,
      refetchOnMount: isUnread,
      retryOnMount: isUnread,
      gcTime: 0,
    },
    mutations: { networkMode: 'always' },
  },
});

/** Loads a record again, and gives what is known by then; an answer that is still on its way no longer counts. */
export async function reload<T>(key: QueryKey): Promise<T | undefined> {
  await queryClient.cancelQueries({ queryKey: key });
  await queryClient.invalidateQueries({ queryKey: key });
  return queryClient.getQueryData(key);
}

/** Loads what is on the screen again after an action that failed, whose answer may be all that got lost. */
export async function lookAgain(keys: QueryKey[]) {
  const queries = keys.flatMap((queryKey) => queryClient.getQueryCache().findAll({ queryKey }));
  for (const query of queries) lookedAt.add(query);
  await Promise.all(keys.map(reload));
  for (const query of queries) lookedAt.delete(query);
}

/** Whether all of a record that is on the screen has been read since a time of this device. */
export const wasReadSince = (queryKey: QueryKey, time: number) =>
  queryClient
    .getQueryCache()
    .findAll({ queryKey, type: 'active' })
    .every(({ state }) => state.dataUpdatedAt > time);

/** A load that failed only after an action had failed: whoever heard of that needs no second message. */
export const isEcho = (error: Error) => echoes.has(error);

/** Reads a record as it is now, whether anybody shows it or not. */
export async function readNow<T, Key extends QueryKey>(
  query: FetchQueryOptions<T, Error, T, Key>,
): Promise<T> {
  await queryClient.cancelQueries({ queryKey: query.queryKey });
  const countReads = () => queryClient.getQueryState(query.queryKey)?.dataUpdateCount ?? 0;
  const before = countReads();
  const data = await queryClient.fetchQuery({ ...query, staleTime: Number.NEGATIVE_INFINITY });
  // A load that somebody breaks off meanwhile ends with what was known before.
  return countReads() === before ? readNow(query) : data;
}

/** Puts an action's answer in place of the record; a load that began earlier can't bring the old one back. */
export async function apply<T>(key: QueryKey, data: T | ((old: T | undefined) => T | undefined)) {
  await queryClient.cancelQueries({ queryKey: key });
  queryClient.setQueryData(key, data);
  // Without a record there was nothing to change, and its load has been stopped.
  if (queryClient.getQueryData(key) === undefined) await queryClient.invalidateQueries({ queryKey: key });
}

/** Waits for an answer that tells of a record, which `read` finds there, and shows it at once. */
export async function applyAnswer<Answer, T>(
  key: QueryKey,
  request: Promise<{ data: Answer }>,
  read: (answer: Answer, record: T | undefined) => T | undefined,
) {
  const { data } = await request;
  const record = read(data, queryClient.getQueryData<T>(key));
  await (record ? apply(key, record) : reload(key));
}

/**
 * Refuses a request whose subject is no longer as on the screen; the page shows how it is now, and the person decides.
 * This is for requests that don't say what they are about: accepting a price or a delivery, say.
 */
export async function expectUnchanged<T, Key extends QueryKey>(
  query: FetchQueryOptions<T, Error, T, Key>,
  shown: T | undefined,
  part: (record: T) => unknown,
  changed = pageText(
    'This has changed meanwhile. Please look at it before you decide.',
    '内容已有变化，请先查看再决定。',
  ),
) {
  const now = await readNow(query);
  if (!shown || JSON.stringify(part(now)) !== JSON.stringify(part(shown))) throw new ExplainedError(changed);
}

/** Another user sees nothing of these records: what is on screen loads again, unless it is the operators' console. */
export const forgetQueries = () => queryClient.resetQueries(isConsole() ? { type: 'inactive' } : {});
