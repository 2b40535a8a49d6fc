import type { OccupationCatalogItem } from './occupation';
import { OCCUPATION_KEYWORDS } from './occupationKeywords';

type Items = readonly OccupationCatalogItem[];

const LIMIT = 12;

const wordsOf = (query: string) => query.toLowerCase().split(/\s+/).filter(Boolean);
const lower = (...texts: (string | undefined)[]) =>
  texts
    .map((text) => text ?? '')
    .join(' ')
    .toLowerCase();

/** How well an occupation fits what somebody types; 0 when no word is found in it. */
export function scoreOccupationMatch(item: OccupationCatalogItem, query: string) {
  const titles = [lower(item.titleZh), lower(item.titleEn)];
  const texts = [
    [45, lower(OCCUPATION_KEYWORDS[item.slug])],
    [25, lower(...item.skillSlugs)],
    [20, lower(item.summaryZh, item.summaryEn)],
    [15, lower(item.socCode, item.cnCode, item.slug)],
  ] as const;
  let score = 0;
  for (const word of wordsOf(query)) {
    if (word === item.slug || titles.includes(word)) score += 100;
    else if (titles.some((title) => title.includes(word))) score += 60;
    for (const [points, text] of texts) if (text.includes(word)) score += points;
  }
  return score > 0 && item.popular ? score + 8 : score;
}

/** An occupation for both markets belongs to neither of the two alone. */
const isIn = (market: string) => (item: OccupationCatalogItem) => !market || item.market === market;

/** The occupations that fit best; equally good ones as the catalogue has them. */
export const searchOccupations = (items: Items, query: string, market: string) =>
  items
    .filter(isIn(market))
    .map((item) => ({ item, score: scoreOccupationMatch(item, query) }))
    .filter(({ score }) => score > 0)
    .sort((one, other) => other.score - one.score)
    .slice(0, LIMIT)
    .map(({ item }) => item);

export const popularOccupations = (items: Items, market: string) =>
  items.filter(({ popular }) => popular).filter(isIn(market));

export const categoryOccupations = (items: Items, category: string, market: string) =>
  items.filter((item) => category !== '' && item.category === category).filter(isIn(market));
