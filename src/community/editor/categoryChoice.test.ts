/*
 * Reads categories in each shape they may come in, once as a tree and once as a row, and compares
 * the ids alone.
 */
import { expect, test } from 'vitest';
import type { CommunityCategory } from '../records';
import { categoryRow, categoryTree, nameOf } from './categoryChoice';

const tree = [{ id: 1, children: [{ id: 11, parentId: 1 }] }, { id: 2 }];
/**
 * Holds the odd cases: a parent named by a string, an empty entry, and 99, whose parent 9 is
 * absent. The tree leaves 99 out, while the row keeps it.
 */
const row = [{ id: 1 }, { id: 11, parentId: '1' }, null, { id: 2, parentId: null }, { id: 99, parentId: 9 }];
/**
 * An empty list of children reads as [2], a missing one as 2.
 */
const read = (categories: CommunityCategory[]) =>
  categories.map(({ id, children }) => (children ? [id, ...children.map((part) => part.id)] : id));

test.each([
  ['a tree', { categories: tree, flat: false }, [[1, 11], 2], [[1, 11], 2, 11]],
  ['one row', { categories: row, flat: true }, [[1, 11], [2]], [1, 11, 2, 99]],
  ['one row that does not say so', { categories: row }, [[1, 11], [2]], [1, 11, 2, 99]],
  ['a bare list', row, [[1, 11], [2]], [1, 11, 2, 99]],
  ['nothing', null, [], []],
  ['something else', { categories: '<html>' }, [], []],
])('categories come as %s', (_, data, forNew, forKnown) => {
  expect(read(categoryTree(data))).toEqual(forNew);
  expect(read(categoryRow(data))).toEqual(forKnown);
});

test('a name stands without the icon that it begins with', () => {
  expect(nameOf({ id: 1, icon: '💡', name: '💡 Ideas 💡' })).toBe('Ideas 💡');
  expect(nameOf({ id: 1, name: 'Ideas' })).toBe('Ideas');
});
