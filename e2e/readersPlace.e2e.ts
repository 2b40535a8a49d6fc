/*
 * Checks where the reader and the keyboard stand after moving between or within pages. The first
 * test compares scroll positions when going back to a list whose answer is held up. The others
 * follow section links, the heading that gets the focus after a link, and the next Tab after a
 * focused button is removed. Many checks poll, because scrolling and focus settle after the
 * navigation itself.
 */
import { expect } from 'vitest';
import { browserTest, phone, touch } from './fixture';

browserTest('full')('whoever goes back finds their place in a list that comes late', async ({ app }) => {
  const visitor = await app.visitor(phone, touch);
  const page = await visitor.newPage();
  const tasks = page.getByRole('main').locator('a[href^="/tasks/"]');
  const place = () => page.evaluate(() => Math.round(window.scrollY));
  // The answer is delayed by a second before going back, and seeing no tasks proves that the page
  // is shown without its list. Otherwise the place could be right merely because the list was
  // already there.
  const goBack = async () => {
    app.next('GET /tasks', { delay: 1000 });
    await page.goBack();
    await expect.poll(() => tasks.count()).toBe(0);
  };

  await page.goto('/tasks');
  await tasks.nth(8).scrollIntoViewIfNeeded();
  const left = await place();
  // A place near the top could be reached without any restoring, so the test insists on a distant
  // one.
  expect(left).toBeGreaterThan(1000);
  await tasks.nth(8).tap();
  await page.waitForURL('**/tasks/*');
  expect(await place(), 'a new page begins at its top').toBe(0);
  await goBack();
  await expect.poll(place).toBe(left);

  await page.goForward();
  await page.waitForLoadState('networkidle');
  await goBack();
  // The reader scrolls while the list is still missing. When it arrives, the page must stay at 300
  // and not jump to `left`.
  await page.mouse.wheel(0, 300);
  await expect.poll(place).toBe(300);
  await tasks.first().waitFor();
  await page.waitForTimeout(300);
  expect(await place(), 'who scrolls meanwhile stays there').toBe(300);
});

browserTest('shipped')('a link to a section of the page leads there each time', async ({ app }) => {
  const { page } = app;
  await page.goto('/terms');
  const links = page.getByRole('navigation', { name: 'On this page' }).getByRole('link');
  // Section 2 comes twice, so a link has to work for a section that was visited before.
  for (const index of [2, 3, 2]) {
    // Moves away from the last section, so that each click has to scroll by itself.
    await page.evaluate(() => window.scrollTo(0, 150));
    // Two presses in the same place would be a double click.
    await page.waitForTimeout(500);
    const link = links.nth(index);
    const section = page.getByRole('heading', { name: (await link.textContent()) ?? '' });
    await link.click();
    await expect.poll(async () => (await section.boundingBox())?.y).toBeLessThan(200);
  }
});

browserTest('shipped')(
  'a link takes the keyboard to the heading of its page, wherever it stands',
  async ({ app }) => {
    const { page } = app;
    await page.goto('/guide');
    // Gives undefined when the focus is outside an h1, as it is when nothing has been focused.
    const heading = () => page.evaluate(() => document.activeElement?.closest('h1')?.textContent);
    for (const [name, title] of [
      ['Privacy', 'Your AI. Your information.'],
      ['Guide', 'Make your AI feel like yours'],
    ] as const) {
      await page.getByRole('link', { name, exact: true }).last().press('Enter');
      await expect.poll(heading).toBe(title);
    }
    await page.goBack();
    await page.getByRole('heading', { name: 'Your AI. Your information.' }).waitFor();
    await page.waitForTimeout(300);
    // Going back is no press on a link, so the focus must not be pulled to the heading.
    expect(await heading()).toBeUndefined();
  },
);

browserTest('shipped')('the keyboard goes on at what is visible, also in Safari 16', async ({ app }) => {
  const { page } = app;
  // Init scripts run before those of the page, so the program never sees this function and has to
  // judge visibility by other means.
  await page.addInitScript(() => Reflect.deleteProperty(Element.prototype, 'checkVisibility'));
  await app.signIn('Mira');
  await page.goto('/profile');
  const button = page.getByRole('button', { name: 'Change avatar' });
  await button.focus();
  // A hidden file input stands behind it.
  await button.evaluate((element) => element.remove());
  await page.keyboard.press('Tab');
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe('Edit profile');
});
