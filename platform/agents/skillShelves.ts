/*
 * Keeps, for each channel, the installed skills, the operations under way and those that failed.
 * No timer runs: whenever a shelf is asked for, the operations that have become due are applied
 * first. All of it lives in memory.
 */
import { type createSkillCatalogue, refOf } from '../admin/skillCatalogue.ts';
import type { Space } from '../store.ts';
import type { StoreSample } from './skillStoreSamples.ts';

export interface Operation {
  slug: string;
  action: 'install' | 'uninstall';
  due: number;
  skill: Installable;
}

export type Installable = Pick<
  StoreSample,
  'slug' | 'name' | 'version' | 'risk' | 'requiresAck' | 'fails'
> & {
  summary?: string;
  source: string;
  ref: string;
};

export interface Shelf {
  skills: Installable[];
  pending: Operation[];
  failed: { slug: string; action: string; code: string }[];
}

/** The skills that owners have installed from the store. */
export function createSkillShelves(catalogue: ReturnType<typeof createSkillCatalogue>, now: () => number) {
  const shelves = new Map<number, Shelf>();

  // The slug is removed before it is added, so installing a skill again replaces it instead of
  // listing it twice.
  function settle(shelf: Shelf) {
    for (const { slug, action, due, skill } of shelf.pending) {
      if (due > now()) continue;
      shelf.skills = shelf.skills.filter((one) => one.slug !== slug);
      if (skill.fails) shelf.failed.push({ slug, action, code: skill.fails });
      else if (action === 'install') shelf.skills.push(skill);
    }
    shelf.pending = shelf.pending.filter(({ due }) => due > now());
  }

  // A channel asked for the first time starts with `invoice-reader`, if that is on offer; later
  // calls return the stored shelf.
  function shelfOf({ id }: Space) {
    const first = catalogue.offer.find(({ slug }) => slug === 'invoice-reader');
    const skills = first ? [{ ...first, ref: refOf(first) }] : [];
    const shelf = shelves.get(id) ?? { skills, pending: [], failed: [] };
    shelves.set(id, shelf);
    settle(shelf);
    return shelf;
  }

  return { of: shelfOf };
}
