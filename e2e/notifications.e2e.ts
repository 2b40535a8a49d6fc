/*
 * Checks the notification list and a conversation as the signed-in Mira. The first two tests write
 * notifications straight into the platform for person 1, act on the page, and then read the
 * platform again to see what the clicks did. The third one measures the layout on a phone.
 */
import { expect } from 'vitest';
import { browserTest, phone } from './fixture';

const test = browserTest('shipped');

test('a notification that loads another page is marked as read on the way', async ({ app }) => {
  const { page, platform } = app;
  await app.signIn('Mira');
  platform.notifications.tell(1, {
    type: 'system',
    title: ['Your wallet has a history', '钱包有历史记录了'],
    message: ['', ''],
    actionUrl: '/wallet#history',
  });
  await page.goto('/notifications');
  await page.getByRole('button', { name: 'Your wallet has a history' }).click();
  await page.waitForURL('**/wallet#history');
  // The list has the newest first, so index 0 is the one told above.
  expect(platform.notifications.of(1)[0]?.isRead).toBe(true);
});

test('a double click on "Next" opens and deletes nothing', async ({ app }) => {
  const { page, platform } = app;
  await app.signIn('Mira');
  // Emptying the list first makes the 45 at the end an exact count.
  platform.notifications.keep(1, []);
  for (let count = 0; count < 45; count += 1) {
    const text = [`News ${count}`, `消息 ${count}`] as const;
    platform.notifications.tell(1, { type: 'system', title: text, message: text, actionUrl: '/wallet' });
  }
  await page.goto('/notifications');
  const next = page.getByRole('button', { name: 'Next' });
  // Comes into sight, and waits until the new page takes presses.
  await next.click({ trial: true });
  const { x, y } = (await next.boundingBox()) ?? { x: 0, y: 0 };
  // Clicks by coordinates, not by locator: the second one has to hit the same spot after the page
  // has jumped to its top, whatever lies there by then.
  await page.mouse.click(x + 20, y + 15);
  await page.waitForFunction(() => window.scrollY === 0);
  await page.mouse.click(x + 20, y + 15);
  await page.getByText('Page 2 of').waitFor();
  // A notification opened by the second click would have led to /wallet, and a deleted one would
  // leave 44.
  expect(new URL(page.url()).pathname).toBe('/notifications');
  expect(platform.notifications.of(1)).toHaveLength(45);
});

test('the text box of a conversation is in sight on a phone', async ({ app }) => {
  const { page } = app;
  await app.signIn('Mira');
  await page.setViewportSize(phone);
  await page.goto('/messages/22');
  const box = await page.getByRole('textbox').boundingBox();
  // If the box is missing, the sum is the full phone height, which is not less than itself, so the
  // check fails.
  expect((box?.y ?? 0) + (box?.height ?? phone.height)).toBeLessThan(phone.height);
});
