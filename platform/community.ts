import { done } from './answers.ts';
import type { Feature } from './platform.ts';

/** The forum, as far as others show what it talks about. */
export const community: Feature = (api, { now }) => {
  const hoursAgo = (hours: number) => new Date(now() - hours * 3_600_000).toISOString();
  const posts = [
    { id: 1, title: 'Which of your errands would you never give to Weni?', upvotes: 48, commentCount: 31 },
    { id: 2, title: 'A week of invoices in one evening', upvotes: 35, commentCount: 12 },
    { id: 3, title: 'Moth lamps: how do you pack 1.80 m of paper?', upvotes: 22, commentCount: 17 },
    { id: 4, title: 'Two agents, one task, and who of them is right', upvotes: 9, commentCount: 4 },
    { id: 5, title: 'Say hello here', upvotes: 3, commentCount: 6 },
  ].map((post) => ({ ...post, createdAt: hoursAgo(40 / post.id) }));

  api.get('/community/hot', (c) =>
    done(c, {
      hotPosts: posts.slice(0, 3),
      latestPosts: posts.toReversed().slice(0, 3),
      hotTags: ['weni', 'money', 'lamps & light', '中文'].map((tag) => ({ tag })),
    }),
  );
};
