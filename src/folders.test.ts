/*
 * Reads the source files as text and fails if a folder is missing from the table below, or if a
 * file imports from another folder in its own row or a later one.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';

/** Each folder imports only from rows above its own. */
const order = [
  ['core'],
  ['chat', 'wallet', 'messages', 'info'],
  ['capabilities', 'community'],
  ['accounts', 'market'],
  ['memory', 'admin'],
  ['agents'],
  ['assistant'],
  ['app'],
];

/**
 * A folder outside the table gives -1, which is below every row, so an import from it is never
 * reported.
 */
const rowOf = (folder = '') => order.findIndex((row) => row.includes(folder));

test('every folder has its place in the order, and imports point one way', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\/.*\.tsx?$/.test(file) && !/\.test\.|^testing/.test(file),
  );
  const folders = new Set(files.map((file) => file.split('/')[0]));
  expect([...folders].toSorted()).toEqual(order.flat().toSorted());

  const wrong = files.flatMap((file) => {
    const from = rowOf(file.split('/')[0]);
    // Finds relative paths in single quotes. Joined to the file's own path, '../core/api/queries'
    // in info/AnnouncementsPage.tsx becomes core/api/queries, whose first part is the folder to
    // compare.
    const imports = readFileSync(join('src', file), 'utf8').matchAll(/'(\.\.?\/[^']+)'/g);
    return Array.from(imports, ([, to = '']) => join(file, '..', to))
      .filter((to) => to.split('/')[0] !== file.split('/')[0] && rowOf(to.split('/')[0]) >= from)
      .map((to) => `${file} imports ${to}`);
  });
  expect(wrong).toEqual([]);
});
