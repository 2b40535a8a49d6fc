import { isRecord } from '../../core/records';
import { listedCategories, partsOf } from '../categories';
import type { CommunityCategory } from '../records';

/** Whether each category comes with its parts; else the parts name theirs. */
const isTree = (data: unknown) => isRecord(data) && data.flat === false;

/** The categories with their parts, for a new post. */
export function categoryTree(data: unknown): CommunityCategory[] {
  const all = listedCategories(data);
  if (isTree(data)) return all;
  return all
    .filter(({ parentId }) => !parentId)
    .map((category) => ({
      ...category,
      children: all.filter(({ parentId }) => String(parentId) === String(category.id)),
    }));
}

/** Every category and every part in one row, for a post that has one already. */
export function categoryRow(data: unknown): CommunityCategory[] {
  const all = listedCategories(data);
  return isTree(data) ? [...all, ...all.flatMap(partsOf)] : all;
}

/** The name alone: some begin with the icon. */
export const nameOf = ({ name = '', icon = '' }: CommunityCategory) => name.replace(icon, '').trim();

/** What a new post's author has chosen, as far as it is there. */
export function chosenIn(
  tree: CommunityCategory[],
  { group, category }: { group: string; category: string },
) {
  const chosen = (rows: CommunityCategory[], wanted: string) => rows.find(({ id }) => String(id) === wanted);
  const top = chosen(tree, group);
  return { top, part: top && chosen(partsOf(top), category) };
}
