import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../core/api/logFailure';
import { recordsIn, textOf, withoutNulls } from '../core/records';
import { communityApi } from './communityApi';
import type { CommunityHotData } from './records';

type Entries<List extends keyof CommunityHotData> = NonNullable<CommunityHotData[List]>[number];

async function getHotTopics(failure: string) {
  const data = withoutNulls(await communityApi.getHotData().catch(logFailure(failure)));
  return {
    hotPosts: recordsIn<Entries<'hotPosts'>>(data?.hotPosts),
    latestPosts: recordsIn<Entries<'latestPosts'>>(data?.latestPosts),
    hotTags: recordsIn<Entries<'hotTags'>>(data?.hotTags).filter(({ tag }) => textOf(tag)),
  };
}

export type HotTopicLists = Awaited<ReturnType<typeof getHotTopics>>;

/** What the forum talks about: its hottest and its newest posts, and its tags. Each place has a name for its failure. */
export const useHotTopics = (failure: string) =>
  useQuery({ queryKey: ['community hot'], queryFn: () => getHotTopics(failure) });
