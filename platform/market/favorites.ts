/*
 * Answers with the community posts that one person has marked, built from a fixed list at every
 * request. listOf wraps records as favorites under the name of their kind, so another kind needs
 * just its records and a route.
 */
import type { Context } from 'hono';
import { done } from '../answers.ts';
import { pageOf } from '../consoleLists.ts';
import type { Feature } from '../platform.ts';

const posts = [
  {
    id: 1,
    title: 'What I learned from 400 catalogues',
    content:
      'Nobody reads the first page. They open the thing in the middle, look for a price, and then for a picture of somebody who looks as tired as they are.',
    category: { icon: '💡', name: 'Experience' },
    viewCount: 1280,
    commentCount: 31,
  },
  {
    id: 4,
    title: 'Moth lamps: how do you pack 1.80 m of paper?',
    content: 'Rolled, folded, or in a box as long as a canoe?',
    category: { icon: '🙋', name: 'Questions' },
    viewCount: 212,
    commentCount: 17,
  },
];

/** What Mira marked in the parts of the market that the stand-in has no records of. */
export const otherFavorites: Feature = (api, { me, now }) => {
  const listOf = (c: Context, kind: string, records: object[]) => {
    // Ids follow the place in the list, not the record: the post with id 4 becomes favorite 2,
    // marked 100 hours ago.
    const favorites = records.map((record, place) => ({
      id: place + 1,
      createdAt: new Date(now() - (place + 1) * 50 * 3_600_000).toISOString(),
      [kind]: record,
    }));
    // Person 1 owns the favorites; everybody else gets an empty page.
    const { rows, pagination } = pageOf(c, me(c).id === 1 ? favorites : []);
    return { favorites: rows, pagination: { ...pagination, pages: pagination.totalPages } };
  };

  api.get('/community/favorites', (c) => done(c, listOf(c, 'post', posts)));
};
