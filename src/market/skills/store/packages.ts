/*
 * Holds the requests of the skill store: catalogue, search, a single package, its reviews and the
 * download of its file. Lists from the server are read defensively: nulls are taken out, and
 * packages without an id are dropped before they reach a component. The key functions are exported
 * so that a component that changes something can reload just the queries concerned. Posting a
 * review and paying for a download both send along a readable name and a way to look up the newest
 * entries.
 */
import { useQuery } from '@tanstack/react-query';
import { readArchive } from '../../../core/api/archives';
import { fileClient, shellClient } from '../../../core/api/clients';
import { expectRecord } from '../../../core/api/errors';
import { newest } from '../../../core/api/newest';
import { path } from '../../../core/api/path';
import { sendOnce } from '../../../core/api/sendOnce';
import { agentSkillStoreAPI } from '../../../core/api/services';
import { hasId, readList, withoutNulls } from '../../../core/records';
import { readStored } from '../../../core/session/storage';
import { pageText } from '../../../core/session/texts';
import { saveFile } from '../../../core/ui/controls/saveAs';
import { usePages } from '../../../core/ui/lists/usePages';
import { newestMovements } from '../../../wallet/credits/credits';
import type { AgentSkillPackage, AgentSkillReview } from '../records';

/**
 * Pairs of the value that is sent as the sort parameter and the label for it. The const assertion
 * keeps the values literal, which the type below depends on.
 */
export const agentSkillSorts = [
  ['popular', 'Hot'],
  ['newest', 'Latest'],
  ['rating', 'Ratinghighest'],
  ['price_low', 'Pricelowest'],
  ['price_high', 'Pricehighest'],
] as const;

/**
 * Takes the first element of each pair, so a new row in the table extends the type by itself.
 */
export type PackageSort = (typeof agentSkillSorts)[number][0];

interface ListAnswer {
  list?: unknown;
  total?: number;
  totalPages?: number;
}

/** The catalogue, page by page; nothing new is asked for while a search is on screen. */
export const usePackages = (category: string, sort: PackageSort, enabled: boolean) =>
  usePages({
    queryKey: ['agent skills', category, sort],
    enabled,
    // An empty category stands for all of them and is turned into undefined rather than sent as an
    // empty text. An answer without counts passes for a single page with a total of 0.
    async load(page) {
      const { data } = await shellClient.get<ListAnswer | null>('/agent-skills-store', {
        params: { category: category || undefined, sort, page, limit: 20 },
        anonymous: true,
      });
      return {
        rows: withoutNulls(readList<AgentSkillPackage>(data?.list)).filter(hasId),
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
    // Here the answer itself has to be the list, unlike in the catalogue, where it sits inside a
    // record. An answer of another shape gives an empty result instead of an error.
    async queryFn() {
      const { data } = await shellClient.get('/agent-skills-store/search', {
        params: { q: words },
        anonymous: true,
      });
      return withoutNulls(Array.isArray(data) ? readList<AgentSkillPackage>(data) : []).filter(hasId);
    },
  });

/**
 * usePackage gets the id as a text, while a record may hold a number; String lets 12 and "12" lead
 * to the same cache entry.
 */
export const packageKey = (id: AgentSkillPackage['id']) => ['agent skill', String(id)];

export const usePackage = (id: string) =>
  useQuery({
    queryKey: packageKey(id),
    async queryFn(): Promise<AgentSkillPackage> {
      // What this call answers is read as the package itself. The type allows null, so
      // expectRecord has to come before the data is used.
      const { data } = await agentSkillStoreAPI.checkFavorite<AgentSkillPackage | null>(id);
      expectRecord(data);
      return withoutNulls(data);
    },
  });

export const packageReviewsKey = (id: AgentSkillPackage['id']) => ['agent skill reviews', String(id)];

/**
 * One definition serves both the list on screen and the lookup in postReview, so the two share key
 * and request. It covers the first ten reviews and no further page.
 */
const reviewsOf = (id: AgentSkillPackage['id']) => ({
  queryKey: packageReviewsKey(id),
  async queryFn() {
    const { data } = await shellClient.get<ListAnswer | null>(path`/agent-skills-store/${id}/reviews`, {
      params: { page: 1, limit: 10 },
      anonymous: true,
    });
    return withoutNulls(readList<AgentSkillReview>(data?.list));
  },
});

export const usePackageReviews = (id: AgentSkillPackage['id']) => useQuery(reviewsOf(id));

export const postReview = (id: AgentSkillPackage['id'], review: { rating: number; content: string }) =>
  shellClient.post(path`/agent-skills-store/${id}/reviews`, review, {
    name: pageText('your review', '你的评价'),
    newest: newest(reviewsOf(id), ({ reviewer, content }) => [reviewer?.username, content]),
  });

/**
 * Number also reads a price that comes as a text: "0.00" is free and "2.50" is not. A missing or
 * unreadable price gives NaN, which is not above 0, so it counts as free.
 */
export const isPriced = ({ price }: AgentSkillPackage) => Number(price) > 0;

/** Fetches the file of a package, which takes its price every time, and saves it under the name that it comes with. */
export async function downloadPackage(skill: AgentSkillPackage) {
  const address = path`/agent-skills-store/${skill.id}/download`;
  const fetchFile = () => readArchive(fileClient.bytes(address));
  const wish = { name: `${skill.price} USD for each download: ${skill.name}`, newest: newestMovements };
  // Only a priced download goes through sendOnce, with the user, the address and the wish to tell
  // it by; a free one can be repeated without cost and is fetched directly.
  const file = await (isPriced(skill)
    ? sendOnce(() => readStored('userId'), address, '', wish, fetchFile)
    : fetchFile());
  // Any result other than a File ends here without saving. The name falls back from the file's own
  // to zipName and then to the name of the skill, so "lamp" would be saved as lamp.zip.
  if (file instanceof File) saveFile(file, file.name || `${skill.zipName || skill.name}.zip`);
}

/** The average of the reviews, as far as there are any. */
export const ratingOf = ({ ratingAvg }: AgentSkillPackage) => (Number(ratingAvg) > 0 ? ratingAvg : '-');
