/*
 * Checks the way of a template into a draft and back, the ids of new drills, the order of ticked
 * skills and the search. The records hold nulls and unknown fields on purpose, since stored data
 * may have them.
 */
import { expect, test } from 'vitest';
import { toggled } from '../../../core/records';
import { draftOf, newTemplate, templateOf, withNewDrill } from './draft';
import { findTemplates, type OccupationTemplate } from './templates';

/**
 * The loose type of the argument lets a test put null where the template type forbids it.
 */
const template = (more: object = {}): OccupationTemplate => ({ ...newTemplate, ...more });

test('a template is sent with its own fields and with what the page does not know of its plans', () => {
  const plan = {
    version: 3,
    stage1Drills: [null, { id: 'drill_7', weight: 2, rubric: ['Short', 'True'] }],
    nightlyReviewDimensions: null,
  };
  const stored = {
    id: 9,
    isCustomized: true,
    coachingPlanZh: plan,
    redLinesEn: null,
    socCode: null,
    skillSlugs: [null, 'a'],
  };
  const sent = templateOf({ ...draftOf(template(stored)), deliverablesZh: ' Plan \n\n  Report\n' });
  // The blank template defines which keys may be sent, so the stored id and isCustomized must be
  // gone.
  expect(Object.keys(sent).sort()).toEqual(Object.keys(newTemplate).sort());
  expect(sent).toMatchObject({
    deliverablesZh: ['Plan', 'Report'],
    redLinesEn: [],
    socCode: '',
    skillSlugs: ['a'],
  });
  // Unknown fields such as version and weight survive, the null drill is dropped, and null
  // dimensions become an empty list.
  expect(sent.coachingPlanZh).toEqual({
    version: 3,
    stage1Drills: [{ id: 'drill_7', weight: 2, rubric: ['Short', 'True'] }],
    nightlyReviewDimensions: [],
  });
});

test.each([
  ['1000', 1000],
  ['', 100],
  ['0', 100],
  ['-5', -5],
])('the weight "%s" is sent as %i', (sortOrder, sent) => {
  expect(templateOf({ ...draftOf(newTemplate), sortOrder }).sortOrder).toBe(sent);
});

test('a new drill takes no id that another one has', () => {
  const [first, , third] = withNewDrill(withNewDrill(withNewDrill([])));
  // Leaves drill_1 and drill_3. Counting would propose drill_3 for the next one, which is taken,
  // so drill_4 is expected.
  const left = [first, third].filter((drill) => drill !== undefined);
  expect(withNewDrill(left).map(({ id }) => id)).toEqual(['drill_1', 'drill_3', 'drill_4']);
});

test('a skill that is ticked again comes last', () => {
  expect(toggled(toggled(['a', 'b'], 'a'), 'a')).toEqual(['b', 'a']);
});

test.each([
  [{}, ['seller', 'coder']],
  [{ search: ' FBA  ' }, ['seller']],
  // Two fields stand side by side.
  [{ search: 'seller 卖家' }, ['seller']],
  [{ search: 'sql-helper' }, ['coder']],
  [{ market: 'us' }, ['coder']],
  [{ market: 'us', category: 'trade' }, []],
])('%j finds %j', (filter, found) => {
  // The seller keeps the market "both" of the blank template, so the filter "us" passes it over:
  // markets are compared exactly.
  const items = [
    template({ slug: 'seller', titleZh: '卖家', titleEn: 'FBA Seller', category: 'trade', skillSlugs: null }),
    template({ slug: 'coder', titleZh: null, market: 'us', skillSlugs: ['sql-helper'] }),
  ];
  const all = { search: '', category: '', market: '' };
  expect(findTemplates(items, { ...all, ...filter }).map(({ slug }) => slug)).toEqual(found);
});
