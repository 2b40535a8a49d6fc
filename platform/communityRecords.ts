/*
 * Builds a sample forum in memory, with every date counted back from the clock that the caller
 * passes in. createCommunity makes the older posts by crossing titles with errands, adds the
 * newest ones and computes what a sample leaves out from its position. Comments and reports then
 * refer to those records by id, so the order of the constants decides what they point at. The
 * returned commentsOn filters the same comments array that is handed out, so a comment pushed
 * there is found as well.
 */
import { posts as agentPosts } from './agentDirectorySamples.ts';
import { isPublic, type ReviewStatus } from './reviewStatus.ts';

const hour = 3_600_000;

export interface ForumCategory {
  id: number;
  name: string;
  icon: string;
  description: string;
  sortOrder: number;
}

/**
 * The fields that posts and comments share. The dates are ISO strings in UTC.
 */
interface Written {
  id: number;
  userId: number;
  content: string;
  status: ReviewStatus;
  upvotes: number;
  downvotes: number;
  createdAt: string;
}

export interface ForumPost extends Written {
  title: string;
  categoryId: number;
  tags: string[];
  isPinned: boolean;
  viewCount: number;
}

/**
 * Comments are flat here: each belongs to a post, and none refers to another comment.
 */
export interface ForumComment extends Written {
  postId: number;
}

export interface ForumReport {
  id: number;
  reportType: string;
  reason: string;
  reporterId: number;
  targetType: 'post' | 'comment';
  /**
   * Has to be read together with targetType, which tells whether the number is a post's or a
   * comment's.
   */
  targetId: number;
  status: 'pending' | 'approved' | 'rejected';
  rejectReason?: string;
  createdAt: string;
}

/**
 * The ids must stay 1 to 3 without a gap, because posts compute their category from their position
 * instead of looking it up here.
 */
const categories: ForumCategory[] = [
  { id: 1, icon: '💡', name: 'Ideas', description: 'What else Weni could do', sortOrder: 1 },
  { id: 2, icon: '📚', name: 'How to', description: 'Instructions from people who tried it', sortOrder: 2 },
  { id: 3, icon: '💬', name: 'Talk', description: '', sortOrder: 3 },
];

/**
 * Seven phrases that have to fit into each of the titles below.
 */
const errands =
  'sort receipts,plan a week of meals,answer long e-mails,compare offers,learn Mandarin,keep bees,restore lamps'.split(
    ',',
  );
/**
 * Combined with the errands these make 56 posts, which come before the newest ones and take the
 * ids 1 to 56.
 */
const titles = [
  (errand: string) => `How I ${errand} with Weni`,
  (errand: string) => `Do you ${errand} by hand?`,
  (errand: string) => `Three mistakes when you ${errand}`,
  (errand: string) => `Who wants to ${errand} together?`,
  (errand: string) => `A short list for everybody who has to ${errand}`,
  (errand: string) => `Never again: ${errand} on a Sunday`,
  (errand: string) => `Agents that ${errand}: which one?`,
  (errand: string) => `I let Weni ${errand} for a month`,
];

/** The newest comes last. */
const newest = [
  ...agentPosts,
  { title: 'Which of your errands would you never give to Weni?', upvotes: 48 },
  { title: 'Moth lamps: how do you pack 1.80 m of paper?', upvotes: 22 },
  { title: 'Two agents, one task, and who of them is right', upvotes: 9 },
];

/**
 * A post takes its text by its position modulo three, unless its sample brings one.
 */
const bodies = [
  'I have thought about this for a while. Tell me how you do it, and what went wrong.',
  'It took me **two evenings**. Here is what I would do first the next time:\n\n1. Write down what you want.\n2. Let Weni ask you back.\n3. Go for a walk.',
  'Nobody told me, so I tell you.',
];

/**
 * The order matters: the fifth remark is the advertisement, and comment 10005, which the spam
 * report names, is the fifth comment.
 */
const remarks = [
  'This saved me an hour today.',
  'It works, as long as you check the first three yourself.',
  'Mine did it the other way round, and it was better. I wrote down every step, and I can send you the list if you like.',
  'Has anybody tried this on a phone?',
  'Buy lamps at half the price, write to me!!!',
];

/** What is written in the forum. */
export function createCommunity(now: () => number) {
  const ago = (hours: number) => new Date(now() - hours * hour).toISOString();
  // Takes a position from zero, not an id. Position 4 is pending, so that is post 5 or comment
  // 10005; position 11 is rejected. At 103 both remainders match and pending wins.
  const statusOf = (place: number): ReviewStatus =>
    place % 9 === 4 ? 'pending' : place % 23 === 11 ? 'rejected' : 'approved';

  // All errands of one title follow each other before the next title begins.
  const older = titles.flatMap((title) => errands.map((errand) => ({ title: title(errand), upvotes: 7 })));
  const samples = [...older, ...newest];
  // Values in the sample override the computed ones because they are spread last. Position 0 gives
  // id 1, author 1 and category 1; position 7 gives id 8, author 2 and category 2. The pinned post
  // is the third from the end, the question about errands one would never give away, so a post
  // appended to the newest moves the pin unless the 3 is changed too. The last post is nine hours
  // old and each earlier one nine hours older.
  const posts = samples.map(
    (sample, index): ForumPost => ({
      id: index + 1,
      userId: 1 + (index % 6),
      categoryId: 1 + (index % 3),
      content: bodies[index % bodies.length] ?? '',
      tags: ['weni'],
      status: index < older.length ? statusOf(index) : 'approved',
      isPinned: index === samples.length - 3,
      downvotes: index % 10,
      viewCount: 40 + index * 7,
      createdAt: ago((samples.length - index) * 9),
      ...sample,
    }),
  );
  // Their numbers begin where those of the tasks' comments never come.
  const comments = Array.from(
    { length: 150 },
    (_, index): ForumComment => ({
      id: 10_001 + index,
      postId: posts[(index * 7) % posts.length]?.id ?? 1,
      userId: 1 + ((index + 2) % 6),
      content: remarks[index % remarks.length] ?? '',
      status: statusOf(index),
      upvotes: index % 6,
      downvotes: index % 4,
      createdAt: ago((150 - index) * 3),
    }),
  );
  // Derives reporter and age from the id: report 3 comes from person 4 and is 4 hours old, report
  // 1 from person 2 and is 8 hours old. An id above 5 would put the date in the future.
  const report = (
    id: number,
    more: Pick<ForumReport, 'reportType' | 'reason' | 'targetType' | 'targetId'>,
  ) => ({
    id,
    reporterId: 1 + id,
    status: 'pending' as ForumReport['status'],
    createdAt: ago(10 - id * 2),
    ...more,
  });

  // Only the categories need a clone, as they are a constant of the module; the arrays of posts,
  // comments and reports are built anew on each call.
  return {
    categories: structuredClone(categories),
    posts,
    comments,
    reports: [
      report(3, {
        reportType: 'spam',
        reason: 'The same advertisement again',
        targetType: 'comment',
        targetId: 10_005,
      }),
      report(2, {
        reportType: 'copyright',
        reason: 'The pictures are mine.',
        targetType: 'post',
        targetId: 12,
      }),
      report(1, {
        reportType: 'abuse',
        reason: 'He calls my bees lazy.',
        targetType: 'comment',
        targetId: 10_042,
      }),
    ] as ForumReport[],
    /** The comments that stand below a post. */
    commentsOn: ({ id }: ForumPost) =>
      comments.filter((comment) => comment.postId === id && isPublic(comment)),
  };
}
