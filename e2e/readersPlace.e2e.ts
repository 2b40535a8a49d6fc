import { expect } from 'vitest';
import { browserTest, phone, touch } from './fixture';

browserTest('full')('whoever goes back finds their place in a list that comes late', async ({ app }) => {
  const visitor = await app.visitor(phone, touch);
  const page = await visitor.newPage();
  const tasks = page.getByRole('main').locator('a[href^="/tasks/"]');
  const place = () => page.evaluate(() => Math.round(window.scrollY));
  const goBack = async () => {
    app.next('GET /tasks', { delay: 1000 });
    await page.goBack();
    await expect.poll(() => tasks.count()).toBe(0);
  };

  await page.goto('/tasks');
  await tasks.nth(8).scrollIntoViewIfNeeded();
  const left = await place();
  expect(left).toBeGreaterThan(1000);
  await tasks.nth(8).tap();
  await page.waitForURL('**/tasks/*');
  expect(await place(), 'a new page begins at its top').toBe(0);
  await goBack();
  await expect.poll(place).toBe(left);

  await page.goForward();
  await page.waitForLoadState('networkidle');
  await goBack();
  await page.mouse.wheel(0, 300);
  await expect.poll(place).toBe(300);
  await tasks.first().waitFor();
  await page.waitForTimeout(300);
  expect(await place(), 'who scrolls meanwhile stays there').toBe(300);
});
