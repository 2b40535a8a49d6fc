import { logFailure } from '../core/api/logFailure';
import { isRecord, recordsIn, withoutNulls } from '../core/records';
import { communityApi } from './communityApi';
import type { CommunityCategory } from './records';

/** The categories as they come: each with its parts, all in one row, or as a bare list. */
export const listedCategories = (data: unknown): CommunityCategory[] =>
  withoutNulls(recordsIn<CommunityCategory>(isRecord(data) ? data.categories : data));

export const partsOf = ({ children }: CommunityCategory) => recordsIn<CommunityCategory>(children);

/** The answer as it came: its readers take it differently. */
export const categoryAnswer = {
  queryKey: ['community categories', 'answer'],
  queryFn: async () =>
    (await communityApi.getCategories().catch(logFailure('Failed to load categories:'))) ?? null,
};

export const categoriesQuery = {
  queryKey: ['community categories'],
  queryFn: async () => listedCategories(await categoryAnswer.queryFn()),
};
