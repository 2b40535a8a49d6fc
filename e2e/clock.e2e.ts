/*
 * Sends a message from a page whose clock is three hours off and checks that the message appears
 * once.
 */
import { expect } from 'vitest';
import { browserTest, desktop } from './fixture';

const HOUR = 3_600_000;

browserTest('shipped').for([
  [3, 'America/Los_Angeles'],
  [-3, 'Asia/Shanghai'],
] as const)('a clock that is %i hours off in %s changes nothing', async ([hours, timezoneId], { app }) => {
  const context = await app.visitor(desktop, { timezoneId });
  // Installed before the context has a page, so the program starts with the shifted time: -3 hours
  // are -10,800,000 ms.
  await context.clock.install({ time: Date.now() + hours * HOUR });
  const page = await context.newPage();
  await app.signIn('Mira', page);
  const box = page.getByRole('textbox');
  await box.fill('/skill ');
  await page.getByRole('option').first().waitFor();
  await box.fill('One more lamp');
  await box.press('Enter');
  await page.getByRole('button', { name: 'Recall message' }).waitFor();
  expect(await page.getByRole('button', { name: 'Recall message' }).count()).toBe(1);
});
