/*
 * Keeps in memory which user a phone belongs to, and the results that devices send for their jobs.
 */
import { bodyOf, done } from '../answers.ts';
import type { Feature } from '../context.ts';

/** Phones that get pushes, and what devices answered to their jobs. */
export const devices: Feature = (api, platform) => {
  // From the device token to the user's id. A token registered again moves to the user who
  // registers it.
  const phones = new Map<string, number>();

  api.post('/push/devices', async (c) => {
    const { id } = platform.me(c);
    const { deviceToken = '' } = await bodyOf<{ deviceToken: string }>(c);
    phones.set(deviceToken, id);
    return done(c);
  });

  api.delete('/push/devices', async (c) => {
    platform.me(c);
    const { deviceToken = '' } = await bodyOf<{ deviceToken: string }>(c);
    phones.delete(deviceToken);
    return done(c);
  });

  api.post('/device-nodes/jobs/:id/result', async (c) => {
    platform.me(c);
    // A second result for the same job replaces the first.
    platform.deviceJobResults[c.req.param('id')] = await bodyOf(c);
    return done(c);
  });
};
