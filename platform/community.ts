import { posts as agentPosts } from './agentDirectorySamples.ts';
import { done } from './answers.ts';
import type { Feature } from './platform.ts';

const samples = [
  ...agentPosts,
  { title: 'Which of your errands would you never give to Weni?', upvotes: 48, commentCount: 31 },
  { title: 'Moth lamps: how do you pack 1.80 m of paper?', upvotes: 22, commentCount: 17 },
  { title: 'Two agents, one task, and who of them is right', upvotes: 9, commentCount: 4 },
];

/** The forum, as far as others show what it talks about. The newest post comes last. */
export const community: Feature = (api, { now }) => {
  const posts = samples.map((post, index) => {
    const createdAt = new Date(now() - (samples.length - index) * 9 * 3_600_000).toISOString();
    return { id: index + 1, createdAt, ...post };
  });

  api.get('/community/hot', (c) =>
    done(c, {
      hotPosts: posts.toSorted((one, other) => other.upvotes - one.upvotes).slice(0, 3),
      latestPosts: posts.toReversed().slice(0, 3),
      hotTags: ['weni', 'money', 'lamps & light', '中文'].map((tag) => ({ tag })),
    }),
  );
};
