/*
 * Drives the viewer through which an owner sees and steers the assistant's remote browser. Input
 * goes in at the page, by mouse, keys or touch, and is checked at the far end in the fields that
 * `platform.browsers` holds for space 11. `placeOf` turns remote coordinates into window
 * coordinates, so clicks hit the same form whatever the size of the picture. The tests cover a
 * requested sign-in, typing that must not leak into the chat, a phone keyboard, and an owner who
 * just watches.
 */
import type { Page } from 'playwright-core';
import { expect, vi } from 'vitest';
import { browserTest, phone, touch } from './fixture';

const test = browserTest('shipped');

const picture = (page: Page) => page.getByRole('dialog').locator('canvas');

/** Opens the owner's own view. */
async function openView(page: Page) {
  await page.getByRole('button', { name: 'Weni: quick actions' }).click();
  await page.getByRole('button', { name: 'View AI browser' }).click();
  await picture(page).waitFor();
}

/** A place of the remote page, as the viewer shows it. */
async function placeOf(page: Page, x: number, y: number) {
  const canvas = picture(page);
  const box = await canvas.boundingBox();
  const width = await canvas.evaluate((element: HTMLCanvasElement) => element.width);
  if (!box) throw new Error('There is no picture.');
  // If a canvas 1000 wide is shown 500 wide, the scale is 0.5 and the remote place 500, 240 lies
  // 250, 120 from its corner. One scale serves both directions, so the picture has to keep its
  // proportions.
  const scale = box.width / width;
  return [box.x + x * scale, box.y + y * scale] as const;
}

/** How many colours the picture has. */
const colours = (page: Page) =>
  picture(page).evaluate((canvas: HTMLCanvasElement) => {
    const { data } = canvas.getContext('2d')?.getImageData(0, 0, canvas.width, canvas.height) ?? {};
    // Each pixel has four bytes, read here as one number, and the set keeps the different ones. A
    // blank canvas gives 1, and no data gives 0.
    return new Set(new Uint32Array(data?.buffer ?? new ArrayBuffer(0))).size;
  });

test('the owner signs in for the assistant with pointer and keys, and the run goes on', async ({ app }) => {
  const { page, platform } = app;
  await app.signIn('Mira');
  await page.getByRole('textbox').fill('Sign in to Lumen and read my orders');
  await page.getByRole('textbox').press('Enter');
  const request = page.getByRole('region', { name: 'Browser handover requests' });
  await request.getByText('Your AI needs you: Login').waitFor();
  await request.getByRole('button', { name: 'Open browser' }).click();
  await picture(page).waitFor();
  // A blank picture has one colour, so this waits for real content before anything is clicked.
  await expect.poll(() => colours(page)).toBeGreaterThan(10);

  // Every key belongs to the remote browser.
  const remote = platform.browsers.pageOf(11);
  // The spy still calls the real method. A double click and a single one have to arrive as three
  // presses, none being dropped as accidental.
  const presses = vi.spyOn(remote, 'press');
  await page.mouse.dblclick(...(await placeOf(page, 500, 240)));
  await page.mouse.click(...(await placeOf(page, 500, 240)));
  await expect.poll(() => presses.mock.calls.length).toBe(3);
  await page.keyboard.type('mira@lumen.example');
  await page.keyboard.press('Tab');
  await page.keyboard.type('wrong');
  // The four letters of "held" give four key events without a release, hence the four blanks after
  // "wrong".
  for (const _ of 'held') await page.keyboard.down(' ');
  await page.keyboard.up(' ');
  await expect.poll(() => remote.fields.password).toBe('wrong    ');
  // Escape goes to the remote page, where it empties the field, and does not close the viewer.
  // That is why "sesame" stands alone afterwards.
  await page.keyboard.press('Escape');
  await page.keyboard.type('sesame');
  await expect.poll(() => remote.fields).toEqual({ email: 'mira@lumen.example', password: 'sesame' });
  await page.mouse.click(...(await placeOf(page, 500, 400)));
  await expect.poll(remote.isSignedIn).toBe(true);

  // The keyboard alone leads out as well, and in again.
  await page.keyboard.press('F6');
  // Earlier, Tab moved between the remote fields. After F6 it moves among the viewer's own
  // controls, and Enter closes the dialog.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await request.waitFor({ state: 'detached' });
  await page.getByText('Signed in, reading your orders').last().waitFor();
  // The single handover ends as "returned", which lets the assistant go on.
  expect(platform.browsers.of(11).map(({ status }) => status)).toEqual(['returned']);
});

test('what is typed for the remote browser reaches nothing else, whatever covers or closes it', async ({
  app,
}) => {
  const { page, platform } = app;
  await app.signIn('Mira');
  const text = page.locator('textarea');
  const ask = () => platform.browsers.askForOwner(11, 'login');
  const open = async () => {
    await page.getByRole('button', { name: 'Open browser' }).click();
    await picture(page).waitFor();
    await page.mouse.click(...(await placeOf(page, 500, 240)));
    // The chat below may wish for the keyboard at any time.
    await text.evaluate((box) => box.focus());
    await page.keyboard.type('hunter2');
  };
  // The request has to exist before `open`, which presses the button it brings up. Its handle is
  // kept to let it expire later.
  const first = ask();
  await open();
  await expect.poll(() => platform.browsers.pageOf(11).fields.email).toBe('hunter2');
  platform.browsers.close(first, 'expired');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // The dialog closed in the midst of typing, so the rest of a password must not land in the
  // chat's text box.
  await page.keyboard.type('hunter2');
  expect(await text.inputValue()).toBe('');
});

test('on a phone the keys of its keyboard arrive one by one', async ({ app }) => {
  const page = await (await app.visitor(phone, touch)).newPage();
  const remote = app.platform.browsers.pageOf(11);
  await app.signIn('Mira', page);
  await page.getByRole('button', { name: 'AI profile & quota' }).tap();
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

test('an owner who only looks on changes nothing, and closing the page ends the view, once', async ({
  app,
}) => {
  const { page, platform, requests } = app;
  const remote = platform.browsers.pageOf(11);
  await app.signIn('Mira');
  await openView(page);
  await expect.poll(() => colours(page)).toBeGreaterThan(10);
  // "Take control" was not pressed, so neither this click nor the text may reach the remote field.
  await page.mouse.click(...(await placeOf(page, 500, 240)));
  await page.keyboard.type('nobody');
  await page.goto('about:blank');
  const ends = () => requests.filter((address) => address.endsWith('/end')).length;
  await expect.poll(ends).toBe(1);
  // Leaves time for a late second request, which a check made right after the first would miss.
  await new Promise((resolve) => setTimeout(resolve, 500));
  expect(ends()).toBe(1);
  expect(remote.fields.email).toBe('');
});
