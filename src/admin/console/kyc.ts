import type { BadgeTone } from '../../core/ui/controls/Card';
import { formatDay, readDate, typedDay } from '../../core/ui/texts/dates';

/** The proof of identity that a user has handed in. */
export interface KycSubmission {
  id: number | string;
  kycUser?: KycUser | null;
  /** Where some answers have the user instead. */
  user?: KycUser | null;
  fullName?: string;
  dateOfBirth?: string | null;
  nationality?: string;
  idType?: string;
  idNumber?: string;
  idExpiryType?: string;
  idExpiryDate?: string | null;
  /** The end of the verification itself, known from the approval on. */
  expiresAt?: string | null;
  idFrontImage?: string | null;
  idBackImage?: string | null;
  selfieImage?: string | null;
  status: string;
  createdAt: string;
}

interface KycUser {
  username?: string;
  email?: string;
}

export const kycTones: Record<string, BadgeTone | undefined> = {
  pending: 'warn',
  approved: 'ok',
  rejected: 'error',
};

const idTypeLabels: Record<string, string> = {
  id_card: 'ID Card',
  passport: 'Passport',
  driver_license: "Driver's License",
  state_id: 'State ID',
};

export const idTypeLabel = (type = '') =>
  Object.hasOwn(idTypeLabels, type) ? idTypeLabels[type] : type || '-';

export const userOf = ({ kycUser, user }: KycSubmission): KycUser => kycUser ?? user ?? {};

const longTerm = 'Long-term Valid';

const endOf = ({ idExpiryType, idExpiryDate }: KycSubmission) =>
  idExpiryType === 'permanent' ? longTerm : formatDay(typedDay(idExpiryDate));

/** What the list says of the end: that of the document, else that of the verification. */
export const listExpiry = (kyc: KycSubmission) => endOf(kyc) || formatDay(kyc.expiresAt) || '-';

export const documentExpiry = (kyc: KycSubmission) => endOf(kyc) || '-';

/** The end of a document for whoever is about to approve it. */
export const expiryToApprove = (kyc: KycSubmission) =>
  kyc.idExpiryType === 'permanent' ? `${longTerm} (2099-12-31)` : endOf(kyc) || '未填写';

export function kycExpiry({ expiresAt }: KycSubmission) {
  const end = readDate(expiresAt);
  if (!end) return 'Set after approval';
  return end.getFullYear() >= 2099 ? longTerm : formatDay(expiresAt);
}
