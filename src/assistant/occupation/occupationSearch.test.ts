/*
 * Pins the points that a search gives to an occupation, and the order, length and market filter of
 * the lists built on them. The expected numbers are sums of the single weights, so changing a
 * weight or a keyword of the data analyst can break several rows at once.
 */
import { expect, test } from 'vitest';
import { type OccupationCatalogItem, readCatalog } from './occupation';
import {
  categoryOccupations,
  popularOccupations,
  scoreOccupationMatch,
  searchOccupations,
} from './occupationSearch';

/**
 * Goes through `readCatalog` because it fills in missing lists; the scoring spreads `skillSlugs`
 * and would throw without them.
 */
const catalog = (...items: object[]) => readCatalog({ items })?.items ?? [];
const slugs = (items: OccupationCatalogItem[]) => items.map(({ slug }) => slug);

const analyst = {
  slug: 'data-analyst',
  titleEn: 'Data Analyst',
  titleZh: '数据分析师',
  skillSlugs: ['data-analyst'],
};

// "data" earns 60 for part of a title, 25 for the skill and 15 for the slug. "data-analyst" equals
// the slug, so 100 + 25 + 15 = 140. "Data Analyst " is scored as two words of 100 each, not as a
// whole title, and a repeated word counts twice.
test.each([
  ['data', 100],
  ['sql', 45],
  ['x', 45],
  ['data-analyst', 140],
  ['数据分析', 105],
  ['Data Analyst ', 200],
  ['sql SQL', 90],
  ['plumber', 0],
  ['  ', 0],
])('"%s" finds the data analyst with %i points, and with 8 more when it is popular', (query, score) => {
  // The bonus needs a match first: `score && score + 8` keeps 0 at 0 for the popular one too.
  const [plain, popular] = catalog(analyst, { ...analyst, popular: true });
  expect(plain && scoreOccupationMatch(plain, query)).toBe(score);
  expect(popular && scoreOccupationMatch(popular, query)).toBe(score && score + 8);
});

// The weights one by one: 100 for the whole title, 60 for a part, 15 for a code and 20 for the
// summary, whatever the case of the letters.
test('a whole title counts more than a part of it, and codes and summaries count too', () => {
  const [nurse] = catalog({
    slug: 'rn',
    titleEn: 'Nurse',
    socCode: '29-1141',
    summaryEn: 'Cares for the sick',
  });
  const scores = ['nurse', 'nur', '29-11', 'CARES'].map(
    (query) => nurse && scoreOccupationMatch(nurse, query),
  );
  expect(scores).toEqual([100, 60, 15, 20]);
});

// "Baker" is the whole title and gets 100, the others 60, so the last item of the catalogue comes
// first and eleven of the thirteen equal ones still fit.
test('the best twelve are listed, equal ones in their order', () => {
  const equal = Array.from({ length: 13 }, (_, index) => ({
    slug: `job-${index}`,
    titleEn: 'Baker of bread',
  }));
  const found = searchOccupations(catalog(...equal, { slug: 'best', titleEn: 'Baker' }), 'baker', '');
  expect(slugs(found)).toEqual(['best', ...equal.slice(0, 11).map(({ slug }) => slug)]);
  expect(searchOccupations(found, ' ', '')).toEqual([]);
});

test('a market leaves out what is for both, in every list', () => {
  // Both items match the query, are popular and share a category, so only the market can tell them
  // apart.
  const more = { titleEn: 'Seller', popular: true, category: 'trade' };
  const items = catalog({ ...more, slug: 'a', market: 'both' }, { ...more, slug: 'b', market: 'cn' });
  const lists = (market: string) =>
    [
      searchOccupations(items, 'SELL', market),
      popularOccupations(items, market),
      categoryOccupations(items, 'trade', market),
    ].map(slugs);
  expect(lists('cn')).toEqual([['b'], ['b'], ['b']]);
  expect(lists('')).toEqual([
    ['a', 'b'],
    ['a', 'b'],
    ['a', 'b'],
  ]);
  // An empty category means that none is picked, so it lists nothing, whereas an empty market lets
  // everything through.
  expect(categoryOccupations(items, '', '')).toEqual([]);
});
