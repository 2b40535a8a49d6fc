import { newest } from '../../../core/api/newest';
import { skillHireAPI } from '../../../core/api/services';
import { recordsIn, withoutNulls } from '../../../core/records';
import { formatAmount } from '../../../wallet/money';
import type { SkillListing } from '../records';
import type { ListedHire } from './records';

export interface HireForm {
  requirements: string;
  budget: string;
  deadline: string;
  contact: string;
}

export const firstForm = ({ price }: SkillListing): HireForm => ({
  requirements: '',
  budget: String(price ?? ''),
  deadline: '',
  contact: '',
});

/** What is sent for a form. Whoever names no price, or 0, offers that of the listing. */
export function requestFor({ id, price }: SkillListing, { budget, deadline, ...texts }: HireForm) {
  return {
    skillId: Number(id),
    budget: Number(budget) || Number(price) || 0,
    deadline: deadline || null,
    ...texts,
  };
}

const hiresFrom = async (request: Promise<{ data: { requests?: unknown } | null }>) =>
  withoutNulls(recordsIn<ListedHire>((await request).data?.requests)).filter(({ id }) => id);

/** The orders in which the user is the buyer, and those in which they are the seller. */
export const getSentHires = () => hiresFrom(skillHireAPI.getMySent({ limit: 50 }));
export const getReceivedHires = () => hiresFrom(skillHireAPI.getMyReceived({ limit: 50 }));

/** Asks for a hire. */
export function sendRequest(listing: SkillListing, form: HireForm) {
  const request = requestFor(listing, form);
  return skillHireAPI.create(request, {
    name: `${formatAmount(request.budget)} USD, ${listing.title}`,
    newest: newest(getSentHires, ({ skill, amount }) => [skill?.title, `${formatAmount(amount)} USD`]),
    of: listing.id,
  });
}
