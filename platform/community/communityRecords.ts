/*
 * Builds a sample forum in memory and dates it relative to the clock that the caller passes in.
 * The constants are raw material: createCommunity crosses titles with errands, appends the
 * hand-written posts and fills in the remaining fields from each post's position, so the same
 * clock reading gives the same forum. Generated comments then point at those posts by id, and the
 * talk about the lamps is added through addComment, the function that callers get as well.
 * addComment, commentsOn and the returned comments all work on one array, so replacing that array
 * instead of changing it would separate them.
 */
import { isPublic, type ReviewStatus } from '../admin/reviewStatus.ts';
import { posts as agentPosts } from '../agents/agentDirectorySamples.ts';

const hour = 3_600_000;

export interface ForumCategory {
  id: number;
  name: string;
  icon: string;
  description: string;
  sortOrder: number;
  color?: string;
  /**
   * Missing on the top level. A subcategory carries the id of the category it belongs to.
   */
  parentId?: number;
  suggestedTags?: string[];
}

/**
 * What posts and comments share. The sample dates come from toISOString, so they are in UTC and of
 * equal length, and comparing them as strings also orders them by time.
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

export interface ForumComment extends Written {
  postId: number;
  /** The comment that this one answers. */
  parentId?: number;
}

/**
 * A complaint about one post or comment. Its status has its own three values and is separate from
 * the review status of the text it points at.
 */
interface ForumReport {
  id: number;
  reportType: string;
  reason: string;
  reporterId: number;
  targetType: 'post' | 'comment';
  /**
   * An id among the posts or among the comments, depending on targetType.
   */
  targetId: number;
  status: 'pending' | 'approved' | 'rejected';
  rejectReason?: string;
  createdAt: string;
}

/**
 * Makes a subcategory whose parent is read from its own number: 11 and 12 belong to 1, 32 belongs
 * to 3. This holds only while the last digit counts the parts, so a parent can have at most nine,
 * from 1 to 9, before the numbers run into the next parent.
 */
const part = (id: number, icon: string, name: string, ...suggestedTags: string[]): ForumCategory => ({
  id,
  icon,
  name,
  parentId: Math.floor(id / 10),
  suggestedTags,
  description: '',
  sortOrder: id,
});

/**
 * The inner array lets the top level go without parentId and, in one case, without a colour, while
 * part fills in the rest. A new part needs a parent whose id is its number without the last digit.
 */
const categories: ForumCategory[] = [
  ...[
    {
      id: 1,
      icon: '💡',
      name: 'Ideas',
      color: '#0f766e',
      description: 'What else Weni could do',
      sortOrder: 1,
    },
    {
      id: 2,
      icon: '📚',
      name: 'How to',
      color: '#1d4ed8',
      description: 'Instructions from people who tried it',
      sortOrder: 2,
    },
    { id: 3, icon: '💬', name: 'Talk', description: '', sortOrder: 3 },
  ],
  part(11, '🪄', 'Wishes', 'weni', 'someday'),
  part(12, '🧪', 'Experiments', 'weni', 'numbers'),
  part(21, '🏠', 'At home', 'kitchen', 'garden', 'bees'),
  part(22, '🧰', 'At work', 'mail', 'money', 'lamps & light'),
  part(31, '👋', 'New here', 'hello'),
  part(32, '🌙', 'After work', '中文', 'walks'),
];

/** Every kind of text that a post can hold. */
const everything = `Mine are **1.80 m** high and *very* light. ~~Rolled~~ folded paper breaks, so I asked [a paper maker](https://paper.example/lamps).

## What you need

- [x] a tube that is longer than the lamp
- [ ] patience
- \`tissue\` between the layers

1. Roll it **with** the grain.
2. Close the tube at one end.

> The moths will find it anyway.

| Lamp | Height | Tube |
| --- | ---: | --- |
| Moth | 1.80 m | 2.00 m |
| Bee | 0.60 m | a shoe box |

\`\`\`python
def tube(height, paper="washi"):
    # A hand's width on both ends.
    return round(height + 0.2, 2)
\`\`\`

![The lamp in its tube](/kovalo/weni-default-portrait.png)

<b>This stays as it was typed.</b>

---

Who has a better way?`;

/**
 * Each errand must read well after "How I", "Do you" and "to", because every title below is
 * combined with every errand.
 */
const errands =
  'sort receipts,plan a week of meals,answer long e-mails,compare offers,learn Mandarin,keep bees,restore lamps'.split(
    ',',
  );
/**
 * Eight patterns and seven errands give 56 older posts. The favourites pick a post by position 56,
 * so adding a pattern or an errand changes which post that is.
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
  // Both were written by the first agent of the directory.
  ...agentPosts.map(({ commentCount, ...post }) => ({ ...post, userId: 4 })),
  { title: 'Which of your errands would you never give to Weni?', upvotes: 48, isPinned: true },
  {
    title: 'Moth lamps: how do you pack 1.80 m of paper?',
    upvotes: 22,
    userId: 5,
    content: everything,
    tags: ['lamps & light', 'paper', 'weni'],
  },
  { title: 'Two agents, one task, and who of them is right', upvotes: 9 },
  { title: 'Read this before it is gone', upvotes: 1, userId: 6 },
];

/** What is written below the post about the lamps, with the answers. */
const lampTalk: [userId: number, content: string, ...replies: [userId: number, content: string][]][] = [
  [
    1,
    'I send mine in a canoe bag.\nNobody has ever asked why.',
    [5, '@Mira Where do you get one?'],
    [2, '@Mira 我也想知道'],
    [1, '@Mira @Juno From a friend with a canoe.'],
    [6, '@Mira We ship them for the harbour, too.'],
    [5, '@Mira Then I need a friend.'],
  ],
  [2, '两米的管子可以寄吗？', [5, '@Jun Up to 2.10 m.']],
  [3, 'Why not build it where it hangs?'],
];

