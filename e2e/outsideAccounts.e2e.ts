import { expect } from 'vitest';
import { browserTest } from './fixture';

browserTest('shipped')(
  'what the owner connects comes to the top, and the keyboard with it',
  async ({ app }) => {
    const { page, platform } = app;
    page.on('dialog', (question) => void question.accept());
    await app.signIn('Mira');
    await page.goto('/team-chat?teamId=11');
    await page.getByRole('button', { name: 'Private channel settings' }).click();
    await page.getByRole('button', { name: 'Connections & accounts' }).click();
    const account = (name: string) => page.getByRole('group', { name, exact: true });
    const hasFocus = (name: string) => account(name).evaluate((row) => row.contains(document.activeElement));

    const consent = page.waitForEvent('popup');
    await account('Notion').getByRole('button').press('Enter');
    await (await consent).getByRole('link', { name: 'Allow' }).click();
    await account('Notion').getByText('Working').waitFor();
    await expect.poll(() => hasFocus('Notion')).toBe(true);

    await account('X').getByRole('button').press('Enter');
    await page.locator('canvas').waitFor();
    const remote = platform.browsers.pageOf(11, 'x');
    for (const key of [0x6d, 0xff09, 0x31, 0xff0d]) remote.key(key);
    await page.getByRole('button', { name: 'Hand back to AI' }).click();
    await account('X').getByText('Signed in').waitFor();
    await expect.poll(() => hasFocus('X')).toBe(true);
    expect(await page.getByRole('heading', { name: 'Connected' }).textContent()).toBe('Connected3');

    await account('X').getByRole('button', { name: 'Sign out' }).press('Enter');
    await account('X').getByText('Signing out…').waitFor();
    await account('X').getByRole('button', { name: 'Sign in on browser' }).waitFor();
  },
);
