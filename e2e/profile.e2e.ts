/*
 * Takes a picture from the file chooser through cropping to the saved avatar, then saves the
 * profile again without touching it. The two helpers run inside the page, one drawing the source
 * picture and one measuring the result, while the stored avatar is read from the platform.
 */
import { expect } from 'vitest';
import { browserTest } from './fixture';

const test = browserTest('shipped');

/** A picture twice as wide as high, as the browser encodes it. */
function widePicture() {
  const canvas = document.createElement('canvas');
  canvas.width = 800;
  canvas.height = 400;
  // A data URL reads "data:image/png;base64,…", and what follows the comma is the encoded picture
  // that `Buffer.from` takes.
  return canvas.toDataURL('image/png').split(',')[1] ?? '';
}

async function sizeOf(address: string) {
  const image = new Image();
  image.src = address;
  // Before decoding has finished, the natural sizes may still be 0.
  await image.decode();
  return [image.naturalWidth, image.naturalHeight];
}

test('a square of a wide picture becomes the avatar, and a later save keeps it', async ({ app }) => {
  const { page } = app;
  await app.signIn('Mira');
  await page.goto('/profile');
  const picked = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'Change avatar' }).click();
  const buffer = Buffer.from(await page.evaluate(widePicture), 'base64');
  await (await picked).setFiles({ name: 'wide.png', mimeType: 'image/png', buffer });

  const upload = page.getByRole('button', { name: 'Upload' });
  await upload.waitFor();
  // "Upload" is disabled until the selection has been moved. The arrow key does that, and the
  // later click waits for the button to be enabled.
  expect(await upload.isDisabled()).toBe(true);
  await page.locator('.ReactCrop__crop-selection').press('ArrowRight');
  await upload.click();
  await page.getByText('Avatar updated.').waitFor();

  const avatar = () => app.platform.store.people[0]?.avatar ?? '';
  const saved = avatar();
  expect(saved).toMatch(/^data:image\/jpeg/);
  const [width, height] = await page.evaluate(sizeOf, saved);
  expect(width).toBeGreaterThan(50);
  // The source is 800 by 400, so equal sides prove that it was cropped.
  expect(width).toBe(height);

  await page.getByRole('button', { name: 'Edit profile' }).click();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await page.getByText('Profile updated.').waitFor();
  expect(avatar()).toBe(saved);
});
