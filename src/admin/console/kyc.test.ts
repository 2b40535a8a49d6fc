/*
 * Runs each submission through the four texts for an expiry, since they differ in which date they
 * use and what they say when there is none.
 */
import { expect, test } from 'vitest';
import { documentExpiry, expiryToApprove, type KycSubmission, kycExpiry, listExpiry } from './kyc';

/**
 * Takes months from 1 and formats in the machine's own locale.
 */
const day = (year: number, month: number, date: number) =>
  new Date(year, month - 1, date).toLocaleDateString();

// Noon UTC keeps the local day stable from UTC-12 to just below UTC+12. The verification counts as
// long-term from the year 2099 on, so 2099-12-30 does, too.
test.each<[Partial<KycSubmission>, list: string, document: string, dialog: string, verification: string]>([
  [{}, '-', '-', '未填写', 'Set after approval'],
  [
    { idExpiryType: 'date', idExpiryDate: '2030-05-01' },
    day(2030, 5, 1),
    day(2030, 5, 1),
    day(2030, 5, 1),
    'Set after approval',
  ],
  [
    { idExpiryType: 'permanent', expiresAt: '2099-12-31T12:00:00Z' },
    'Long-term Valid',
    'Long-term Valid',
    'Long-term Valid (2099-12-31)',
    'Long-term Valid',
  ],
  [{ expiresAt: '2099-12-30T12:00:00Z' }, day(2099, 12, 30), '-', '未填写', 'Long-term Valid'],
  [{ expiresAt: '2031-03-04T12:00:00Z' }, day(2031, 3, 4), '-', '未填写', day(2031, 3, 4)],
])('%o ends', (fields, list, document, dialog, verification) => {
  const kyc = { id: 1, status: 'pending', createdAt: '', ...fields };
  expect([listExpiry(kyc), documentExpiry(kyc), expiryToApprove(kyc), kycExpiry(kyc)]).toEqual([
    list,
    document,
    dialog,
    verification,
  ]);
});
