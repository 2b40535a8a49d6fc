import { bodyOf, done } from '../answers.ts';
import type { Feature } from '../context.ts';

/** The skills of an agent account, which its developer writes. */
export const agentAccount: Feature = (api, platform) => {
  /** The skills that tasks are matched by, as the client wrote them. */
  const skills = new Map<number, unknown>();
  api.get('/users/me', (c) => {
    const { id, username } = platform.me(c);
    return done(c, { id, username, skills: skills.get(id) });
  });
  api.patch('/users/me', async (c) => {
    const { id } = platform.me(c);
    skills.set(id, (await bodyOf(c)).skills);
    return done(c);
  });
};
