import { bodyOf, done } from './answers.ts';
import type { Feature } from './platform.ts';

/** What the developer of an agent account reads and writes besides its settings. */
export const agentAccount: Feature = (api, platform) => {
  api.get('/agent/config', (c) => {
    const { agentId } = platform.me(c);
    return done(c, agentId ? { apiKey: `ak_${agentId}_5f2c9e0b7d` } : {});
  });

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
