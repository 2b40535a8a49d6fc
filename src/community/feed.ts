import { type InfiniteData, useInfiniteQuery } from '@tanstack/react-query';
import { queryClient, reload } from '../core/api/queries';
import { serverTime } from '../core/api/serverClock';
import { readList, withoutNulls, withoutRepeats } from '../core/records';
import { elapsedSteps, formatDay } from '../core/ui/texts/dates';
import { startOf } from '../core/ui/texts/wording';
import { partsOf } from './categories';
import { communityApi } from './communityApi';
import type { CommunityCategory, CommunityPost } from './records';
import { votesAfter } from './votes';

/** What the reader looks at. A new object loads the posts anew. */
export interface Feed {
  /** The query of the page's address, with which it began. */
  address: string;
  /** No number where the address names something else. */
  category?: number | undefined;
  tag?: string | undefined;
  sort: string;
  turn: number;
}

/** Where a feed begins. */
export function feedAt(address: string): Feed {
  const query = new URLSearchParams(address);
  const category = query.get('categoryId');
  return {
    address,
    category: category ? Number.parseInt(category, 10) : undefined,
    tag: query.get('tag') || undefined,
    sort: query.get('sort') || 'hot',
    turn: 0,
  };
}

export const feedSorts = [
  ['hot', '🔥 Hot'],
  ['newest', '✨ Latest'],
  ['comments', '💬 Comment'],
] as const;

const PAGE_SIZE = 20;

export function postsQuery({ category, tag, sort }: Feed, search: string, page: number) {
  const filter = { categoryId: category, tag, search: search.trim() };
  const chosen = Object.entries(filter).flatMap(([name, value]) => (value ? [[name, String(value)]] : []));
  return new URLSearchParams([
    ...chosen,
    ['sort', sort],
    ['page', String(page)],
    ['limit', String(PAGE_SIZE)],
  ]).toString();
}

interface PostsPage {
  posts: CommunityPost[];
  hasNext: boolean;
}

const feedsKey = ['community posts'];

/** The posts as far as they were asked for. `search` counts from the next load on, whichever that is. */
export const useFeed = (feed: Feed, search: string) =>
  useInfiniteQuery({
    queryKey: [...feedsKey, feed],
    initialPageParam: 1,
    async queryFn({ pageParam }): Promise<PostsPage> {
      const data = await communityApi.getPosts(postsQuery(feed, search, pageParam));
      const { page = 0, totalPages = 0 } = data?.pagination ?? {};
      return { posts: withoutNulls(readList<CommunityPost>(data?.posts)), hasNext: page < totalPages };
    },
    getNextPageParam: ({ hasNext }, _, page) => (hasNext ? page + 1 : undefined),
    select: ({ pages }) => withoutRepeats(pages.flatMap(({ posts }) => posts)),
  });

/** Votes for a post, which leads back to the first page of whatever feed is open by then. */
export async function voteInFeed(post: CommunityPost, type: 1 | -1) {
  await communityApi.vote({ type, postId: post.id }, feedsKey);
  const voted = votesAfter(post, type);
  await queryClient.cancelQueries({ queryKey: feedsKey });
  queryClient.setQueriesData<InfiniteData<PostsPage, number>>({ queryKey: feedsKey }, (old) => {
    const [first] = old?.pages ?? [];
    if (!first) return old;
    const posts = first.posts.map((one) => (one.id === post.id ? { ...one, ...voted } : one));
    return { pages: [{ ...first, posts }], pageParams: [1] };
  });
  await reload(feedsKey);
}

/** How long ago something was; from a week on the day says more. */
export function postAge(createdAt: string | undefined, now = serverTime()) {
  const { unit = 'now', count = 0 } = elapsedSteps(createdAt, now) ?? {};
  if (unit === 'now') return '';
  return unit === 'date' ? formatDay(createdAt, 'en') : `${count}${unit}`;
}

/** The beginning of a post without the signs of its Markdown. */
export const postExcerpt = (content = '') => startOf(content.replace(/[#*`_[\]]/g, ''), 150);

/** The category whose parts are offered beside the chosen one. */
export const openCategory = (categories: readonly CommunityCategory[], chosen: number | undefined) =>
  categories.find((one) => [one, ...partsOf(one)].some(({ id }) => id === chosen));
