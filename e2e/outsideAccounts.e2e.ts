/*
 * Connects outside accounts in the settings of one channel and follows the keyboard focus
 * meanwhile. Both tests sign in first and then call `openAccounts`, which opens the settings and
 * hands back a finder for account rows. The first test goes through a consent popup and a remote
 * browser and expects the focus in the row it began with. The second one provokes errors and
 * checks that neither the message nor the focused element is covered.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { browserTest } from './fixture';

/**
 * Returns a finder instead of fixed rows: each call looks the row up by name, so it still fits
 * after a connected account has moved to the top.
 */
async function openAccounts(page: Page) {
  await page.goto('/team-chat?teamId=11');
  await page.getByRole('button', { name: 'Private channel settings' }).click();
  await page.getByRole('button', { name: 'Connections & accounts' }).click();
  return (name: string) => page.getByRole('group', { name, exact: true });
}

browserTest('shipped')(
  'what the owner connects comes to the top, and the keyboard with it',
  async ({ app }) => {
    const { page, platform } = app;
    // Playwright dismisses the browser's own dialogs unless a listener answers them, and a
    // dismissed question counts as a "no".
    page.on('dialog', (question) => void question.accept());
    await app.signIn('Mira');
    const account = await openAccounts(page);
    // True for focus on anything within the row, since the button that was pressed may be replaced
    // by another.
    const hasFocus = (name: string) => account(name).evaluate((row) => row.contains(document.activeElement));

    // The wait begins before the press and is awaited after it. Begun later, it could miss a popup
    // that opens at once.
    const consent = page.waitForEvent('popup');
    await account('Notion').getByRole('button').press('Enter');
    await (await consent).getByRole('link', { name: 'Allow' }).click();
    await account('Notion').getByText('Working').waitFor();
    await expect.poll(() => hasFocus('Notion')).toBe(true);

    await account('X').getByRole('button').press('Enter');
    await page.locator('canvas').waitFor();
    const remote = platform.browsers.pageOf(11, 'x');
    // These keys go to the remote page directly, without passing through the canvas.
    for (const key of [0x6d, 0xff09, 0x31, 0xff0d]) remote.key(key);
    await page.getByRole('button', { name: 'Hand back to AI' }).click();
    await account('X').getByText('Signed in').waitFor();
    await expect.poll(() => hasFocus('X')).toBe(true);
    // `textContent` joins the parts of the heading without a space, hence "Connected3".
    expect(await page.getByRole('heading', { name: 'Connected' }).textContent()).toBe('Connected3');

    await account('X').getByRole('button', { name: 'Sign out' }).press('Enter');
    await account('X').getByText('Signing out…').waitFor();
    await account('X').getByRole('button', { name: 'Sign in on browser' }).waitFor();
  },
);

browserTest('shipped')(
  'what went wrong is in sight, and what has the keyboard beside it',
  async ({ app }) => {
    const { page } = app;
    await app.signIn('Mira');
    const account = await openAccounts(page);
    /** Nothing lies over the middle of an element. */
    const isInSight = (element: Element) => {
      // An element at left 100 with width 40 is tested at 120. Outside the window
      // `elementFromPoint` gives null, which no element contains, so what is scrolled away counts
      // as hidden too.
      const { left, top, width, height } = element.getBoundingClientRect();
      return element.contains(document.elementFromPoint(left + width / 2, top + height / 2));
    };

    await account('Dropbox').getByRole('button').press('Enter');
    await page.getByText(/^One-click OAuth is not configured/).waitFor();
    // Twelve steps on from the failed row, and each stop has to be uncovered, not just the last.
    for (let row = 0; row < 12; row++) {
      await page.keyboard.press('Tab');
      expect(await page.locator(':focus').evaluate(isInSight)).toBe(true);
    }

    await page.getByRole('button', { name: 'Connect mailbox' }).click();
    await page.getByRole('button', { name: 'App password (Other)' }).click();
    await page.getByLabel('Provider').selectOption('custom');
    await page.getByLabel('Email address').fill('mira@own.test');
    // The password is still empty, so Enter brings up the message about it.
    await page.keyboard.press('Enter');
    expect(await page.getByText('Enter the app password.').evaluate(isInSight)).toBe(true);
  },
);
