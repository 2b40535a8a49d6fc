/*
 * Loads a single skill listing, brings it into the shape that the screens read, and caches it
 * under a key that other code can use to refresh it.
 */
import { useQuery } from '@tanstack/react-query';
import { shellClient } from '../../core/api/clients';
import { expectRecord } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { withoutNulls } from '../../core/records';
import type { SkillListing } from './records';

/**
 * The id becomes a string so that 41 from a record and "41" from an address share one cache entry.
 */
export const listingKey = (id: SkillListing['id']) => ['skill listing', String(id)];

/** The seller may come under either of two names; the screens read `user`. */
function readListing(data: unknown): SkillListing {
  // Has to come first, as the cast below checks nothing at run time.
  expectRecord(data);
  const listing = withoutNulls(data) as unknown as SkillListing;
  const user = listing.user ?? listing.skillUser;
  return user ? { ...listing, user } : listing;
}

const getListing = async (id: SkillListing['id']) =>
  readListing((await shellClient.get(path`/skills/${id}`)).data);

export const useListing = (id: SkillListing['id']) =>
  useQuery({ queryKey: listingKey(id), queryFn: () => getListing(id).catch(logFailure('Failed to load:')) });
