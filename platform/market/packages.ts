/*
 * Serves the store of skill packages: visitors list, search and read them, while people who are
 * known to me mark favorites, write reviews and pay for downloads. The handlers share the arrays
 * of skillPackages and change them in place, so the next request sees the change. A route for one
 * package first gets it from packageOf, which refuses what is not offered. The search is
 * registered ahead of the route with :id, because Hono tries routes in that order and would take
 * the word for an id.
 */
import type { Context } from 'hono';
import { pageOf } from '../admin/lists.ts';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import type { createSkillPackages } from './packageRecords.ts';
import type { SkillPackage } from './packageSamples.ts';

type Offer = ReturnType<ReturnType<typeof createSkillPackages>['recordOf']>;

/**
 * A negative result puts the first one ahead: for price_low, 5 - 20 is -15, so the package for 5
 * leads.
 */
const orders: { [sort: string]: (one: Offer, other: Offer) => number } = {
  popular: (one, other) => other.installCount - one.installCount,
  newest: (one, other) => other.createdAt.localeCompare(one.createdAt),
  rating: (one, other) => other.ratingAvg - one.ratingAvg,
  price_low: (one, other) => one.price - other.price,
  price_high: (one, other) => other.price - one.price,
};

/** The store of packages that teach an agent a skill. Visitors may read it. */
export const packageStore: Feature = (api, { me, now, store, wallets, skillPackages }) => {
  const { packages, reviews, favorites, files, recordOf } = skillPackages;
  const base = '/agent-skills-store';

  const isOffered = ({ isPublic, isActive, status }: SkillPackage) =>
    Boolean(isPublic && isActive) && status === 'published';
  const offered = () => packages.filter(isOffered).map(recordOf);
  // An id that is no number becomes NaN, which equals nothing, and ends in the same 404.
  const packageOf = (c: Context) =>
    packages.find((one) => isOffered(one) && one.id === Number(c.req.param('id'))) ??
    refuse(404, 'This package does not exist.');
  // Gives -1 where there is no mark; 0 is a real place, so callers compare with 0 instead of
  // testing for truth.
  const placeOf = (userId: number, packageId: number) =>
    favorites.findIndex((one) => one.userId === userId && one.packageId === packageId);

  api.get(base, (c) => {
    const { category, sort = '' } = c.req.query();
    const found = offered().filter((one) => !category || one.category === category);
    const { rows, pagination } = pageOf(c, found.sort(orders[sort] ?? orders.popular));
    return done(c, { list: rows, total: pagination.total, totalPages: pagination.totalPages });
  });

  api.get(`${base}/search`, (c) => {
    const words = (c.req.query('q') ?? '').toLowerCase();
    const isFound = ({ name, nameEn, shortDescription, description, tags }: Offer) =>
      [name, nameEn, shortDescription, description, ...tags].some((text) =>
        text.toLowerCase().includes(words),
      );
    return done(c, offered().filter(isFound));
  });

  api.get(`${base}/user/favorites`, (c) => {
    const { id } = me(c);
    // Marks on packages that are no longer offered stay stored but are left out here.
    const marked = favorites.flatMap(({ userId, packageId, ...favorite }) => {
      const skill = offered().find((one) => one.id === packageId);
      return userId === id && skill ? { ...favorite, skill } : [];
    });
    return done(c, pageOf(c, marked).rows);
  });

  api.get(`${base}/:id`, (c) => {
    const one = packageOf(c);
    one.viewCount += 1;
    // Only a request with an Authorization header asks me who it is, so visitors without one can
    // read the page too.
    const isFavorited = Boolean(c.req.header('Authorization')) && placeOf(me(c).id, one.id) >= 0;
    return done(c, { ...recordOf(one), isFavorited });
  });

  api.post(`${base}/:id/favorite`, (c) => {
    const [{ id: userId }, { id: packageId }] = [me(c), packageOf(c)];
    const place = placeOf(userId, packageId);
    if (place >= 0) favorites.splice(place, 1);
    else {
      const id = Math.max(0, ...favorites.map((one) => one.id)) + 1;
      favorites.unshift({ id, userId, packageId, createdAt: new Date(now()).toISOString() });
    }
    // The place was looked up before the change, so -1 means that the mark has just been added.
    return done(c, { favorited: place < 0 });
  });

  api.get(`${base}/:id/reviews`, (c) => {
    const { id } = packageOf(c);
    // The id is the place in the list of all reviews, so it has to be given before the filter; new
    // reviews go to the end and leave earlier ids alone.
    const written = reviews
      .map(({ userId, packageId, ...review }, place) => ({
        ...{ ...review, id: place + 1, packageId },
        reviewer: { username: store.people.find((person) => person.id === userId)?.username },
      }))
      .filter(({ packageId }) => packageId === id)
      .sort((one, other) => other.created_at.localeCompare(one.created_at));
    const { rows, pagination } = pageOf(c, written);
    return done(c, { list: rows, total: pagination.total });
  });

  api.post(`${base}/:id/reviews`, async (c) => {
    const [{ id: userId }, { id: packageId }] = [me(c), packageOf(c)];
    const { rating = 0, content = '' } = await bodyOf<{ rating: number; content: string }>(c);
    // Written as a negation so that a rating that can't be compared as a number is refused too.
    if (!(rating >= 1 && rating <= 5)) refuse(400, 'A review has one to five stars.');
    const created_at = new Date(now()).toISOString();
    reviews.push({ packageId, userId, rating, content, isAnonymous: false, created_at });
    return done(c);
  });

  /** Every download of a package with a price is paid. */
  api.get(`${base}/:id/download`, (c) => {
    const [{ id: userId }, one] = [me(c), packageOf(c)];
    // Looked up before the wallet is touched, so a package without a file costs nothing.
    const file = files.get(one.id) ?? refuse(404, 'This package has no file yet.');
    const { available } = wallets.of(userId);
    // A balance equal to the price is enough; with 20 available and a price of 30, the answer
    // names both and nothing is moved.
    if (available < one.price) {
      const data = { needed: one.price, available };
      refuse(402, 'The balance is too small.', 'INSUFFICIENT_BALANCE', { data });
    }
    wallets.move(userId, -one.price, {
      type: 'expense',
      description: `Skill package: ${one.name}`,
      businessType: 'skill_download',
      businessId: one.id,
    });
    one.installCount += 1;
    one.downloadCount += 1;
    // The plain name holds just the id; the second one carries the package's own name,
    // percent-encoded because headers can't hold every character.
    return c.body(file, 200, {
      'Content-Type': 'application/zip',
      'Content-Disposition': `attachment; filename="skill-${one.id}.zip"; filename*=UTF-8''${encodeURIComponent(one.zipName)}.zip`,
    });
  });
};
