/*
 * Checks which obstacle a KYC form reports first, and how the time left sorts a verification into
 * valid, expiring or expired. Both tables pass in a fixed time, so the results don't depend on the
 * day they run.
 */
import { expect, test } from 'vitest';
import { emptyKycForm, type KycForm, kycObstacle, kycValidity } from './identity';

/**
 * Months count from zero, so this is 15 June 2026; someone born on 2008-06-15 turns 18 that day.
 */
const today = new Date(2026, 5, 15);
const t = (english: string) => english;
const complete: KycForm = {
  ...emptyKycForm,
  fullName: 'Theo Park',
  dateOfBirth: '1990-01-31',
  documentNumber: 'X1',
  expiryDate: '2030-01-01',
  frontImage: new File([], 'front.jpg'),
};

// Cases that lack two things at once pin down the order of the findings.
test.each<[string | undefined, Partial<KycForm>]>([
  ['Please enter your full name.', { ...emptyKycForm, fullName: ' ' }],
  ['Please enter your date of birth.', { ...emptyKycForm, fullName: 'Theo' }],
  ['Please enter the document number.', { documentNumber: ' ', frontImage: null }],
  ['Please upload a photo of the front of the document.', { frontImage: null, expiryDate: '' }],
  ['Please choose an expiry date or long-term validity.', { expiryDate: '', dateOfBirth: '2020-01-01' }],
  ['You must be at least 18 years old.', { dateOfBirth: '2008-06-16' }],
  ['You must be at least 18 years old.', { dateOfBirth: '2030-01-01' }],
  [undefined, { dateOfBirth: '2008-06-15' }],
  [undefined, { expiryDate: '', expiryType: 'permanent' }],
])('the first thing in the way: %s', (obstacle, changes) => {
  expect(kycObstacle({ ...complete, ...changes }, t, today)?.text).toBe(obstacle);
});

test.each([
  [null, { state: 'valid' }],
  ['2026-07-16T12:00:00Z', { state: 'valid' }],
  ['2026-07-15T12:00:00Z', { state: 'expiring', days: 30 }],
  ['2026-06-15T13:00:00Z', { state: 'expiring', days: 0 }],
  ['2026-06-15T11:00:00Z', { state: 'expired' }],
])('a verification that ends at %s', (expiresAt, validity) => {
  // From noon on 15 June, 15 July is exactly 30 days off and 16 July is 31.
  expect(kycValidity(expiresAt, Date.parse('2026-06-15T12:00:00Z'))).toEqual(validity);
});
