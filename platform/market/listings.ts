/*
 * Serves the listings over HTTP: search, a single one, the seller's own, posting, changing and
 * marking as favorite. The routes share the platform's `listings` array and a `favorites` list
 * that lives in this closure, and they change both in place. What sellers write goes through
 * textsOf, which drops the fields that the server decides, and then through check before it is
 * stored. Listings leave through recordOf, which adds the seller's profile to a copy. The code
 * counts on refuse not returning.
 */
import type { Context } from 'hono';
import { pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { isOffered, type Listing } from './listingSamples.ts';
import { publicProfile } from './profiles.ts';
import { marketCategories } from './templateSamples.ts';

/**
 * The price must stay out of this list: check takes falsy values as missing, and 0 is a price.
 */
const needed = [
  'title',
  'category',
  'deliverables',
  'acceptanceCriteria',
  'failureConditions',
  'refundPolicy',
];

/** The services that people offer for hire. Visitors may read them. */
export const listings: Feature = (api, { me, now, store, listings }) => {
  /** Who marked which listing, the newest first. */
  const favorites = [1, 4, 3, 9, 16].map((listingId, place) => ({
    id: 20 - place,
    userId: 1,
    listingId,
    createdAt: new Date(now() - (place + 1) * 50 * 3_600_000).toISOString(),
  }));

  const recordOf = (listing: Listing) => ({ ...listing, skillUser: publicProfile(store, listing.userId) });

  // An id that is not a number becomes NaN, which equals nothing, so it ends in the same 404.
  const listingOf = (c: Context) =>
    listings.find(({ id }) => id === Number(c.req.param('id'))) ?? refuse(404, 'This skill does not exist.');

  api.get('/skills/meta/categories', (c) => done(c, marketCategories));

  api.get('/skills', (c) => {
    const { category, userId, keyword = '', limit = listings.length, offset = 0 } = c.req.query();
    // An empty keyword is contained in every text, so it filters nothing out.
    const words = keyword.trim().toLowerCase();
    const found = listings.filter(
      (listing) =>
        isOffered(listing) &&
        (!category || listing.category === category) &&
        (!userId || String(listing.userId) === userId) &&
        [listing.title, listing.shortDescription, listing.description].some((text) =>
          text.toLowerCase().includes(words),
        ),
    );
    const list = found.slice(Number(offset), Number(offset) + Number(limit)).map(recordOf);
    return done(c, { list, total: found.length });
  });

  // Has to be registered before `/skills/:id`, which would take 'my' for an id. It also shows the
  // seller's listings that are not offered.
  api.get('/skills/my', (c) => {
    const { id } = me(c);
    const { rows, pagination } = pageOf(
      c,
      listings.filter(({ userId }) => userId === id),
    );
    return done(c, { list: rows.map(recordOf), total: pagination.total });
  });

  api.get('/skills/favorites/my', (c) => {
    const { id } = me(c);
    const marked = favorites.flatMap(({ userId, listingId, ...favorite }) => {
      const listing = listings.find((one) => one.id === listingId);
      return userId === id && listing ? { ...favorite, skill: recordOf(listing) } : [];
    });
    const { rows, pagination } = pageOf(c, marked);
    return done(c, { favorites: rows, pagination: { ...pagination, pages: pagination.totalPages } });
  });

  api.get('/skills/:id', (c) => {
    const listing = listingOf(c);
    // Visitors send no such header, so their viewer is undefined. That differs from any seller,
    // and their visit counts as a view.
    const viewer = c.req.header('Authorization') && me(c).id;
    if (!isOffered(listing) && listing.userId !== viewer) refuse(404, 'This skill does not exist.');
    if (listing.userId !== viewer) listing.viewCount += 1;
    return done(c, recordOf(listing));
  });

  /** What sellers write themselves. */
  async function textsOf(c: Context): Promise<Partial<Listing>> {
    const { id, userId, status, viewCount, favoriteCount, createdAt, ...texts } = await bodyOf<Listing>(c);
    return { ...texts, updatedAt: new Date(now()).toISOString() };
  }

  function check(listing: Listing) {
    const fields = listing as unknown as Record<string, unknown>;
    if (needed.some((field) => !fields[field]) || listing.tags.length === 0) {
      refuse(400, 'The listing is not complete.');
    }
    return listing;
  }

  api.post('/skills', async (c) => {
    const seller = me(c);
    if (!seller.emailVerified) refuse(403, 'Please verify your email first.');
    const written = await textsOf(c);
    // The order of the spreads matters: defaults, then the seller's texts, then what the server
    // sets. There is no await from here to unshift, so two requests can't get the same id.
    const listing = check({
      ...({ shortDescription: '', description: '', tags: [], price: 0, isPublic: true } as Partial<Listing>),
      ...(written as Listing),
      id: Math.max(...listings.map(({ id }) => id)) + 1,
      userId: seller.id,
      status: 'published',
      viewCount: 0,
      favoriteCount: 0,
      createdAt: written.updatedAt ?? '',
    });
    listings.unshift(listing);
    return done(c, recordOf(listing));
  });

  api.put('/skills/:id', async (c) => {
    const listing = listingOf(c);
    if (listing.userId !== me(c).id) refuse(403, 'This is not your skill.');
    // check sees a merged copy first, so a refused change leaves the stored listing as it was.
    Object.assign(listing, check({ ...listing, ...(await textsOf(c)) }));
    return done(c, recordOf(listing));
  });

  const markOf = (c: Context) => {
    const { id: userId } = me(c);
    return favorites.findIndex((one) => one.userId === userId && one.listingId === listingOf(c).id);
  };

  api.get('/skills/:id/favorite-status', (c) => done(c, { favorited: markOf(c) >= 0 }));

  api.post('/skills/:id/favorite', (c) => {
    // Looked up before anything changes, so an unknown id ends in a 404 with the count untouched.
    const listing = listingOf(c);
    const place = markOf(c);
    const favorited = place < 0;
    listing.favoriteCount += favorited ? 1 : -1;
    if (favorited) {
      // The 0 covers an empty list, where the next mark gets id 1.
      const id = Math.max(0, ...favorites.map((one) => one.id)) + 1;
      const createdAt = new Date(now()).toISOString();
      favorites.unshift({ id, userId: me(c).id, listingId: listing.id, createdAt });
    } else favorites.splice(place, 1);
    return done(c, null, { favorited });
  });
};
