/*
 * Lets operators list, read, edit and delete skill listings. Each route first passes enter, which
 * yields the operator, and the changing routes report what was done through logAndTell. Edits and
 * deletions work in place on the shared listings array and its objects, so code that holds the
 * same references sees them at once.
 */
import { isDeepStrictEqual } from 'node:util';
import type { Context } from 'hono';
import { inPeriod, isFound, pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { isOffered, type Listing } from './listingSamples.ts';

/** Operators correct everybody's skill listings and take them off the market. */
export const listingConsole: Feature = (api, platform) => {
  const { store, listings, now } = platform;

  const enter = (c: Context) => platform.operator(c, 'admin.tasks.read');
  const listingOf = (c: Context) =>
    listings.find(({ id }) => id === Number(c.req.param('id'))) ?? refuse(404, '技能不存在');

  // Returns a copy, so the seller's data does not end up in the stored listing. skillUser is
  // undefined when the seller is not found.
  function recordOf(listing: Listing) {
    const seller = store.people.find(({ id }) => id === listing.userId);
    return { ...listing, skillUser: seller && { username: seller.username, email: seller.email } };
  }

  api.get('/admin/skills', (c) => {
    enter(c);
    const { category } = c.req.query();
    const found = listings.filter(
      (listing) =>
        (!category || listing.category === category) &&
        inPeriod(c, listing.createdAt, now()) &&
        isFound(c, listing.title),
    );
    // The stats count the whole market, whereas total counts what the filters found.
    const active = listings.filter(({ isPublic }) => isPublic).length;
    return done(c, {
      list: pageOf(c, found).rows.map(recordOf),
      total: found.length,
      stats: { total: listings.length, active, paused: listings.length - active },
    });
  });

  api.get('/admin/skills/:id', (c) => {
    enter(c);
    return done(c, recordOf(listingOf(c)));
  });

  api.put('/admin/skills/:id', async (c) => {
    const operator = enter(c);
    const listing = listingOf(c);
    // Identity, owner, counters and creation date are taken out of the body, so an edit cannot
    // change them.
    const { id, userId, viewCount, favoriteCount, createdAt, ...texts } = await bodyOf<Listing>(c);
    // recordOf adds skillUser to what clients receive; if they send the record back, it must not
    // be stored with the listing.
    const { skillUser: _, ...changes } = texts as typeof texts & { skillUser?: unknown };
    const { title = listing.title, price = listing.price, slaDays = listing.slaDays } = changes;
    if (!title) refuse(400, '请填写技能标题');
    // Numbers may come as they were typed.
    const edited = { ...listing, ...changes, price: Number(price), slaDays: Number(slaDays) || null };
    // Batches name those, too, that stand so already.
    if (isDeepStrictEqual(edited, listing)) return done(c, recordOf(listing));
    // Has to be worked out before the assignment below, after which both sides would be equal.
    const isMoved = isOffered(edited) !== isOffered(listing);
    Object.assign(listing, edited, { updatedAt: new Date(now()).toISOString() });
    // The listing already has its new values here, so isOffered tells the direction: 'show' if it
    // is offered now, 'hide' if not. Other edits are logged as 'update'.
    const change = isMoved ? (isOffered(listing) ? 'show' : 'hide') : 'update';
    platform.logAndTell(operator, `skill.${change}`, ['skill', listing.id]);
    return done(c, recordOf(listing));
  });

  api.delete('/admin/skills/:id', (c) => {
    const operator = enter(c);
    const listing = listingOf(c);
    platform.logAndTell(operator, 'skill.delete', ['skill', listing.id]);
    // splice keeps the same array, which others may hold. Existing orders carry their own seller
    // id and fall back to a general title.
    listings.splice(listings.indexOf(listing), 1);
    return done(c);
  });
};
