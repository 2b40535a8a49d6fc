import { type UseQueryOptions, useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { queryClient } from '../../core/api/queries';
import { useOpenChat } from './openChat';

/** The key of a record that belongs to the conversation; without a name, of all of them. */
export const recordKey = (spaceId: string, ...name: string[]) => ['conversation', spaceId, ...name];

type RecordOptions<T> = Pick<UseQueryOptions<T>, 'enabled' | 'refetchInterval'>;

/**
 * `useQuery` for what rows of the message list show. Scrolling takes rows away and brings them back; the record belongs
 * to the conversation and is read once, also when its row goes before the answer comes.
 */
export function useConversationRecord<T>(
  name: readonly [string, string],
  load: () => Promise<T>,
  options?: RecordOptions<T>,
) {
  const { spaceId } = useOpenChat().conversation;
  const kept = { gcTime: Number.POSITIVE_INFINITY, staleTime: Number.POSITIVE_INFINITY };
  return useQuery({ ...options, ...kept, queryKey: recordKey(spaceId, ...name), queryFn: load });
}

/** Ends the records together with their conversation. */
export function useForgetRecords() {
  const { spaceId } = useOpenChat().conversation;
  useEffect(() => () => queryClient.removeQueries({ queryKey: recordKey(spaceId) }), [spaceId]);
}
