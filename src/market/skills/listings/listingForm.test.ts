/*
 * Checks the pure conversions between a listing, its form and what is sent. The first two tests go
 * through `formOf` and then `listingFor`; the last lays a template over a form with
 * `withTemplate`. `toMatchObject` compares only the fields that are named, so each row lists just
 * what it is about.
 */
import { expect, test } from 'vitest';
import { formOf, listingFor, withTemplate } from './listingForm';

// A price of '0.00' becomes an empty field and is sent as 0, and a duration of 0 becomes the
// default of 7.
test.each([
  [{}, { price: 0, slaDays: 7, isPublic: true, tags: [] }],
  [
    { price: '0.00', slaDays: 0, isPublic: 0, tags: 'a, b' },
    { price: 0, isPublic: false, tags: ['a', 'b'] },
  ],
  [
    { price: '12.50', slaDays: 3, isPublic: 1, description: 'kept' },
    { price: 12.5, slaDays: 3, description: 'kept' },
  ],
] as const)('a listing %j is sent back with %j', (listing, sent) => {
  expect(listingFor(formOf(listing))).toMatchObject(sent);
});

// `parseInt('')` is NaN, which `|| null` turns into null; the 7 days are only a first value of the
// form.
test('an emptied duration is sent as none', () => {
  expect(listingFor({ ...formOf({}), slaDays: '' }).slaDays).toBeNull();
});

// An empty text falls through to the next source, while an empty list of tags replaces the old
// one. '45 - 60 a lamp' gives its first amount, 45; 'to be agreed' has no digits, so the 9 of the
// form stays.
test.each([
  [{ titleTemplate: 'New', title: 'Old' }, { title: 'New' }],
  [
    { titleTemplate: '', title: 'Old' },
    { title: 'Old', category: 'web', tags: ['mine'] },
  ],
  [
    { priceTemplate: '45 - 60 a lamp', estimatedDays: 3, category: 'ai' },
    { price: '45', slaDays: '3', category: 'ai' },
  ],
  [
    { priceTemplate: 'to be agreed', tags: [] },
    { price: '9', tags: [] },
  ],
  [{ priceTemplate: '$1 500 starting' }, { price: '1500' }],
  [{}, { title: 'Mine', price: '9', slaDays: '7' }],
])('a template %j leaves the form with %j', (template, result) => {
  const form = formOf({ title: 'Mine', category: 'web', price: 9, tags: ['mine'] });
  expect(withTemplate(form, { id: 1, ...template })).toMatchObject(result);
});
