import { listOf, parsed, textOf } from '../../core/records';

type StoredTags = readonly string[] | string | undefined;

const textsIn = (list: readonly unknown[]) => [...new Set(list.flatMap((tag) => textOf(tag)?.trim() || []))];

/** The list that a text holds as JSON, if it does. */
function listIn(text: string) {
  const list = parsed(text);
  return Array.isArray(list) ? list : undefined;
}

/** The tags of a record: a list, or the JSON text of one. Any other text holds none. */
export const readTags = (tags: StoredTags) =>
  textsIn(typeof tags === 'string' ? (listIn(tags) ?? []) : listOf(tags));

/** The tags of a listing in full, which may also be a plain text with commas. */
export const parseSkillTags = (tags: StoredTags) =>
  textsIn(typeof tags === 'string' ? (listIn(tags) ?? tags.split(',')) : listOf(tags));
