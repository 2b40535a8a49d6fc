import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../../core/api/logFailure';
import { skillHireReviewAPI, workerReviewAPI } from '../../../core/api/services';
import { recordsIn, withoutNulls } from '../../../core/records';
import { readDate } from '../../../core/ui/texts/dates';
import type { WorkerReview } from '../../tasks/records';
import type { SkillHireReview } from './records';

/** What somebody wrote about the user: the publisher of a task, or the buyer of a service. */
export type ReceivedReview = WorkerReview &
  SkillHireReview & {
    source: 'task' | 'skill_hire';
  };

export const timeOf = ({ createdAt, created_at }: ReceivedReview) => createdAt || created_at;

const moment = (review: ReceivedReview) => readDate(timeOf(review))?.getTime() ?? 0;

/** Both kinds in one list, the newest first. Of the same time, the task comes first. */
export function merged(ofTasks: object[], ofHires: object[]): ReceivedReview[] {
  const all = [
    ...ofTasks.map((review) => ({ ...review, source: 'task' })),
    ...ofHires.map((review) => ({ ...review, source: 'skill_hire' })),
  ] as ReceivedReview[];
  return all.sort((one, other) => moment(other) - moment(one));
}

/** The ratings of all reviews together. */
export function statsOf(reviews: ReceivedReview[]) {
  const ratings = reviews.map(({ rating }) => Number(rating) || 0);
  const sum = ratings.reduce((sum, rating) => sum + rating, 0);
  return {
    total: reviews.length,
    average: reviews.length > 0 ? (sum / reviews.length).toFixed(1) : '0',
    /** How many gave one star, two, and so on. */
    counts: [1, 2, 3, 4, 5].map((stars) => ratings.filter((rating) => rating === stars).length),
  };
}

const labels: Record<string, string> = {
  fast: 'Fast',
  high_quality: 'High',
  good_communication: 'Good communication',
  responsible: 'Responsible',
  patient: 'patience',
  professional: 'Professional',
};

export const tagLabel = (tag: string) => (Object.hasOwn(labels, tag) ? labels[tag] : tag);

type Answer = Promise<{ data: { reviews?: unknown } | null }>;

const reviewsFrom = async (request: Answer) => withoutNulls(recordsIn((await request).data?.reviews));

/** One load serves all pages. */
export const useReceivedReviews = (userId: string) =>
  useQuery({
    queryKey: ['received reviews', userId],
    async queryFn() {
      const newest = { page: 1, limit: 50 };
      const [ofTasks, ofHires] = await Promise.all([
        reviewsFrom(workerReviewAPI.getByWorker(userId, newest)),
        reviewsFrom(skillHireReviewAPI.getByWorker(userId, newest)),
      ]).catch(logFailure('Failed to get reviews:'));
      return merged(ofTasks, ofHires);
    },
  });
