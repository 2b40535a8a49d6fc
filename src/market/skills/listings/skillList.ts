import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { shellClient } from '../../../core/api/clients';
import { hasId, listOf, readList, withoutNulls, withoutRepeats } from '../../../core/records';
import type { SkillCategory, SkillListing } from '../records';

const PAGE_SIZE = 30;

/** What the reader of the list asked for. Every `turn` asks anew. */
export interface SkillChoice {
  category: string;
  keyword: string;
  turn: number;
}

interface SkillPage {
  skills: SkillListing[];
  isFull: boolean;
  total?: number;
}

const skillsOf = ({ pages }: { pages: SkillPage[] }) => withoutRepeats(pages.flatMap(({ skills }) => skills));

/** The listings that somebody looks for, as many pages of them as were asked for; a search has only one. */
export const useSkillList = ({ category, keyword, turn }: SkillChoice) =>
  useInfiniteQuery({
    queryKey: ['skills', category, keyword, turn],
    initialPageParam: 0,
    async queryFn({ pageParam: offset }): Promise<SkillPage> {
      const { data } = await shellClient.get<{ list?: unknown; total?: number } | null>('/skills', {
        params: {
          category: category || undefined,
          ...(keyword ? { keyword } : { limit: PAGE_SIZE, offset }),
        },
        anonymous: true,
      });
      return {
        skills: withoutNulls(readList<SkillListing>(data?.list)).filter(hasId),
        isFull: listOf(data?.list).length === PAGE_SIZE,
        total: data?.total,
      };
    },
    getNextPageParam({ isFull, total }, pages, offset) {
      const next = offset + PAGE_SIZE;
      return !keyword && isFull && next < (total ?? pages[0]?.total ?? 0) ? next : undefined;
    },
    // The same function each time: it is called again only for new data.
    select: skillsOf,
  });

export const useSkillCategories = () =>
  useQuery({
    queryKey: ['skill categories'],
    async queryFn() {
      const { data } = await shellClient.get('/skills/meta/categories', { anonymous: true });
      return withoutNulls(readList<SkillCategory>(data));
    },
  });

/** The categories for a choice: `[['web', '🌐 Web Development'], …]`. */
export const skillCategoryOptions = (categories: readonly SkillCategory[] = []) =>
  categories.map(({ id, icon = '', name = id }) => [id, `${icon} ${name}`.trim()] as const);
