import { textOf } from '../../core/records';

type StoredTags = readonly string[] | string | undefined;

const textsIn = (list: readonly unknown[]) => list.flatMap((tag) => textOf(tag) || []);

/** The tags of a record: a list, or the JSON text of one. Any other text holds none. */
export function readTags(tags: StoredTags): string[] {
  if (typeof tags !== 'string') return textsIn(tags ?? []);
  try {
    const list: unknown = JSON.parse(tags);
    return Array.isArray(list) ? textsIn(list) : [];
  } catch {
    return [];
  }
}

/** The same for a listing in full, whose tags may also be a plain text with commas. */
export function parseSkillTags(tags: StoredTags): string[] {
  const list = readTags(tags);
  if (list.length > 0 || typeof tags !== 'string' || /^\s*\[.*\]\s*$/s.test(tags)) return list;
  return tags
    .split(',')
    .map((tag) => tag.trim())
    .filter(Boolean);
}
