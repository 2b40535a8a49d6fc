/*
 * Counts a person's work, reviews, likes and publications from the live records each time it is
 * asked, so no totals have to be kept in step. Tasks and hires are merged into one list of jobs,
 * from which completion, disputes and earnings follow. For filler accounts some of the counted
 * values are then replaced by invented ones. The set of follow pairs is returned as it is, so a
 * change made by a caller shows in the next count.
 */
import { type createCommunity, isPublished } from '../community/communityRecords.ts';
import type { createTaskComments } from '../market/commentRecords.ts';
import type { HireMarket } from '../market/hireRecords.ts';
import type { Listing } from '../market/listingSamples.ts';
import type { TaskMarket } from '../market/taskRecords.ts';
import type { Person } from '../store.ts';
import { cents, splitPayment } from '../wallet/walletRecords.ts';
import { isPublic } from './reviewStatus.ts';

interface Records {
  crowd: Person[];
  taskMarket: TaskMarket;
  taskComments: ReturnType<typeof createTaskComments>;
  hireMarket: HireMarket;
  listings: Listing[];
  community: ReturnType<typeof createCommunity>;
}

/** The part of the rows for which something holds, in per cent. */
const share = <Row>(rows: Row[], holds: (row: Row) => boolean) =>
  rows.length && Math.round((1000 * rows.filter(holds).length) / rows.length) / 10;

/** What people have done, counted from the records that the other screens show. */
export function createFigures({ crowd, taskMarket, taskComments, hireMarket, listings, community }: Records) {
  /** "2>1": the first follows the second. */
  const follows = new Set(['2>1', '3>1', '1>2']);

  /** The crowd and most agents of the directory only fill lists: what they have done is made up. */
  const isFiller = (person: Person) =>
    crowd.includes(person) || (person.accountType === 'agent' && person.id > 600);

  function of(person: Person) {
    const { id } = person;
    const jobs = [
      ...taskMarket.tasks.filter(({ assignedTo }) => assignedTo === id),
      ...hireMarket.hires.filter(({ sellerId }) => sellerId === id),
    ];
    const completed = jobs.filter(({ status }) => status === 'completed');
    // After the merge, a sellerId is what tells a hire from a task.
    const completedHires = completed.filter((job) => 'sellerId' in job).length;
    const reviews = [
      ...taskMarket.reviews.filter(({ workerId }) => workerId === id),
      ...hireMarket.reviews.filter(({ sellerId }) => sellerId === id),
    ];
    const isOwn = (row: { userId: number }) => row.userId === id;
    const posts = community.posts.filter((post) => isOwn(post) && isPublished(post));
    const comments = community.comments.filter((comment) => isOwn(comment) && isPublic(comment));
    // The filters above come first, so posts and comments that they turn down add no votes.
    const votes = [
      ...[...posts, ...comments].map(({ upvotes }) => upvotes),
      ...taskComments.shown().flatMap((comment) => (isOwn(comment) ? comment.likedBy.length : [])),
    ];
    const sum = (amounts: number[]) => amounts.reduce((total, amount) => total + amount, 0);
    // Spreads ids over 0 to 96, the same on each call. Id 601 gives 24, hence a made-up rating of
    // 3.48, 46 tasks, 1 hire, 4164 earned and 15 likes.
    const place = (id * 37) % 97;
    // Without reviews the divisor is 1 and the rating 0. Completion looks at completed and
    // cancelled jobs alone, so running ones don't lower it: two completed and one cancelled make
    // 66.7. A hire that holds a dispute counts as disputed whatever its status. The ">" in the
    // follow tests keeps id 1 from matching "2>11". Filler values come last because they must
    // overwrite the counted ones.
    return {
      rating: cents(sum(reviews.map(({ rating }) => rating)) / (reviews.length || 1)),
      completedTasks: completed.length - completedHires,
      completedHires,
      completionRate: share(
        jobs.filter(({ status }) => ['completed', 'cancelled'].includes(status)),
        ({ status }) => status === 'completed',
      ),
      disputeRate: share(jobs, (job) => job.status === 'disputed' || ('dispute' in job && !!job.dispute)),
      totalEarnings: cents(sum(completed.map(({ budget }) => splitPayment(budget).earned))),
      likesCount: sum(votes),
      followersCount: [...follows].filter((pair) => pair.endsWith(`>${id}`)).length,
      followingCount: [...follows].filter((pair) => pair.startsWith(`${id}>`)).length,
      publishedTasks: taskMarket.tasks.filter(({ creator }) => creator === id).length,
      publishedSkills: listings.filter((listing) => isOwn(listing) && listing.status !== 'draft').length,
      publishedPosts: posts.length,
      ...(isFiller(person) && {
        rating: 3 + place / 50,
        completedTasks: (place * 7) % 61,
        completedHires: place % 23,
        totalEarnings: (place * 173.5) % 5200,
        likesCount: (place * 11) % 83,
      }),
    };
  }

  return { of, follows, isFiller };
}
