/*
 * Checks an identity form, submits it and interprets the resulting verification status. A caller
 * first asks `kycObstacle` for the first problem and calls `submitKyc` once there is none; that
 * uploads the photo, sends its address with the form's fields and marks the cached status as
 * pending. `kycRecord` describes the query for that status, keyed by viewer, so each account has
 * its own entry. `kycValidity` works separately, from an end date and a given time.
 */
import { apiClient } from '../../core/api/clients';
import { ExplainedError, reason, wasDeclined } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { apply } from '../../core/api/queries';
import { serverTime } from '../../core/api/serverClock';
import { uploadAPI } from '../../core/api/services';
import type { Text } from '../../core/session/texts';

export interface KycStatus {
  status?: string;
  rejectedReason?: string;
  expiresAt?: string | null;
}

export interface KycForm {
  fullName: string;
  /** Dates are year-month-day texts. */
  dateOfBirth: string;
  documentType: 'passport' | 'driver_license' | 'state_id';
  documentNumber: string;
  expiryType: 'date' | 'permanent';
  expiryDate: string;
  frontImage: File | null;
}

export const emptyKycForm: KycForm = {
  fullName: '',
  dateOfBirth: '',
  documentType: 'passport',
  documentNumber: '',
  expiryType: 'date',
  expiryDate: '',
  frontImage: null,
};

/** Whole years from a date of birth to the local day. */
function ageOn(today: Date, dateOfBirth: string) {
  // "2008-06-16" becomes 2008, 6, 16. An empty text becomes year 0 and so a huge age, which does
  // no harm because `kycObstacle` reports an empty date first.
  const [year = 0, month = 0, day = 0] = dateOfBirth.split('-').map(Number);
  // `getMonth()` counts from zero, the text from one, hence the + 1. On 15 June 2026 a birth date
  // of 2008-06-16 gives 2026 - 2008 - 1 = 17, while 2008-06-15 gives 18.
  const hadBirthday =
    today.getMonth() + 1 > month || (today.getMonth() + 1 === month && today.getDate() >= day);
  return today.getFullYear() - year - (hadBirthday ? 0 : 1);
}

/** What the form still lacks: the first finding, in the order of the form, with its field. */
export function kycObstacle(form: KycForm, t: Text, today = new Date(serverTime())) {
  // All tests are evaluated up front, but only the first failed one is reported, so the order here
  // decides the message. The age comes last and points back to the date of birth.
  const tests: [passed: boolean, text: string, field: keyof KycForm][] = [
    [form.fullName.trim() !== '', t('Please enter your full name.', '请输入姓名。'), 'fullName'],
    [form.dateOfBirth !== '', t('Please enter your date of birth.', '请输入出生日期。'), 'dateOfBirth'],
    [
      form.documentNumber.trim() !== '',
      t('Please enter the document number.', '请输入证件号码。'),
      'documentNumber',
    ],
    [
      form.frontImage !== null,
      t('Please upload a photo of the front of the document.', '请上传证件正面照片。'),
      'frontImage',
    ],
    [
      form.expiryType === 'permanent' || form.expiryDate !== '',
      t('Please choose an expiry date or long-term validity.', '请选择有效期，或选择长期有效。'),
      'expiryDate',
    ],
    [
      ageOn(today, form.dateOfBirth) >= 18,
      t('You must be at least 18 years old.', '你必须年满 18 岁。'),
      'dateOfBirth',
    ],
  ];
  // When every test passes, `find` gives undefined; the empty array then leaves both names
  // undefined, and so is the result.
  const [, text, field] = tests.find(([passed]) => !passed) ?? [];
  return text && field ? { text, field } : undefined;
}

const dayMs = 86_400_000;

/** How long an approved verification still holds; without an end, for good. */
export function kycValidity(expiresAt: KycStatus['expiresAt'], now: number) {
  if (!expiresAt) return { state: 'valid' } as const;
  // Rounding down keeps the last day at 0: an hour left gives 0, an hour too late gives -1 and
  // counts as expired. 30 days and 23 hours still give 30, so "expiring" lasts until just under 31
  // days before the end.
  const days = Math.floor((new Date(expiresAt).getTime() - now) / dayMs);
  if (days < 0) return { state: 'expired' } as const;
  return days <= 30 ? ({ state: 'expiring', days } as const) : ({ state: 'valid' } as const);
}

async function loadKycStatus(): Promise<KycStatus> {
  const { data } = await apiClient.get<KycStatus | null>('/kyc/status');
  // An empty answer becomes a record without a status, which `isUnderReview` treats as not under
  // review.
  return data ?? {};
}

/** Where the verification of the signed-in user stands. */
export const kycRecord = (viewer: string) => ({
  queryKey: ['kyc', viewer],
  queryFn: () => loadKycStatus().catch(logFailure('FetchKYCStatusFailed:')),
});

export const isUnderReview = ({ status }: KycStatus) => status === 'pending' || status === 'reviewing';

async function uploadPhoto(file: File, failure: string): Promise<string> {
  const answer = await uploadAPI.uploadFile(file).catch((error) => {
    // A declined upload is rethrown with an explanation; any other error passes through unchanged.
    throw wasDeclined(error) ? new ExplainedError(reason(error, failure), error) : error;
  });
  // The address may stand under `data` or at the top of the answer. With neither, the submission
  // stops here.
  const url = answer.data?.url ?? (answer as { url?: string }).url;
  if (!url) throw new ExplainedError(failure);
  return url;
}

/** Uploads the photo, then hands everything in for review. */
export async function submitKyc(viewer: string, form: KycForm, frontImage: File, uploadFailure: string) {
  // The upload comes first because the submission carries the photo's address; if it fails,
  // nothing is submitted.
  const idFrontImage = await uploadPhoto(frontImage, uploadFailure);
  // A date typed before switching to "permanent" stays in the form but is sent as null.
  await apiClient.act('/kyc/submit', {
    type: 'individual',
    fullName: form.fullName.trim(),
    dateOfBirth: form.dateOfBirth,
    idType: form.documentType,
    idNumber: form.documentNumber.trim(),
    idFrontImage,
    idBackImage: null,
    nationality: 'US',
    idExpiryType: form.expiryType,
    idExpiryDate: form.expiryType === 'date' ? form.expiryDate : null,
  });
  await apply<KycStatus>(kycRecord(viewer).queryKey, (known) => ({ ...known, status: 'pending' }));
}
