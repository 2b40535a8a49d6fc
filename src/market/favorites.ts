import type { CommunityPost } from '../community/records';
import type { SkillListing } from './skills/records';
import type { MarketTask } from './tasks/records';

/** Something that the user marked: each list has the field of its kind. */
export interface MarketFavorite {
  id: number | string;
  createdAt?: string;
  skill?: SkillListing;
  task?: MarketTask;
  post?: CommunityPost;
}
