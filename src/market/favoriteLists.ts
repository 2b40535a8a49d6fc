import { shellClient } from '../core/api/clients';
import { agentSkillStoreAPI, favoriteAPI, skillFavoriteAPI } from '../core/api/services';
import { readList, withoutNulls } from '../core/records';
import type { MarketFavorite } from './favorites';
import type { AgentSkillPackage } from './skills/records';

/** What of a kind the user marked. What has been deleted since is left out. */
type Marked<Kind extends 'skill' | 'task' | 'post'> = MarketFavorite & Required<Pick<MarketFavorite, Kind>>;

interface FavoritesAnswer {
  favorites?: unknown;
  /** The forum has another name for the number of pages. */
  pagination?: { pages?: number; totalPages?: number; total?: number };
}

function readPage<Kind extends 'skill' | 'task' | 'post'>(kind: Kind, data: FavoritesAnswer | null) {
  const { pages, totalPages, total = 0 } = data?.pagination ?? {};
  const favorites = withoutNulls(readList<MarketFavorite>(data?.favorites));
  return {
    rows: favorites.filter((favorite): favorite is Marked<Kind> => favorite[kind] !== undefined),
    pages: pages ?? totalPages ?? 1,
    total,
  };
}

export async function getSkillFavorites(page: number, limit: number) {
  const { data } = await skillFavoriteAPI.getFavorites<FavoritesAnswer | null>({ page, limit });
  return readPage('skill', data);
}

export async function getTaskFavorites(page: number, limit: number) {
  const { data } = await favoriteAPI.getFavorites<FavoritesAnswer | null>({ page, limit });
  return readPage('task', data);
}

export async function getPostFavorites(page: number, limit: number) {
  const params = { page, limit };
  const { data } = await shellClient.get<FavoritesAnswer | null>('/community/favorites', { params });
  return readPage('post', data);
}

/** The marked packages of the skill store come all at once, and their number counts deleted ones, too. */
export async function getPackageFavorites(page: number, limit: number) {
  const { data } = await agentSkillStoreAPI.getFavorites({ page, limit });
  const entries = withoutNulls(readList<{ skill?: AgentSkillPackage }>(data));
  return { rows: entries.flatMap(({ skill }) => skill ?? []), total: entries.length };
}
