/*
 * Serves the routes by which an owner lists, opens, controls and closes views of a space's
 * browser. The records and their rules live in browsers; the handlers find a takeover, check its
 * status and change it. A view becomes active when its socket connects with the token from a
 * grant, so control can be taken only after that.
 */
import type { Context, Hono } from 'hono';
import { bodyOf, done, refuse } from '../../answers.ts';
import type { Desk } from '../desk.ts';
import { signInErrand } from './signInErrand.ts';
import { isOpen } from './takeoverRecords.ts';

/** An owner looks at the browser of an AI computer, takes it over and gives it back. */
export function takeovers(api: Hono, desk: Desk) {
  const { browsers, errands, now } = desk.platform;
  errands.push(signInErrand(desk.platform));
  // Looking up goes through browsers.of, which first closes whatever has run out, so the status
  // checks in the handlers see a current status. A takeover of another space is not found.
  const one = (c: Context) =>
    browsers.of(desk.enter(c).id).find(({ takeoverId }) => takeoverId === c.req.param('id')) ??
    refuse(404, 'There is no such view.');

  const base = '/personal-ai/:space/takeovers';
  api.get(base, (c) => done(c, browsers.of(desk.enter(c).id).filter(isOpen).map(record)));

  api.post(`${base}/owner-view`, async (c) => {
    const { id } = desk.enter(c);
    const { siteId } = await bodyOf<{ siteId: string }>(c);
    // Opening an owner view closes the space's other takeovers, which would end the assistant's
    // wait, so an open request of the assistant blocks it.
    const isBusy = browsers.of(id).some((other) => isOpen(other) && other.origin === 'assistant');
    if (isBusy) refuse(409, 'The assistant is waiting for you at its browser.', 'TAKEOVER_BUSY');
    return done(c, record(browsers.grant(browsers.openForOwner(id, siteId))));
  });

  api.get(`${base}/:id`, (c) => done(c, record(one(c))));

  api.post(`${base}/:id/open`, (c) => {
    const takeover = one(c);
    if (!isOpen(takeover)) refuse(409, 'This view is over.');
    return done(c, record(browsers.grant(takeover)));
  });

  api.post(`${base}/:id/control`, (c) => {
    const takeover = one(c);
    if (takeover.status !== 'active') refuse(409, 'This view is not live.');
    Object.assign(takeover, { mode: 'control', controlAt: now() });
    return done(c);
  });

  api.post(`${base}/:id/activity`, (c) => {
    // Moves the start of the five idle minutes after which a view in control mode is ended.
    one(c).lastInputAt = now();
    return done(c);
  });

  for (const [action, status] of [
    ['return', 'returned'],
    ['later', 'later'],
    ['end', 'ended'],
  ] as const) {
    api.post(`${base}/:id/${action}`, (c) => {
      // Closing a takeover that is already over changes nothing, so a repeated call gets the same
      // answer and the first status stays.
      browsers.close(one(c), status);
      return done(c);
    });
  }
}

/** Times travel as texts. */
const record = (takeover: object) =>
  Object.fromEntries(
    Object.entries(takeover).map(([name, value]) => [
      name,
      name.endsWith('At') && typeof value === 'number' ? new Date(value).toISOString() : value,
    ]),
  );
