/*
 * Reads and changes the settings that are kept for the computer of a space; the handlers write
 * into the kept object itself, so a change holds without being stored again.
 */
import type { Context } from 'hono';
import { bodyOf, done } from '../answers.ts';
import type { Feature } from '../context.ts';

/** The settings of an AI computer, each with an address of its own for changes. */
export const vmSettings: Feature = (api, platform) => {
  const settingsOf = (c: Context) => platform.vmSettings.of(platform.enterComputer(c));

  api.get('/personal-ai/:space/settings', (c) => done(c, settingsOf(c)));

  for (const [address, name] of [
    ['proactive', 'proactiveEnabled'],
    ['guardian-auto-approval', 'guardianAutoApprovalEnabled'],
  ] as const) {
    api.put(`/personal-ai/:space/${address}`, async (c) => {
      const settings = settingsOf(c);
      // Anything but a real `true` switches it off, a missing field included.
      settings[name] = (await bodyOf<{ enabled: boolean }>(c)).enabled === true;
      return done(c, { [name]: settings[name] });
    });
  }

  api.put('/personal-ai/:space/ui-dismissals', async (c) => {
    // Merges, so earlier dismissals stay unless named again.
    Object.assign(settingsOf(c).uiDismissals, await bodyOf(c));
    return done(c);
  });
};
