import { hashKey, type QueryFunction, type QueryKey, useQuery } from '@tanstack/react-query';
import { useContext, useEffect } from 'react';
import { queryClient, reload } from '../../core/api/queries';
import { onAppResume } from '../../core/realtime/events';
import { OpenChatContext } from '../view/openChat';

/** What is known of a private channel, by its space: `[...channelKey(id), 'settings']`. */
export const channelKey = (teamId: string | number) => ['channel', String(teamId)];

export interface RecordOptions<T> {
  enabled?: boolean;
  /** Milliseconds until it is read again, which may depend on what is known; without it, it is read once. */
  every?: number | ((data: NonNullable<T> | undefined, error: Error | null) => number | false);
  /** The page reads on while nobody sees it. */
  whileHidden?: boolean;
  /** Whatever shows it asks for the latest, even if another part of the page shows it already. */
  onShow?: boolean;
  /** It is read again when the person returns to the program, or only if a function of the module says so. */
  onResume?: boolean | ((data: T | undefined, readAt: number) => boolean);
  /** It is read again after this live event of the open space. */
  event?: string;
  /** Whoever comes back to the space finds it as it was left, until it has been read again. */
  isKept?: boolean;
  /** It is read again when the assistant begins to work for the user, and when it has done so. */
  onRun?: boolean;
}

/**
 * Defines a record that each channel has: its name, how it is loaded, and when it is read again. Gives its hook, its key
 * and its query. All who show it share it, in the chat and in the personal console alike. Each may tell the hook whether
 * it needs the record, or what else holds while it shows it. A channel without one has null, which isn't read again.
 */
export function channelRecord<T>(
  name: string,
  load: (teamId: string, signal: AbortSignal) => Promise<T | undefined>,
  options: RecordOptions<T> = {},
) {
  const queryOf = (teamId: string | number) => ({
    queryKey: [...channelKey(teamId), name],
    async queryFn({ signal }: { signal: AbortSignal }) {
      const data = await load(String(teamId), signal);
      if (data === undefined) throw new Error(`The server sent no ${name}.`);
      return data;
    },
  });
  return [
    (teamId: string | number, own: boolean | RecordOptions<T> = true) =>
      useChannelRecord(String(teamId), queryOf, {
        ...options,
        ...(typeof own === 'boolean' ? { enabled: own } : own),
      }),
    (teamId: string | number) => queryOf(teamId).queryKey,
    queryOf,
  ] as const;
}

export type ChannelRecord<T> = ReturnType<typeof channelRecord<T>>;

function useChannelRecord<T>(
  id: string,
  queryOf: (id: string) => { queryKey: QueryKey; queryFn: QueryFunction<T> },
  { enabled = true, every = 0, whileHidden, onShow, onResume, event, onRun, isKept }: RecordOptions<T>,
) {
  const chat = useContext(OpenChatContext);
  const connection = chat?.connection;
  const conversation = chat?.conversation;

  useEffect(() => {
    if (!enabled) return;
    const { queryKey: key } = queryOf(id);
    const refresh = () => readAgain(key);
    const onReturn = () => {
      const { data, dataUpdatedAt = 0 } = queryClient.getQueryState<T>(key) ?? {};
      if (typeof onResume !== 'function' || onResume(data, dataUpdatedAt)) refresh();
    };
    const stops = [
      onResume && onAppResume(onReturn),
      event && connection?.on(event, id, refresh),
      onRun &&
        conversation?.store.subscribe((state, before) => {
          if (conversation.isRunning(state) !== conversation.isRunning(before)) refresh();
        }),
    ];
    return () => {
      for (const stop of stops) if (stop) stop();
    };
  }, [id, queryOf, enabled, onResume, event, onRun, connection, conversation]);

  return useQuery({
    ...queryOf(id),
    enabled,
    refetchInterval: ({ state: { data, error } }) =>
      data !== null && (typeof every === 'function' ? every(data, error) : every),
    refetchIntervalInBackground: whileHidden,
    ...(onShow && { refetchOnMount: 'always' }),
    ...(isKept && { gcTime: Number.POSITIVE_INFINITY }),
  });
}

const waiting = new Set<string>();

/** Everybody who shows a record hears the same news; it is read once for all of them. */
function readAgain(key: QueryKey) {
  const name = hashKey(key);
  if (waiting.has(name)) return;
  waiting.add(name);
  setTimeout(() => {
    waiting.delete(name);
    if (queryClient.getQueryData(key) !== null) void reload(key);
  });
}
