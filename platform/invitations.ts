/*
 * Lets the person behind a request join a space by the code of an invitation. An unknown code is
 * refused first, then a used one; otherwise the person's id goes into the memberIds of the space
 * in the shared store.
 */
import { done, refuse } from './answers.ts';
import type { Feature } from './platform.ts';

/** The links by which people join a group: "kite-club" works, "lamp-fair" has had its guest. */
export const invitations: Feature = (api, platform) => {
  const { store } = platform;
  const club = store.addSpace(3, 'Kite club', { description: 'Wind, weather and where to meet' });
  const links = [
    { code: 'kite-club', spaceId: club.id, isUsed: false },
    { code: 'lamp-fair', spaceId: 12, isUsed: true },
  ];

  api.post('/team-invitations/code/:code/join', (c) => {
    const me = platform.me(c);
    const link = links.find(({ code }) => code === c.req.param('code'));
    if (!link) refuse(404, 'This invitation does not exist.');
    if (link.isUsed) refuse(410, 'This invitation has already been used.');
    const space = store.spaces.find(({ id }) => id === link.spaceId);
    // Whoever is a member already isn't added twice, and gets the same answer.
    if (!space?.memberIds.includes(me.id)) space?.memberIds.push(me.id);
    return done(c, { teamId: link.spaceId });
  });
};
