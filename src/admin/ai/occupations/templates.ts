import { useQuery } from '@tanstack/react-query';
import { readNow } from '../../../core/api/queries';
import { isRecord, listOf, recordsIn } from '../../../core/records';
import { adminClient } from '../../kit/adminClient';
import { consoleFailure } from '../../kit/consoleFailure';
import { dataAnyhow } from '../../kit/dataAnyhow';

/** An exercise that the Observer sets and grades. */
export interface CoachingDrill {
  id?: string;
  title?: string;
  objective?: string;
  prompt?: string;
  /** The assistant may look up today's rules; so it is, too, where nothing is said. */
  allowWebRead?: boolean;
  expectedOutput?: string;
  rubric?: string[];
}

/** How an assistant is made fit for the occupation: by drills first, then by a review of each day's work. */
export interface CoachingPlan {
  stage1Drills?: CoachingDrill[];
  nightlyReviewDimensions?: string[];
}

export interface OccupationTemplate {
  /** Names the template for good. */
  slug: string;
  category: string;
  /** "both", "us" or "cn". */
  market: string;
  socCode: string;
  cnCode: string;
  titleZh: string;
  titleEn: string;
  summaryZh: string;
  summaryEn: string;
  skillSlugs: string[];
  workStandardZh: string;
  workStandardEn: string;
  deliverablesZh: string[];
  deliverablesEn: string[];
  redLinesZh: string[];
  redLinesEn: string[];
  coachingPlanZh: CoachingPlan;
  coachingPlanEn: CoachingPlan;
  isActive: boolean;
  sortOrder: number;
  /** Somebody has changed it since it came with the library. */
  isCustomized?: boolean;
  hasDefaultTemplate?: boolean;
}

export interface OccupationLibrary {
  items: OccupationTemplate[];
  categories: { id: string; zh: string; en: string; count: number }[];
  stats?: Record<
    'total' | 'activeCount' | 'bothCount' | 'usCount' | 'cnCount' | 'customizedCount',
    number | undefined
  >;
  officialSkills: { slug: string; name: string }[];
}

/** The markets that an occupation may be for, each in its colour. */
export const markets: Record<string, { text: string; look: string }> = {
  both: { text: '中美通用', look: 'bg-kv-info-bg text-kv-info' },
  us: { text: '美国特色', look: 'bg-kv-accent-bg text-kv-accent' },
  cn: { text: '中国/跨境', look: 'bg-kv-warn-bg text-kv-warn' },
};

export const marketOf = (market: string) =>
  (Object.hasOwn(markets, market) && markets[market]) || { text: '通用', look: '' };

/** What a failure reads: the server's message comes before its code. */
export const told = (error: unknown) => consoleFailure(error, {}, ['message', 'code']);

export const libraryKey = ['console occupations'];

const libraryQuery = {
  queryKey: libraryKey,
  async queryFn(): Promise<OccupationLibrary> {
    const data = await dataAnyhow(adminClient.get<Partial<OccupationLibrary>>('/pac-occupations'));
    if (!isRecord(data)) throw new Error('加载失败');
    return {
      items: recordsIn(data.items),
      categories: recordsIn(data.categories),
      officialSkills: recordsIn(data.officialSkills),
      stats: isRecord(data.stats) ? data.stats : undefined,
    };
  },
};

export const useOccupationLibrary = () => useQuery(libraryQuery);

/** The template as it is now; none when it has gone. */
export const readTemplate = async (slug: string) =>
  (await readNow(libraryQuery)).items.find((one) => one.slug === slug);

interface TemplateFilter {
  search: string;
  category: string;
  market: string;
}

/** The templates that fit all of the filter; an empty part fits every one. */
export function findTemplates(items: OccupationTemplate[], { search, category, market }: TemplateFilter) {
  const wanted = search.trim().toLowerCase();
  return items.filter(
    (item) =>
      (!category || item.category === category) &&
      (!market || item.market === market) &&
      (!wanted || textOf(item).includes(wanted)),
  );
}

const textOf = (item: OccupationTemplate) =>
  [
    ...[item.slug, item.titleZh, item.titleEn, item.summaryZh, item.summaryEn, item.socCode, item.cnCode],
    ...listOf(item.skillSlugs),
  ]
    .map((text) => text ?? '')
    .join(' ')
    .toLowerCase();

export const drillsOf = (plan: CoachingPlan | null | undefined) =>
  recordsIn<CoachingDrill>(plan?.stage1Drills);
