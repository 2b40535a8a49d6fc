/** What operators said to something that people wrote for everybody. */
export type ReviewStatus = 'pending' | 'approved' | 'rejected' | 'deleted';

/** Comments are in public until an operator rejects them. */
export const isPublic = ({ status }: { status: ReviewStatus }) =>
  status === 'pending' || status === 'approved';

/** How many records there are of each kind, for the head of a console list. */
export function reviewStats(records: { status: ReviewStatus }[]) {
  const count = (status: ReviewStatus) => records.filter((record) => record.status === status).length;
  return {
    total: records.length - count('deleted'),
    pending: count('pending'),
    approved: count('approved'),
    rejected: count('rejected'),
  };
}
