import { useQuery } from '@tanstack/react-query';
import { http } from '../../../core/api/clients';
import { readList, withoutNulls } from '../../../core/records';
import type { AgentSkillPackage } from '../records';

export const agentSkillSorts = [
  ['popular', 'Hot'],
  ['newest', 'Latest'],
  ['rating', 'Ratinghighest'],
  ['price_low', 'Pricelowest'],
  ['price_high', 'Pricehighest'],
] as const;

export type PackageSort = (typeof agentSkillSorts)[number][0];

interface ListAnswer {
  list?: unknown;
  total?: number;
  totalPages?: number;
}

/** A page of the catalogue; nothing new is asked for while a search is on screen. */
export const usePackages = (category: string, sort: PackageSort, page: number, enabled: boolean) =>
  useQuery({
    queryKey: ['agent skills', category, sort, page],
    enabled,
    async queryFn() {
      const { data } = await http.get<ListAnswer | null>('/agent-skills-store', {
        params: { category: category || undefined, sort, page, limit: 20 },
        anonymous: true,
      });
      return {
        category,
        packages: withoutNulls(readList<AgentSkillPackage>(data?.list)),
        total: data?.total ?? 0,
        pages: data?.totalPages ?? 1,
      };
    },
  });

/** The packages that a search finds, all at once. Every `turn` searches anew. */
export const useFoundPackages = (words: string, turn: number) =>
  useQuery({
    queryKey: ['agent skill search', words, turn],
    enabled: words !== '',
    async queryFn() {
      const { data } = await http.get('/agent-skills-store/search', {
        params: { q: words },
        anonymous: true,
      });
      return withoutNulls(Array.isArray(data) ? readList<AgentSkillPackage>(data) : []);
    },
  });

export const isPriced = ({ price }: AgentSkillPackage) => Number(price) > 0;

/** The average of the reviews, as far as there are any. */
export const ratingOf = ({ ratingAvg }: AgentSkillPackage) => (Number(ratingAvg) > 0 ? ratingAvg : '-');
