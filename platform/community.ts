/*
 * Answers one route with the three most upvoted public posts, the last three of the list in
 * reverse, and fixed tags, counting comments on copies so that the shared posts stay unchanged.
 */
import { done } from './answers.ts';
import type { Feature } from './platform.ts';
import { isPublic } from './reviewStatus.ts';

/** The forum, as far as others show what it talks about. */
export const community: Feature = (api, { community: { posts, commentsOn } }) => {
  api.get('/community/hot', (c) => {
    const shown = posts.filter(isPublic).map((post) => ({ ...post, commentCount: commentsOn(post).length }));
    return done(c, {
      hotPosts: shown.toSorted((one, other) => other.upvotes - one.upvotes).slice(0, 3),
      latestPosts: shown.toReversed().slice(0, 3),
      hotTags: ['weni', 'money', 'lamps & light', '中文'].map((tag) => ({ tag })),
    });
  });
};
