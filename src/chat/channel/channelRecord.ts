import { hashKey, type QueryKey, useQuery } from '@tanstack/react-query';
import { useContext, useEffect } from 'react';
import { queryClient, reload } from '../../core/api/queries';
import { onAppResume } from '../../core/realtime/events';
import { OpenChatContext } from '../view/openChat';

/** What is known of a private channel, by its space: `[...channelKey(id), 'settings']`. */
export const channelKey = (teamId: string | number) => ['channel', String(teamId)];

export interface RecordOptions<T> {
  enabled?: boolean;
  /** Milliseconds until it is read again, which may depend on what is known; without it, it is read once. */
  every?: number | ((data: T | undefined) => number | false);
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

/** A record of a channel: one for all who show it, in the chat and in the personal console alike. */
export function useChannelRecord<T>(
  teamId: string | number,
  name: string,
  load: (teamId: string, signal: AbortSignal) => Promise<T>,
  {
    enabled = true,
    every,
    whileHidden = false,
    onShow = false,
    onResume = false,
    event,
    onRun = false,
    isKept = false,
  }: RecordOptions<T> = {},
) {
  const id = String(teamId);
  const chat = useContext(OpenChatContext);
  const connection = chat?.connection;
  const conversation = chat?.conversation;

  useEffect(() => {
    if (!enabled) return;
    const key = [...channelKey(id), name];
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
  }, [id, name, enabled, onResume, event, onRun, connection, conversation]);

  return useQuery({
    queryKey: [...channelKey(id), name],
    queryFn: ({ signal }) => load(id, signal),
    enabled,
    refetchInterval: typeof every === 'function' ? ({ state: { data } }) => every(data) : (every ?? false),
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
    void reload(key);
  });
}
