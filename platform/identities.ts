/**
 * Works out how far the check of a person's identity has come from the time since they submitted
 * it. statusOf compares that age with two limits at every call, so no timer runs and no status is
 * stored. submit replaces the whole record, which starts the wait again and drops an earlier
 * rejection.
 */
const day = 86_400_000;
const reviewStarts = 10_000;
const reviewEnds = 25_000;

interface Verification {
  submittedAt: number;
  expiresAt: string | null;
  rejectedReason?: string;
}

/** Who has proved who they are. A review takes its time. */
export function createIdentities(now: () => number) {
  const verifications = new Map<number, Verification>([
    [1, { submittedAt: 0, expiresAt: new Date(now() + 400 * day).toISOString() }],
    [2, { submittedAt: 0, expiresAt: null, rejectedReason: '证件照片不清晰' }],
  ]);

  return {
    statusOf(personId: number) {
      const verification = verifications.get(personId);
      if (!verification) return null;
      const { submittedAt, rejectedReason = '', expiresAt } = verification;
      const age = now() - submittedAt;
      const decision = rejectedReason ? 'rejected' : 'approved';
      // At 10 000 ms the status is already "reviewing", at 25 000 already the decision.
      const status = age < reviewStarts ? 'pending' : age < reviewEnds ? 'reviewing' : decision;
      return { status, rejectedReason, expiresAt: status === 'approved' ? expiresAt : null };
    },
    submit(personId: number, expiryDate = '2099-12-31') {
      verifications.set(personId, { submittedAt: now(), expiresAt: new Date(expiryDate).toISOString() });
    },
  };
}
