import { type UseQueryOptions, useQuery } from '@tanstack/react-query';
import { useEffect } from 'react';
import { queryClient } from '../../core/api/queries';
import { useOpenChat } from './openChat';

const keyOf = (spaceId: string) => ['conversation', spaceId];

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
  const queryKey = [...keyOf(spaceId), ...name];
  const kept = { gcTime: Number.POSITIVE_INFINITY, staleTime: Number.POSITIVE_INFINITY };
  const query = useQuery({ ...options, ...kept, queryKey, queryFn: load });
  return { ...query, queryKey };
}

/** Ends the records together with their conversation. */
export function useForgottenRecords() {
  const { spaceId } = useOpenChat().conversation;
  useEffect(() => () => queryClient.removeQueries({ queryKey: keyOf(spaceId) }), [spaceId]);
}
