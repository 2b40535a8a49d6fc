import { shellClient } from '../../../core/api/clients';
import { wasDeclined } from '../../../core/api/errors';
import { newest } from '../../../core/api/newest';
import { path } from '../../../core/api/path';
import { skillAPI } from '../../../core/api/services';
import { hasId, readList, withoutNulls } from '../../../core/records';
import { plainAmount } from '../../../core/ui/texts/plainAmount';
import type { TaskTemplate } from '../../tasks/records';
import type { SkillListing } from '../records';
import { parseSkillTags } from '../tags';

/** The texts of a listing, in the order of its form. */
const texts = [
  'title',
  'shortDescription',
  'category',
  'description',
  'targetAudience',
  'problemsSolved',
  'serviceContent',
  'deliverables',
  'deliveryFormat',
  'acceptanceCriteria',
  'deliveryMethod',
  'failureConditions',
  'refundPolicy',
  'examples',
] as const;

type Texts = Record<(typeof texts)[number], string>;

/** What the form of a listing holds. */
export interface SkillListingForm extends Texts {
  price: string;
  slaDays: string;
  isPublic: boolean;
  tags: string[];
}

const textsFrom = (read: (name: keyof Texts) => string | undefined) =>
  Object.fromEntries(texts.map((name) => [name, read(name) ?? ''])) as unknown as Texts;

export const formOf = (listing: Partial<SkillListing>): SkillListingForm => ({
  ...textsFrom((name) => listing[name]),
  price: Number(listing.price) ? String(listing.price) : '',
  slaDays: String(listing.slaDays || 7),
  isPublic: listing.isPublic !== false && listing.isPublic !== 0,
  tags: parseSkillTags(listing.tags),
});

/** The first amount in a free text: "$1,500 and more" is 1500. */
const amountIn = (text: string | number = '') =>
  Number(plainAmount(String(text).replace(/^\D+/, ''))) || undefined;

/** What a form becomes with a template: whatever that has, goes over what was there. */
export function withTemplate(form: SkillListingForm, template: TaskTemplate): SkillListingForm {
  const { priceTemplate, price, estimatedDays, slaDays, tags } = template as TaskTemplate & SkillListing;
  const stored = template as unknown as Record<string, string | undefined>;
  const cost = amountIn(priceTemplate) ?? amountIn(price);
  return {
    ...form,
    ...textsFrom((name) => stored[`${name}Template`] || stored[name] || form[name]),
    price: cost ? String(cost) : form.price,
    slaDays: String(estimatedDays || slaDays || form.slaDays),
    tags: Array.isArray(tags) ? parseSkillTags(tags) : form.tags,
  };
}

/** What is sent for a form. */
export const listingFor = ({ price, slaDays, ...form }: SkillListingForm) => ({
  ...form,
  price: Number(price) || 0,
  slaDays: Number.parseInt(slaDays, 10) || null,
});

/** Whether the listing is new: some words of its form differ. */
export type FormKind = 'create' | 'edit';

/** What has to be filled in before the form can be sent, in its own words; nothing when it can. */
export function missingIn(form: SkillListingForm, kind: FormKind) {
  const needed = [
    ['title', 'Skill Title'],
    ['deliverables', 'Deliverables'],
    ['acceptanceCriteria', 'Delivery Standards'],
    ['failureConditions', 'Failure Conditions'],
    ['refundPolicy', kind === 'create' ? 'Refund Policy' : 'Refund Rules'],
  ] as const;
  const missing = needed.find(([name]) => !form[name].trim());
  if (missing) return `Please fill in required fields: ${missing[1]}`;
  return form.tags.length === 0 ? 'Please add at least one tag' : undefined;
}

export const ownSkills = {
  queryKey: ['own skills'],
  async queryFn() {
    const { data } = await skillAPI.getMySkills<{ list?: unknown } | null>({ limit: 50 });
    return withoutNulls(readList<SkillListing>(data?.list)).filter(hasId);
  },
};

export const publishListing = (form: SkillListingForm) =>
  shellClient.post('/skills', listingFor(form), {
    name: form.title,
    newest: newest(ownSkills, ({ title }) => [title]),
  });

/** For people: a refusal brings its own words, while those of a failed request may be about a database. */
export const notDone = (text: string) => (error: unknown) => (wasDeclined(error) && error.message) || text;

export const saveListing = (id: SkillListing['id'], form: SkillListingForm) =>
  shellClient.put(path`/skills/${id}`, listingFor(form));
