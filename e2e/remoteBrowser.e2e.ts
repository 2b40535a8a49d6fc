import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { browserTest, phone, touch } from './fixture';

const test = browserTest('parts');

const openView = async (page: Page) => {
  await page.goto('/e2e/parts.html');
  await page.getByRole('button', { name: 'View AI browser' }).click();
  await page.getByRole('dialog').locator('canvas').waitFor();
};

/** A place of the remote page, as the viewer shows it. */
async function placeOf(page: Page, x: number, y: number) {
  const canvas = page.getByRole('dialog').locator('canvas');
  const box = await canvas.boundingBox();
  const width = await canvas.evaluate((element: HTMLCanvasElement) => element.width);
  if (!box) throw new Error('There is no picture.');
  const scale = box.width / width;
  return [box.x + x * scale, box.y + y * scale] as const;
}

/** How many colours the picture has. */
const colours = (page: Page) =>
  page
    .getByRole('dialog')
    .locator('canvas')
    .evaluate((canvas: HTMLCanvasElement) => {
      const { data } = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height) ?? {};
      return new Set(new Uint32Array(data?.buffer ?? new ArrayBuffer(0))).size;
    });

test('the owner signs in with pointer and keys, which all belong to the remote browser', async ({ app }) => {
  const { page, platform } = app;
  const remote = platform.browsers.pageOf(11);
  await app.signIn('Mira');
  await openView(page);
  await expect.poll(() => colours(page)).toBeGreaterThan(10);

  // Whoever only looks on changes nothing.
  const email = await placeOf(page, 500, 240);
  await page.mouse.click(...email);
  await page.keyboard.type('nobody');
  await page.getByRole('button', { name: 'Take control' }).click();
  await page.getByRole('button', { name: 'Hand back to AI' }).waitFor();
  await page.mouse.click(...email);
  await page.keyboard.type('mira@lumen.example');
  await page.keyboard.press('Tab');
  await page.keyboard.type('wrong');
  await page.keyboard.press('Escape');
  await page.keyboard.type('sesame');
  await expect.poll(() => remote.fields).toEqual({ email: 'mira@lumen.example', password: 'sesame' });
  await page.mouse.click(...(await placeOf(page, 500, 400)));
  await expect.poll(remote.isSignedIn).toBe(true);

  // The keyboard alone leads out as well, and in again.
  await page.keyboard.press('F6');
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(platform.browsers.of(11).map(({ status }) => status)).toEqual(['returned']);
});

test('on a phone the keys of its keyboard arrive one by one', async ({ app }) => {
  const page = await (await app.visitor(phone, touch)).newPage();
  const remote = app.platform.browsers.pageOf(11);
  await app.signIn('Mira', page);
  await openView(page);
  await page.getByRole('button', { name: 'Take control' }).tap();
  await page.getByRole('button', { name: 'Keyboard' }).tap();
  // An on-screen keyboard names no keys: it changes the field.
  await page.keyboard.insertText('mirax');
  await page.evaluate(() => document.execCommand('delete'));
  await page.keyboard.insertText('@中.example');
  await page.getByRole('button', { name: 'Enter' }).tap();
  await expect.poll(() => remote.fields.email).toBe('mira@中.example');
  await page.getByRole('button', { name: 'Keyboard' }).tap();
  await page.getByText('Close to end viewing').waitFor();

  // The assistant comes to a step that needs its owner: the viewer goes on with that.
  app.platform.browsers.askForOwner(11, 'login');
  await page.getByText('Enter codes here').waitFor();
  await expect
    .poll(() => app.platform.browsers.of(11).map(({ status }) => status))
    .toEqual(['ended', 'active']);
});

test('a page that is closed ends its view, once', async ({ app }) => {
  await app.signIn('Mira');
  await openView(app.page);
  await app.page.goto('about:blank');
  const ends = () => app.requests.filter((address) => address.endsWith('/end')).length;
  await expect.poll(ends).toBe(1);
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(ends()).toBe(1);
});
