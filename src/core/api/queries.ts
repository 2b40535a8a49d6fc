import {
  type FetchQueryOptions,
  type Query,
  QueryCache,
  QueryClient,
  type QueryKey,
} from '@tanstack/react-query';
import { isAnswerLost, statusOf } from './errors';

const isShownNowhereElse = (query: Query) => query.getObserversCount() === 1;

/** What `lookAgain` is loading, and the failures of that. */
const lookedAt = new Set<unknown>();
const echoes = new WeakSet<Error>();

/**
 * Server records live here and nowhere else. A screen that opens asks for the record of today, unless another part of
 * the page shows it already. A failed load fails at once, offline too; nothing else reloads by itself unless its query
 * says so, and what nobody shows is forgotten.
 */
export const queryClient = new QueryClient({
  queryCache: new QueryCache({
    onError(error, query) {
      if (lookedAt.has(query)) echoes.add(error);
    },
  }),
  defaultOptions: {
    queries: {
      retry: false,
      networkMode: 'always',
      refetchOnWindowFocus: false,
      refetchOnReconnect: false,
      refetchOnMount: isShownNowhereElse,
      retryOnMount: isShownNowhereElse,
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

/** The same after an action that failed, whose answer may be all that got lost. */
export async function lookAgain<T>(key: QueryKey): Promise<T | undefined> {
  const queries = queryClient.getQueryCache().findAll({ queryKey: key });
  for (const query of queries) lookedAt.add(query);
  try {
    return await reload<T>(key);
  } finally {
    for (const query of queries) lookedAt.delete(query);
  }
}

/** A load that failed only after an action had failed: whoever heard of that needs no second message. */
export const isEcho = (error: Error) => echoes.has(error);

/** Reads a record as it is now, whether anybody shows it or not. */
export async function readNow<T, Key extends QueryKey>(query: FetchQueryOptions<T, Error, T, Key>) {
  await queryClient.cancelQueries({ queryKey: query.queryKey });
  return queryClient.fetchQuery(query);
}

/** Puts an action's answer in place of the record; a load that began earlier can't bring the old one back. */
export async function apply<T>(key: QueryKey, data: T | ((old: T | undefined) => T | undefined)) {
  await queryClient.cancelQueries({ queryKey: key });
  queryClient.setQueryData(key, data);
  // Without a record there was nothing to change, and its load has been stopped.
  if (queryClient.getQueryData(key) === undefined) await queryClient.invalidateQueries({ queryKey: key });
}

/** What the server doesn't find may have been deleted by an earlier press whose answer got lost. */
const isUnclear = (error: unknown) => isAnswerLost(error) || statusOf(error) === 404;

/**
 * Waits for a request that changes a record. Should it fail, the record is read again. Where the answer got lost, it
 * tells whether the change was made, and then there is none. A refusal is a failure whatever the record says, unless
 * nobody else can have made the change: then `onlyHere` takes it for the echo of an earlier try whose answer got lost.
 * Where the session has ended nothing has changed, and the record couldn't be read either.
 */
export async function unlessDone<Answer, T>(
  request: Promise<Answer>,
  key: QueryKey,
  isDone: (record: T | undefined) => boolean,
  onlyHere = false,
): Promise<Answer | undefined> {
  // What was so before proves nothing.
  const wasDone = isDone(queryClient.getQueryData(key));
  try {
    return await request;
  } catch (error) {
    if (statusOf(error) === 401) throw error;
    let record = await lookAgain<T>(key);
    // The live news of the same change may have stopped that reading for one of its own.
    if (queryClient.getQueryState(key)?.isInvalidated) record = await lookAgain<T>(key);
    if (wasDone || !(onlyHere || isUnclear(error)) || !isDone(record)) throw error;
    return undefined;
  }
}

/** The same where it takes more than the record on screen to tell. */
export async function unlessFoundDone<Answer>(
  request: Promise<Answer>,
  isDone: () => Promise<boolean>,
): Promise<Answer | undefined> {
  try {
    return await request;
  } catch (error) {
    if (!isUnclear(error) || !(await isDone().catch(() => false))) throw error;
    return undefined;
  }
}

/** Like `unlessDone`, for a request whose answer tells of the record, which `read` finds there: it is shown at once. */
export async function changeRecord<Answer, T>(
  key: QueryKey,
  request: Promise<{ data: Answer }>,
  read: (answer: Answer, record: T | undefined) => T | undefined,
  isDone: (record: T | undefined) => boolean,
  onlyHere = false,
) {
  const answer = await unlessDone(request, key, isDone, onlyHere);
  if (answer === undefined) return;
  const record = read(answer.data, queryClient.getQueryData<T>(key));
  await (record ? apply(key, record) : reload(key));
}

/** Another user sees nothing of these records: what is on screen loads again, unless it is the operators' console. */
export const forgetQueries = () =>
  queryClient.resetQueries(window.location.pathname.startsWith('/admin') ? { type: 'inactive' } : {});
