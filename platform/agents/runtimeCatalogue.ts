/*
 * Answers the owner of a private channel with the tools and skills of its assistant. Each list
 * goes out as a snapshot with a `revision`, a digest of its items, and the detail of a single
 * skill is only given to a caller who sends the current revision back. Skills are put together
 * anew on each request from the samples in the owner's language and the channel's shelf, so an
 * installation changes the revision.
 */
import { createHash } from 'node:crypto';
import type { Context } from 'hono';
import { done, refuse } from '../answers.ts';
import { reportTime } from '../assistant/ownerWishes.ts';
import type { Feature } from '../context.ts';
import type { Space } from '../store.ts';
import { type Item, skill, skillSamples, toolSamples } from './runtimeCatalogueSamples.ts';

const hour = 3_600_000;

/** What assistants can use. A runtime of the user's own reports it once an hour, so that its report grows old. */
export const runtimeCatalogue: Feature = (api, { enter, store, skillShelves, now }) => {
  const languageOf = ({ ownerId }: Space) => store.people.find(({ id }) => id === ownerId)?.language ?? 'en';

  function enterOwn(c: Context) {
    const { me, space } = enter(c);
    if (space.conversationMode !== 'private_agent') refuse(404, 'This channel does not exist.');
    return space.ownerId === me.id ? space : refuse(403, 'Only the owner may see this.');
  }

  // The digest covers the JSON text, so the order of items and of their fields counts too.
  const revisionOf = (items: readonly Item[]) =>
    createHash('sha256').update(JSON.stringify(items)).digest('hex');

  const snapshot = (space: Space, items: readonly Item[]) => ({
    items,
    revision: revisionOf(items),
    observedAt:
      space.runtimeKind === 'plugin'
        ? new Date(Math.floor(now() / hour) * hour).toISOString()
        : reportTime(space, now()),
    stale: false,
    status: 'synced',
  });

  const skillsOf = (space: Space) => [
    ...skillSamples[languageOf(space)],
    ...skillShelves
      .of(space)
      .skills.map(({ slug, name, summary = '' }) => skill('managed', slug, name, summary)),
  ];
  const base = '/private-agent-channels/:space/openclaw';

  api.get(`${base}/tools`, (c) => done(c, snapshot(enterOwn(c), toolSamples)));

  api.get(`${base}/skills`, (c) => {
    const space = enterOwn(c);
    const items = skillsOf(space).map(({ body, ...item }) => item);
    return done(c, snapshot(space, items));
  });

  api.get(`${base}/skills/:skill`, (c) => {
    const skills = skillsOf(enterOwn(c));
    // The body has to be left out exactly as in the list route, or the two revisions would never
    // match.
    const revision = revisionOf(skills.map(({ body, ...item }) => item));
    if (c.req.query('revision') !== revision) refuse(409, 'The list has changed.');
    const { body } =
      skills.find(({ id }) => id === c.req.param('skill')) ?? refuse(404, 'There is no such skill.');
    return done(c, { revision, detail: body ? { status: 'ready', body } : { status: 'withheld' } });
  });
};