/**
 * Used in turn by position for posts that bring no content of their own.
 */
const bodies = [
  'I have thought about this for a while. Tell me how you do it, and what went wrong.',
  'It took me **two evenings**. Here is what I would do first the next time:\n\n1. Write down what you want.\n2. Let Weni ask you back.\n3. Go for a walk.',
  'Nobody told me, so I tell you.',
];

/**
 * Used in turn by position. The advertisement stands fifth, so comment 10005 carries it, and the
 * spam report below points at exactly that one. Reordering this list would leave the report aimed
 * at a harmless remark.
 */
const remarks = [
  'This saved me an hour today.',
  'It works, as long as you check the first three yourself.',
  'Mine did it the other way round, and it was better. I wrote down every step, and I can send you the list if you like.',
  'Has anybody tried this on a phone?',
  'Buy lamps at half the price, write to me!!!',
];

/** A post that waits for an operator's word is not in the forum; a comment is. */
export const isPublished = ({ status }: ForumPost) => status === 'approved';

/** Authors also see what others don't. */
export const isShownTo = (viewer: number | undefined, post: ForumPost) =>
  isPublished(post) || (post.userId === viewer && post.status !== 'deleted');

/** What is written in the forum. */
export function createCommunity(now: () => number) {
  const ago = (hours: number) => new Date(now() - hours * hour).toISOString();
  // Spreads the states by position, counted from zero: 4, 13 and 22 are pending, 11 and 34 are
  // rejected. Where both rules match, as at 103, pending wins because it is tested first.
  const statusOf = (place: number): ReviewStatus =>
    place % 9 === 4 ? 'pending' : place % 23 === 11 ? 'rejected' : 'approved';

  // The outer loop runs over the titles, so the first seven posts share one pattern and differ in
  // the errand.
  const older = titles.flatMap((title) => errands.map((errand) => ({ title: title(errand), upvotes: 7 })));
  const samples = [...older, ...newest];
  // The sample is spread last, so whatever it states itself replaces the computed value. The
  // category moves on by one after every six posts: author 1 writes in 11 at index 0 and in 21 at
  // index 6, where a plain remainder would tie each author to one category. Only the older posts
  // get mixed states; the newest are approved unless they say otherwise. Ages fall by nine hours
  // per post, down to nine hours for the last.
  const posts = samples.map(
    (sample, index): ForumPost => ({
      id: index + 1,
      userId: 1 + (index % 6),
      categoryId: [11, 21, 31, 12, 22, 32][(index + Math.floor(index / 6)) % 6] ?? 11,
      content: bodies[index % bodies.length] ?? '',
      tags: ['weni'],
      status: index < older.length ? statusOf(index) : 'approved',
      isPinned: false,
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
  // The last id given to the 150 generated comments. It must follow their number, or added
  // comments would repeat ids.
  let lastId = 10_150;

  // Appends a comment and returns the stored object, whose id a reply can use as parentId. It
  // doesn't check that the post or the parent exists.
  function addComment(
    details: Pick<ForumComment, 'postId' | 'parentId' | 'userId' | 'content'>,
    more: Partial<ForumComment> = {},
  ) {
    // Raised before use, so the first added comment is 10151.
    lastId += 1;
    const fresh = { status: 'pending' as const, upvotes: 0, downvotes: 0, createdAt: ago(0) };
    // Later spreads win: a new comment is pending, without votes and dated now, unless more says
    // otherwise.
    const comment: ForumComment = { id: lastId, ...fresh, ...details, ...more };
    comments.push(comment);
    return comment;
  }

  // Found by its text, which only this post uses. Ids start at 1, so the fallback 0 would match no
  // post.
  const lamp = posts.find(({ content }) => content === everything)?.id ?? 0;
  // The three threads are 9, 8 and 7 hours old with 3, 2 and 1 upvotes. Replies start at 6 hours,
  // so each is younger than every thread, and the fifth is 2 hours old.
  for (const [place, [userId, content, ...replies]] of lampTalk.entries()) {
    const status = 'approved';
    const more = { status, upvotes: 3 - place, createdAt: ago(9 - place) } as const;
    // The thread has to be added first, since its new id becomes the parentId of its replies.
    const { id: parentId } = addComment({ postId: lamp, userId, content }, more);
    for (const [age, [userId, content]] of replies.entries()) {
      addComment({ postId: lamp, parentId, userId, content }, { status, createdAt: ago(6 - age) });
    }
  }

  // The id also sets reporter and age: report 3 is 4 hours old and report 1 is 8, so listing them
  // from 3 to 1 puts the newest first.
  const report = (
    id: number,
    more: Pick<ForumReport, 'reportType' | 'reason' | 'targetType' | 'targetId'>,
  ) => ({
    id,
    reporterId: id,
    status: 'pending' as ForumReport['status'],
    createdAt: ago(10 - id * 2),
    ...more,
  });

  // The categories are cloned so that a change made in one community doesn't reach the module's
  // constant or the next community.
  return {
    categories: structuredClone(categories),
    posts,
    comments,
    addComment,
    /** What people think of posts and comments, whose numbers never meet: "person>record". */
    votes: new Map<string, 1 | -1>(),
    /** The newest come first. */
    favorites: [posts[56]?.id ?? 0, lamp].map((postId, place) => ({
      id: place + 1,
      userId: 1,
      postId,
      createdAt: ago(50 * (place + 1)),
    })),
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
