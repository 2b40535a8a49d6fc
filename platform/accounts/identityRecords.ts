/*
 * Keeps the identity submissions in one list in memory and takes each from pending to approved or
 * rejected. No timer decides on a submission by itself: `all` approves whatever is overdue
 * whenever the list is read, and `statusOf` reads through it. `submit` sets the deadline and
 * schedules one such reading. Decisions made from outside and overdue approvals tell the person,
 * while the samples use the silent `approve` and `reject` and so bring neither news nor reward.
 */
import { later } from '../later.ts';
import type { createNotifications } from '../messages/notificationRecords.ts';
import type { Store } from '../store.ts';
import type { createStandings } from '../wallet/standingRecords.ts';

const minute = 60_000;
const day = 24 * 60 * minute;

/** How long a submission waits for an operator before it is approved without one. */
const patience = 5 * minute;

/** What a person hands in, as the form sends it. */
export interface IdentityForm {
  fullName: string;
  dateOfBirth: string;
  nationality: string;
  idType: string;
  idNumber: string;
  idExpiryType: string;
  /**
   * Read together with `idExpiryType`: a missing date is treated like 'permanent' when the
   * submission is approved.
   */
  idExpiryDate: string | null;
  idFrontImage: string;
  idBackImage: string | null;
}

interface Submission extends Partial<IdentityForm> {
  id: number;
  personId: number;
  status: 'pending' | 'approved' | 'rejected';
  rejectedReason: string;
  /**
   * Stays null until the approval sets it.
   */
  expiresAt: string | null;
  createdAt: string;
  /** Those of the samples wait for ever. */
  waitsUntil: number;
}

/**
 * The position of a name decides its person id, birth date, document type and age below, so
 * reordering changes the samples.
 */
const waiting = [
  'Ada Lind',
  'Ben Osei',
  'Chen Yu',
  'Dara Quinn',
  'Emil Novak',
  'Fei Lin',
  'Gita Rao',
  'Hugo Paz',
];
const idTypes = ['passport', 'driver_license', 'state_id', 'id_card'];

/** Who has proved who they are, and who waits for an operator to look at it. */
export function createIdentities(
  { tell }: ReturnType<typeof createNotifications>,
  { people }: Store,
  standings: ReturnType<typeof createStandings>,
  now: () => number,
) {
  /** The newest comes first. */
  const submissions: Submission[] = [];

  // The id is the length plus one, which stays unique because nothing is ever taken out of the
  // list. A new submission waits without limit until `submit` gives it a deadline.
  function add(personId: number, form: Partial<IdentityForm>, createdAt = now()) {
    const submission: Submission = {
      ...form,
      id: submissions.length + 1,
      personId,
      status: 'pending',
      rejectedReason: '',
      expiresAt: null,
      createdAt: new Date(createdAt).toISOString(),
      waitsUntil: Number.POSITIVE_INFINITY,
    };
    // `statusOf` takes the first match as the latest, so new ones have to go in front. The samples
    // are therefore added from the oldest to the youngest.
    submissions.unshift(submission);
    return submission;
  }

  function approve(submission: Submission) {
    const { idExpiryType, idExpiryDate } = submission;
    // The date is read as midnight UTC, so '2030-05-01' ends at the start of that day.
    const end = idExpiryType === 'permanent' || !idExpiryDate ? '2099-12-31' : idExpiryDate;
    Object.assign(submission, { status: 'approved', expiresAt: new Date(end).toISOString() });
  }

  function reject(submission: Submission, rejectedReason: string) {
    Object.assign(submission, { status: 'rejected', rejectedReason });
  }

  function approveAndTell(submission: Submission) {
    const { personId } = submission;
    const person = people.find(({ id }) => id === personId);
    // Has to be read before `approve`, or this submission would count as the earlier approval and
    // nobody would get the reward.
    const isKnown = submissions.some((one) => one.personId === personId && one.status === 'approved');
    approve(submission);
    // Whoever hands in newer papers has had the reward.
    if (person && !isKnown) standings.add(person, ['Identity verified', '实名认证'], 50, 20);
    tell(personId, {
      type: 'kyc_approved',
      title: ['Your identity is verified', '身份认证已通过'],
      message: ['You can withdraw dollars now.', '现在可以提现了。'],
      actionUrl: '/withdraw',
    });
  }

  function rejectAndTell(submission: Submission, reason: string) {
    reject(submission, reason);
    tell(submission.personId, {
      type: 'kyc_rejected',
      title: ['Your identity could not be verified', '身份认证未通过'],
      message: [reason, reason],
      actionUrl: '/profile#identity',
    });
  }

  /** All submissions as they stand by now. */
  function all() {
    // The status check makes repeated readings harmless: once approved, a submission is passed
    // over and the person is told once.
    for (const submission of submissions) {
      if (submission.status === 'pending' && now() >= submission.waitsUntil) approveAndTell(submission);
    }
    // This is the live list, not a copy, so callers see later changes and must not reorder it.
    return submissions;
  }

  const inDays = (days: number) => new Date(now() + days * day).toISOString().slice(0, 10);
  const passport = { idType: 'passport', idExpiryType: 'date', idFrontImage: '/uploads/sample-document.svg' };
  const mira = { ...passport, fullName: 'Mira Holt', dateOfBirth: '1991-04-12', idNumber: 'X40118823' };
  approve(add(1, { ...mira, nationality: 'US', idExpiryDate: inDays(400) }, now() - 290 * day));
  const jun = { ...passport, fullName: '林俊', dateOfBirth: '1994-11-02', idNumber: 'E77120934' };
  reject(
    add(2, { ...jun, nationality: 'CN', idExpiryDate: inDays(900) }, now() - 40 * day),
    '证件照片不清晰',
  );
  waiting.forEach((fullName, index) => {
    // Index 2 gives the birth date 1982-03-14, a 'state_id' and a permanent document. Index 3
    // gives a passport-style date instead, 3 * 210 + 90 = 720 days ahead.
    const form = {
      ...passport,
      fullName,
      dateOfBirth: `198${index}-0${index + 1}-14`,
      idNumber: `P${(index + 3) * 1_203_377}`,
      idType: idTypes[index % idTypes.length],
      ...(index % 3 === 2 ? { idExpiryType: 'permanent' } : { idExpiryDate: inDays(index * 210 + 90) }),
    };
    // The first is 24 hours old, the last 3. Those at index 1 and 5 are approved at once, the
    // other six stay pending.
    const submission = add(501 + index, form, now() - (8 - index) * 3 * 60 * minute);
    if (index % 4 === 1) approve(submission);
  });

  return {
    all,
    approve: approveAndTell,
    reject: rejectAndTell,
    // The newest submission alone counts, so handing in new papers turns an approved person back
    // to pending. Null means that nothing was ever handed in.
    statusOf(personId: number) {
      const submission = all().find((one) => one.personId === personId);
      if (!submission) return null;
      const { status, rejectedReason, expiresAt } = submission;
      return { status, rejectedReason, expiresAt };
    },
    submit(personId: number, form: Partial<IdentityForm>) {
      add(personId, form).waitsUntil = now() + patience;
      // The news comes although nobody looks.
      later(patience + 1000, all);
    },
  };
}
