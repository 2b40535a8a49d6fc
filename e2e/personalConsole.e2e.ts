/*
 * Checks the personal console in two settings. On a phone its navigation sits in a drawer, which
 * is opened again and again and has to close by Escape, by choosing an entry, by going back and by
 * widening the window. The second test adds and removes a custom model by keyboard alone and
 * follows where the focus goes.
 */
import { expect } from 'vitest';
import { browserTest } from './fixture';

browserTest('shipped')('on a phone the console is found behind a button', async ({ app }) => {
  const { page } = app;
  let questions = 0;
  // Registered before the first page load, so that the count covers the whole visit.
  page.on('request', (request) => {
    if (request.url().endsWith('/personal-ai/availability')) questions += 1;
  });
  await page.setViewportSize({ width: 390, height: 844 });
  await app.signIn('Mira');
  await page.goto('/dashboard?tab=spaces&x=1');
  // The address with tab=spaces is led on to /my-weni with mode=plugin, and the unrelated x=1 has
  // to survive that.
  await page.waitForURL('**/my-weni?x=1&mode=plugin');

  const menu = page.getByRole('button', { name: 'Open navigation menu' });
  const drawer = page.getByRole('dialog');
  const hasFocus = (locator: typeof menu) =>
    locator.evaluate((element) => element === document.activeElement);
  await menu.click();
  // Enough steps to run past the end of the drawer if it did not hold the focus.
  for (let press = 0; press < 12; press += 1) await page.keyboard.press('Tab');
  expect(await drawer.evaluate((element) => element.contains(document.activeElement))).toBe(true);
  await page.keyboard.press('Escape');
  await drawer.waitFor({ state: 'detached' });
  expect(await hasFocus(menu)).toBe(true);

  await menu.click();
  await drawer.getByRole('button', { name: 'Plans & usage' }).click();
  await page.waitForURL('**/dashboard?x=1&tab=usage');
  await drawer.waitFor({ state: 'detached' });
  await menu.click();
  // The drawer is open when the history moves, so it has to close without a press of its own.
  await page.goBack();
  await drawer.waitFor({ state: 'detached' });
  await page.goForward();
  await page.waitForURL('**/dashboard?x=1&tab=usage');
  await menu.click();
  await page.setViewportSize({ width: 1280, height: 800 });
  await drawer.waitFor({ state: 'detached' });
  // An open drawer may stop the page behind it from scrolling. A drawer that vanishes through
  // resizing has to lift that as well.
  expect(await page.evaluate(() => getComputedStyle(document.body).overflow)).toBe('visible');
  expect(questions, 'one question while the console stays open').toBe(1);
});

browserTest('shipped')(
  'an own key opens on the AI computer, and the keyboard stays with it',
  async ({ app }) => {
    const { page } = app;
    page.on('dialog', (question) => void question.accept());
    await app.signIn('Mira');
    await page.goto('/dashboard?tab=usage');
    const image = page.getByRole('listitem').filter({ has: page.getByRole('heading', { name: 'Image' }) });
    const focused = () => page.evaluate(() => document.activeElement?.textContent);

    await image.getByRole('button', { name: 'Add custom model' }).press('Enter');
    await page.getByLabel('API Key').fill('sk-zürich');
    await page.getByLabel('API Key').press('Enter');
    await image.getByText('Working').waitFor();
    // Read at once, without polling: the focus must already be on "Change" when "Working" appears.
    // After the removal below it may take a moment.
    expect(await focused()).toBe('Change');
    await image.getByRole('button', { name: 'Remove' }).press('Enter');
    await image.getByRole('button', { name: 'Add custom model' }).waitFor();
    await expect.poll(focused).toBe('Add custom model');
  },
);
