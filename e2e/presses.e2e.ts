/*
 * Checks what presses do when they come twice, are held, or take away the very control that was
 * pressed. Results are read in two places: the `requests` the app has sent, and the platform's own
 * lists. The helpers make the awkward input, a held key and two quick taps, while a debugging
 * session stands in for a screen reader, whose focus and clicks come without real key or pointer
 * events. Pauses between presses matter: they part a deliberate second press from an accidental
 * one.
 */
import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import { bothBrowsersTest, browserTest, phone, touch } from './fixture';

const test = browserTest('shipped');

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function hold(page: Page, key: string) {
  // Playwright reports a repeated `down` without an `up` as auto-repeat, so this is one long press
  // and not twenty.
  for (let time = 0; time < 20; time += 1) await page.keyboard.down(key);
  await page.keyboard.up(key);
}

/** Two taps of a finger, of which the browser makes no double click. */
async function tapTwice(page: Page, control: Locator) {
  // Both points count from the control's top left corner in the window, so it has to be in view
  // already. The second tap lands 6 pixels right of the first and 4 below it.
  const { x, y } = await control.evaluate((element) => element.getBoundingClientRect());
  await page.touchscreen.tap(x + 12, y + 12);
  await page.touchscreen.tap(x + 18, y + 16);
}

test('one press does one thing: a double click, two taps and a held key as well', async ({ app }) => {
  const { page, requests } = app;
  const count = (request: RegExp) => requests.filter((one) => request.test(one)).length;
  await app.signIn('Mira');

  // "Stop" stands where "Send" was.
  await page.getByRole('textbox').fill('Please plan a quiet evening');
  await button(page, 'Send').dblclick();
  await page.getByText('Looking at your calendar').last().waitFor();
  // A second click that reached "Stop" would have sent a request ending in "cancel".
  expect(count(/cancel$/)).toBe(0);

  await page.goto('/withdraw');
  await button(page, 'Add account').click();
  // The label presses its field with a click of its own. Who unticks a box at once is heard.
  const label = page.getByText('Set as default withdrawal account');
  const box = page.getByLabel('Set as default withdrawal account');
  await label.click();
  expect(await box.isChecked()).toBe(true);
  await label.click();
  expect(await box.isChecked()).toBe(false);

  await page.goto('/my-agents');
  await button(page, 'Unbind').first().focus();
  // The first key event opens the question, and the repeats that follow must not answer it.
  await hold(page, 'Enter');
  const question = page.getByRole('alertdialog');
  await question.getByText('Unbind this agent?').waitFor();
  await page.waitForTimeout(500);
  // After the pause this counts as a new press and confirms. Its repeats must not send a second
  // DELETE.
  await hold(page, 'Enter');
  await page.getByText('Unbound.').waitFor();
  expect(count(/^DELETE \/agent-binding/)).toBe(1);

  // Tapping needs a browser context with touch, so the phone is a visitor of its own and signs in
  // separately.
  const phonePage = await (await app.visitor(phone, touch)).newPage();
  await app.signIn('Mira', phonePage);
  const menu = button(phonePage, 'More / Attach');
  await menu.waitFor();
  await tapTwice(phonePage, menu);
  await phonePage.getByRole('menuitem').first().waitFor();
  // Had the second tap counted, it would have closed the menu again.
  expect(await menu.getAttribute('aria-expanded')).toBe('true');
});

bothBrowsersTest('shipped')(
  'what a press takes away leaves no button to the next blank, or to a second Enter',
  async ({ app }) => {
    const { page, platform } = app;
    await app.signIn('Mira');
    platform.notifications.keep(1, []);
    for (const title of ['A', 'B', 'C', 'D', 'E'])
      platform.notifications.tell(1, { type: 'system', title: [title, title], message: ['', ''] });
    const left = () => platform.notifications.of(1).map(({ title }) => title);
    await page.goto('/notifications');
    // The function runs in the page and cannot see outer variables, so the title is handed over as
    // an argument. It looks for the list item around the focus and compares its heading.
    const hasKeyboard = (title: string) =>
      page.waitForFunction(
        (wanted) => document.activeElement?.closest('li')?.querySelector('h3')?.textContent === wanted,
        title,
      );

    // The newest stands first: E, D, C, B, A. Index 1 deletes D, and the blank that follows must
    // delete nothing. Tab then goes on from the gap to C, and Enter deletes it. With the focus at
    // B, the next Enter and blank come too soon to count, which leaves E, B, A.
    await button(page, 'Delete notification').nth(1).click();
    await page.getByText('4 notifications').waitFor();
    await page.waitForTimeout(300);
    await page.keyboard.press(' ');
    await page.keyboard.press('Tab');
    await hasKeyboard('C');
    await page.keyboard.press('Enter');
    await hasKeyboard('B');
    await page.keyboard.press('Enter');
    await page.keyboard.press(' ');
    await page.waitForTimeout(300);
    expect(left()).toEqual(['E', 'B', 'A']);
  },
);

test('a screen reader is led on to what is near, and never back to what it has passed', async ({ app }) => {
  const { page, context } = app;
  await app.signIn('Mira');
  await page.goto('/notifications');
  const all = button(page, 'Mark all as read');
  await all.waitFor();
  // It moves the keyboard without a script of the page, and its presses are not counted.
  const reader = await context.newCDPSession(page);
  // Finds the button in the page by label or text and focuses it through the debugging protocol.
  // The label is placed between single quotes, so it must not contain one itself.
  async function read(label: string, place = 0) {
    const expression = `[...document.querySelectorAll('button')].filter((one) =>
      [one.ariaLabel, one.textContent].includes('${label}'))[${place}]`;
    const { result } = await reader.send('Runtime.evaluate', { expression });
    await reader.send('DOM.focus', { objectId: result.objectId });
  }
  const focused = () => page.evaluate(() => document.activeElement?.textContent);
  // The text of the third row is read before anything is deleted. It is the row that should get
  // the focus once the second is gone.
  const next = await page
    .getByRole('listitem')
    .filter({ has: button(page, 'Delete notification') })
    .nth(2)
    .textContent();
  await read('Delete notification');
  await read('Delete notification', 1);
  // A click by script has no pointer or key event before it, as with a screen reader.
  await page.evaluate(() => (document.activeElement as HTMLElement).click());
  await expect.poll(focused).toBe(next);

  await read('Mark all as read');
  await all.evaluate((control: HTMLElement) => control.click());
  await all.waitFor({ state: 'detached' });
  // The pressed button is gone, so the focus has to find a neighbour.
  await expect.poll(focused).toBe('All');
});

browserTest('full')('a tap on what a card shows as its button opens the card', async ({ app }) => {
  const page = await (await app.visitor(phone, touch)).newPage();
  await page.goto('/tasks', { waitUntil: 'networkidle' });
  // It is no control of its own: the tap has to reach the link that covers the card.
  await page.getByText('View Details').first().tap({ force: true });
  await page.waitForURL(/\/tasks\/\d+$/);
});
