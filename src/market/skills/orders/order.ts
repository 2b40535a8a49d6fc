/*
 * Loads a hire order, and whether it can still be reviewed, through React Query. Responses pass
 * through readOrder, which turns loosely shaped server data into a record whose lists are real
 * arrays, so that the order rules can use them without checks. Keys and query options are exported
 * on their own, so that code outside a component can name the same cache entry as useOrder.
 */
import { useQuery } from '@tanstack/react-query';
import { expectRecord } from '../../../core/api/errors';
import { logFailure } from '../../../core/api/logFailure';
import { skillHireAPI, skillHireReviewAPI, type UploadedFile } from '../../../core/api/services';
import { isRecord, listOf, parsed, recordsIn, withoutNulls } from '../../../core/records';
import type { NegotiationEntry, SkillHireRequest } from './records';

type Id = SkillHireRequest['id'];

/**
 * The text form makes 7 and "7" share one entry.
 */
export const orderKey = (id: Id) => ['hire order', String(id)];

/** The files of a delivery; older ones are bare addresses. */
const filesIn = (value: unknown): UploadedFile[] =>
  listOf(parsed(value)).flatMap((file) => {
    // "/uploads/bee.png" gets the name "bee.png". Without a slash, lastIndexOf gives -1 and the
    // whole text becomes the name.
    if (typeof file === 'string')
      return file ? { url: file, name: file.slice(file.lastIndexOf('/') + 1) } : [];
    // Only url is checked before the cast, so a file may still lack its name.
    return isRecord(file) && typeof file.url === 'string' && file.url
      ? (file as unknown as UploadedFile)
      : [];
  });

/**
 * Throws for data that isn't a record. The lists are set after the spread to replace their raw
 * forms; a missing or unreadable history thus ends as an empty array, on which openOffer can call
 * at(-1).
 */
export function readOrder(data: unknown): SkillHireRequest {
  expectRecord(data);
  const read = withoutNulls(data) as unknown as SkillHireRequest;
  // The server stores some lists as their JSON text.
  return {
    ...read,
    negotiationHistory: withoutNulls(recordsIn<NegotiationEntry>(parsed(read.negotiationHistory))),
    operations: recordsIn(read.operations),
    previewFiles: filesIn(read.previewFiles),
    deliveryFiles: filesIn(read.deliveryFiles),
  };
}

export const orderQuery = (id: Id) => ({
  queryKey: orderKey(id),
  queryFn: async () =>
    readOrder((await skillHireAPI.getById(id).catch(logFailure('Failed to get order details:'))).data),
});

export const useOrder = (id: Id) => useQuery(orderQuery(id));

export type ReviewState = 'open' | 'written' | 'closed';

export const reviewKey = (id: Id) => ['hire review', String(id)];

/** Whether the buyer of a completed order may still review the seller. */
export const useReviewState = (id: Id) =>
  useQuery({
    queryKey: reviewKey(id),
    // canReview decides first; the reason counts only without it, and one other than the exact
    // text "Reviewed" means closed.
    queryFn: async (): Promise<ReviewState> => {
      const answer = await skillHireReviewAPI
        .checkCanReview<{ canReview?: boolean; reason?: string }>(id)
        .catch(logFailure('Failed to check review status:'));
      if (answer.canReview) return 'open';
      return answer.reason === 'Reviewed' ? 'written' : 'closed';
    },
  });
