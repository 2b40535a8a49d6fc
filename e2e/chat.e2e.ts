/*
 * Drives the chat in a real browser while the tests steer the platform behind it: they delay or
 * fail its next answers and cut its live line. The helpers read the bubbles, write messages and
 * measure places. Most of them look once and don't wait, so a test first waits for a text it knows
 * or polls.
 */
import type { Locator, Page } from 'playwright-core';
import { expect } from 'vitest';
import type { Platform } from '../platform/platform';
import { bothBrowsersTest, browserTest, phone, touch } from './fixture';

/**
 * Tests made with this one may use tracing and DevTools sessions, which Playwright offers for
 * Chromium only.
 */
const test = browserTest('shipped');
const both = bothBrowsersTest('shipped');

/** The texts of the newest messages, without the times that change while one looks. */
const newest = async (page: Page, count: number) => {
  // Takes what is on the page at this moment, in the order of the page. If there are fewer
  // messages than asked for, all of them come back, which is why 1000 serves as "everything"
  // below.
  const texts = await page.locator('[data-kovalo-message]').allTextContents();
  return texts.slice(-count).map((text) => text.replace(/Just now$|\d+ min ago$/, ''));
};
const times = async (page: Page, text: string) =>
  (await newest(page, 1000)).filter((bubble) => bubble.includes(text)).length;
const write = async (page: Page, text: string) => {
  await page.getByRole('textbox').fill(text);
  await page.getByRole('textbox').press('Enter');
};
/**
 * While the assistant works there is a Stop button, so waiting for Send means waiting for the end
 * of its work.
 */
const isFree = (page: Page) => page.getByRole('button', { name: 'Send', exact: true }).waitFor();
const textBoxTop = async (page: Page) => (await page.locator('.kovalo-writing-place').boundingBox())?.y ?? 0;
const bottomOf = async (line: Locator) => {
  const place = await line.boundingBox();
  // A line that isn't drawn has to fail the test. NaN is less than nothing, while 0 would pass as
  // being above the text box.
  return place ? place.y + place.height : Number.NaN;
};
/**
 * The first name has to be the exact name of the button, which is that of the space now open. The
 * second is a pattern, so 'Lamp studio.*1' also asks for a 1 somewhere after the name.
 */
async function openSpace(page: Page, from: string, to: string) {
  await page.getByRole('button', { name: from, exact: true }).click();
  await page.getByRole('option', { name: new RegExp(to) }).click();
}

/** Mira hasn't chosen yet how her assistant talks: a card suggests it. */
function suggestPersona({ tokens, fetch }: Platform) {
  const headers = {
    Authorization: `Bearer ${tokens.issue('access', 1)}`,
    'Content-Type': 'application/json',
  };
  const body = JSON.stringify({ personaChosenByUser: false });
  // Goes straight to the platform's own fetch, not through the page. The host is there only
  // because a Request needs a whole address. It is awaited before the sign-in, so that the page
  // finds the choice when it loads.
  return fetch(new Request('http://x/api/personal-ai/11/ui-dismissals', { method: 'PUT', headers, body }));
}

test('the assistant answers, from its first status to the reply that is written before one’s eyes', async ({
  app,
}) => {
  const { page } = app;
  await suggestPersona(app.platform);
  await app.signIn('Mira');
  await write(page, 'Please plan a quiet evening');
  const status = page.getByRole('status').getByText('Thinking');
  await status.waitFor();
  await page.getByText('Looking at your calendar').last().waitFor();
  // The reply quotes the question, so it is the last bubble with these words. The locator looks
  // anew at each use: until the reply is there, it finds the question itself.
  const reply = page
    .locator('[data-kovalo-message]')
    .filter({ hasText: 'Please plan a quiet evening' })
    .last();
  await reply.getByText('I looked into').waitFor();
  // Looks once, without waiting: the beginning is there and the end isn't yet, which shows that
  // the text grows while one reads.
  expect(await reply.textContent()).not.toContain('Shall I confirm it?');
  await reply.getByText('Shall I confirm it?').waitFor();
  await isFree(page);
  expect(await newest(page, 4)).toEqual([
    'Please plan a quiet evening',
    'Reading your message',
    'Looking at your calendar',
    expect.stringMatching(/^I looked into.*Shall I confirm it\?$/s),
  ]);
  await status.waitFor({ state: 'detached' });
  const suggestion = page.getByRole('region', { name: 'Tune how your Weni talks' });
  await suggestion.waitFor();
  await page.waitForTimeout(300);
  const place = await suggestion.boundingBox();
  // The card may reach at most 25 pixels above the text box. With the box at 700 it has to begin
  // below 675, else it would take room from the answer.
  expect(place?.y, 'a suggestion pushes no answer away').toBeGreaterThan((await textBoxTop(page)) - 25);
});

test('what happens while the line is down is there when it comes back, once and in order', async ({
  app,
}) => {
  await app.signIn('Mira');
  const { page } = app;
  await write(page, 'Please plan a quiet evening');
  await page.getByText('Reading your message').last().waitFor();
  // Cut after the first status, so that the rest of the answer falls into the gap.
  app.platform.live.drop(6000);
  await page.getByRole('article').getByText('Shall I confirm it?').waitFor();
  await isFree(page);
  const followed = await newest(page, 8);
  await page.reload();
  await page.getByRole('article').getByText('Shall I confirm it?').waitFor();
  // What the open page pieced together is compared with what a fresh load shows, so a message that
  // is doubled, lost or out of order makes the two differ.
  expect(followed).toEqual(await newest(page, 8));
});

test('what is written while the assistant works waits, or stops it', async ({ app }) => {
  await app.signIn('Mira');
  await write(app.page, 'Research the history of lamps');
  // Without this wait the next message might be sent before the work has begun, and then nothing
  // would have to queue.
  await app.page.getByRole('button', { name: 'Stop', exact: true }).waitFor();
  await write(app.page, 'Then write a haiku');
  await write(app.page, 'And a limerick');
  await app.page.getByRole('button', { name: 'Send now' }).last().click();
  // What is new is announced to screen readers as well, outside the messages.
  const messages = app.page.getByRole('article');
  await messages.getByText('Reply delivery stopped').waitFor();
  await messages.getByText('no answer to “And a limerick”').waitFor();
  await messages.getByText('no answer to “Then write a haiku”').waitFor();
});

test('questions leave the queue and the menus of the text box within reach', async ({ app }) => {
  await app.signIn('Mira');
  const { page } = app;
  await page.setViewportSize(phone);
  await write(page, 'Please choose a lamp');
  const questions = page.getByRole('dialog', { name: 'How much time' });
  await questions.waitFor();
  await write(page, 'And make it cheap');
  // A click waits until nothing covers its target, so the short limit turns a button under the
  // questions into a failure.
  await page.getByRole('button', { name: 'Delete', exact: true }).click({ timeout: 3000 });
  await page.keyboard.type('/');
  await page.getByRole('option').first().click({ timeout: 3000 });
  // The choice leaves a command and a space in the box, ready for more words.
  expect(await page.getByRole('textbox').inputValue()).toMatch(/^\/\w+ $/);
  expect(await questions.isVisible()).toBe(true);
});

test('two people talk in a group, also across a line that breaks', async ({ app }) => {
  await app.signIn('Mira');
  const mira = app.page;
  const jun = await (await app.visitor(phone)).newPage();
  await app.signIn('Jun', jun);
  await jun.goto('/team-chat?teamId=12');
  const sendAsJun = async (text: string) => {
    await jun.getByRole('textbox').fill(text);
    await jun.getByRole('button', { name: 'Send', exact: true }).click();
  };
  // Mira still has another space open when this arrives, and finds it on going there.
  await sendAsJun('The glass is here, @Mira');
  await openSpace(mira, 'Weni', 'Lamp studio.*1');
  await mira.getByRole('article').getByText('The glass is here, @Mira').waitFor();
  await write(mira, 'On my way!');
  await jun.getByRole('article').getByText('On my way!').waitFor();

  app.platform.live.drop(2000);
  await sendAsJun('Bring the van');
  await write(mira, 'Anything else?');
  await sendAsJun('Coffee');
  const talk = ['The glass is here, @Mira', 'On my way!', 'Bring the van', 'Anything else?', 'Coffee'];
  // Both wrote while the line was down. Each page is polled until it has caught up, and both have
  // to end in the same order.
  for (const page of [mira, jun]) await expect.poll(() => newest(page, 5)).toEqual(talk);
});

test('what is in flight when the space changes lands in its own space', async ({ app }) => {
  await app.signIn('Mira');
  const { page } = app;
  const box = page.getByRole('textbox');
  await write(page, 'Please plan a quiet evening');
  await page.getByText('Reading your message').last().waitFor();
  // Left unsent on purpose: a draft belongs to its space and has to be there on the way back.
  await box.fill('Half a thought');

  // Its first page arrives when yet another space is open, and so does the failure of what is sent there.
  app.next('GET /team-chat/12/messages', { delay: 2500 });
  app.next('POST /team-chat/12/messages', { delay: 2500, status: 500 });
  await openSpace(page, 'Weni', 'Lamp studio');
  await write(page, 'Only for the studio');
  await openSpace(page, 'Lamp studio', '周末徒步');
  await page.getByRole('article').getByText('太好了！').waitFor();
  const hike = await newest(page, 1000);
  // Longer than the 2500 milliseconds of both delays, so that the late page and the late failure
  // have come in before the open space is compared with its earlier state.
  await page.waitForTimeout(3500);
  expect([await newest(page, 1000), await box.inputValue()]).toEqual([hike, '']);

  await openSpace(page, '周末徒步', 'Lamp studio');
  await page.getByRole('article').getByText('Called. They ship on Thursday.').waitFor();
  // The message that failed is in no bubble, and its text is back in the box of the space it was
  // meant for.
  expect([await times(page, 'Only for the studio'), await box.inputValue()]).toEqual([
    0,
    'Only for the studio\n',
  ]);
  await openSpace(page, 'Lamp studio', 'Weni');
  await page.getByRole('article').getByText('Shall I confirm it?').waitFor();
  // The answer that went on while other spaces were open is there once, not doubled.
  expect([await times(page, 'Shall I confirm it?'), await box.inputValue()]).toEqual([1, 'Half a thought']);
});

test('a phone that is turned has its sidebar beside the chat, and no drawer over it', async ({ app }) => {
  const page = await (await app.visitor(phone, touch)).newPage();
  await app.signIn('Mira', page);
  await page.getByRole('button', { name: 'AI profile & quota' }).tap();
  await page.getByRole('dialog', { name: 'My Weni' }).waitFor();
  // Turning swaps width and height. What was a dialog over the chat has to become a plain part of
  // the page, and the tap below fails if anything still covers the text box.
  await page.setViewportSize({ width: phone.height, height: phone.width });
  await page.getByRole('heading', { name: 'My Weni' }).waitFor();
  await page.getByRole('textbox').tap({ timeout: 3000 });
});

both('whoever reads back by keyboard keeps the place while older messages come above', async ({ app }) => {
  await app.signIn('Mira');
  const { page } = app;
  await page.getByText('That works beautifully').waitFor();
  await page.getByRole('button', { name: 'Copy message' }).last().focus();
  // Remembers the first bubble that begins more than 120 pixels down, with its text and its place.
  // The same bubble has to be found at nearly the same height after older ones were put above it.
  const top = () =>
    page.evaluate(() => {
      const seen = [...document.querySelectorAll('[data-kovalo-message]')].find(
        (bubble) => bubble.getBoundingClientRect().top > 120,
      );
      return { text: seen?.textContent, top: seen?.getBoundingClientRect().top };
    });
  // The delay keeps the loading line up long enough to see it and to measure before the messages
  // arrive.
  app.next('GET /team-chat/11/messages', { delay: 2000 });
  while (!(await page.getByText('Loading earlier messages…').isVisible())) {
    await page.keyboard.press('PageUp');
    await page.waitForTimeout(200);
  }
  const before = await top();
  await page.getByText('Loading earlier messages…').waitFor({ state: 'hidden' });
  await page.waitForTimeout(300);
  const after = await top();
  expect(after.text).toBe(before.text);
  expect(Math.abs((after.top ?? 0) - (before.top ?? 0))).toBeLessThan(4);
});

test('on a slow phone, too, whoever goes to the very top at once keeps the place', async ({ app }) => {
  await app.signIn('Mira');
  const { page, context } = app;
  const earlier = page.getByRole('button', { name: /earlier messages/ });
  const browser = await context.newCDPSession(page);
  await browser.send('Emulation.setCPUThrottlingRate', { rate: 4 });
  for (const _ of [1, 2]) {
    await page.getByText('That works beautifully').waitFor();
    await page.waitForTimeout(500);
    // Jumps to the top in one step, with no scrolling on the way that could start the loading
    // earlier.
    await earlier.evaluate((button) => button.closest('.overflow-y-auto')?.scrollTo(0, 0));
    // A hundred older messages are above.
    const place = () => earlier.evaluate((button) => button.closest('.overflow-y-auto')?.scrollTop);
    // Keeping the place means that the distance from the top grows by the height of what was
    // added. A list that loses it would stay near 0.
    await expect.poll(place).toBeGreaterThan(10_000);
    await page.getByRole('button', { name: 'Jump to latest message' }).click();
  }
});

test('for the keyboard the history is one stop, and the arrows lead from message to message', async ({
  app,
}) => {
  await app.signIn('Mira');
  const { page } = app;
  await page.getByText('That works beautifully').waitFor();
  const box = page.getByRole('textbox');
  // Presses the keys in turn and tells what has the focus afterwards, by its label or else its
  // text. Pressing Shift alone moves nothing, so it serves below just to ask.
  const press = async (...keys: string[]) => {
    for (const key of keys) await page.keyboard.press(key);
    return page.locator(':focus').evaluate((control) => control.ariaLabel ?? control.textContent);
  };
  await page.getByRole('button', { name: 'Private channel settings' }).focus();
  while (!(await page.locator('article:focus, section:focus').count())) await press('Tab');
  // Repeated because the list may still be drawing, when an arrow finds no message to go to yet.
  while (!(await press('ArrowUp')).includes('That works beautifully')) await page.waitForTimeout(20);
  expect(await press('Tab')).toBe('Copy message');
  expect(await press('Shift+Tab', 'ArrowUp', 'ArrowDown')).toContain('That works beautifully');
  await press('Tab', 'Tab', 'Tab');
  await expect.poll(() => box.evaluate((field) => field === document.activeElement)).toBe(true);

  const earlier = page.getByRole('button', { name: /earlier messages/ });
  await earlier.press('Enter');
  await page.getByText('Loading earlier messages…').waitFor({ state: 'hidden' });
  expect(await press('Shift')).toBe('Scroll up for earlier messages');
  // The button has to keep the focus through each load, else the next Enter would go elsewhere.
  // Once all is loaded it is gone, and the focus has to have moved to the line that says so.
  while (await earlier.count()) {
    await press('Enter');
    await page.getByText('Loading earlier messages…').waitFor({ state: 'hidden' });
  }
  expect(await press('Shift')).toBe('All messages loaded');

  await page.getByRole('button', { name: 'Jump to latest message' }).press('Enter');
  await page.getByText('That works beautifully').waitFor();
  await page.waitForTimeout(1000);
  await box.focus();
  while (!(await page.locator('article:focus').count())) await press('Shift+Tab');
  // An arrow key that is held is faster than the list is drawn.
  await page.evaluate(() => {
    const up = { key: 'ArrowUp', bubbles: true };
    // All 300 presses run in one go, so the browser draws nothing in between. The focused element
    // is looked up anew for each, as the one before may have moved it.
    for (let i = 0; i < 300; i++) document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', up));
  });
  expect(await press('Shift')).not.toBe('Scroll up for earlier messages');
});

test('what the reader unfolds at the end of the list stays where it was pressed', async ({ app }) => {
  await app.signIn('Mira');
  const { page } = app;
  await openSpace(page, 'Weni', 'Lamp studio');
  await page.getByText('One more thing').waitFor();
  // Forty-two lines, enough for the message to be folded.
  await page.getByRole('textbox').fill(`First line\n${'A long list of lamps\n'.repeat(40)}Last line`);
  await page.keyboard.press('Enter');
  const more = page.getByRole('button', { name: 'Show more' });
  await more.waitFor();
  const top = async () => (await page.getByText('First line').boundingBox())?.y;
  const before = await top();
  await more.click();
  const less = page.getByRole('button', { name: 'Show less' });
  await page.waitForTimeout(500);
  // Strictly equal: at the end of a list that follows its newest message, unfolding could easily
  // push the first line up.
  expect(await top()).toBe(before);

  // The button that folds it again is far below, and still there after the press.
  await less.scrollIntoViewIfNeeded();
  await less.click();
  await page.waitForTimeout(300);
  expect(await more.isVisible()).toBe(true);
  expect((await more.boundingBox())?.y).toBeGreaterThan(0);
});

test('what unfolds below the newest message comes out from under the text box', async ({ app }) => {
  const { page } = app;
  // They belong to the latest reply, which is eight minutes old.
  const step = (id: number) => ({
    ...{ id, teamId: 11, createdAt: new Date(Date.now() - 8 * 60_000), category: 'files', status: 'done' },
    ...{ action: `Step ${id}`, deviceLabel: 'Laptop', targetSummary: '~/Documents' },
  });
  // Set before the sign-in, so that the page's first request for the activities already gets these
  // five steps.
  await page.route('**/device-nodes/activities*', (route) =>
    route.fulfill({ json: { success: true, data: { activities: [1, 2, 3, 4, 5].map(step) } } }),
  );
  await suggestPersona(app.platform);
  await app.signIn('Mira');
  await page.getByRole('button', { name: 'Not now' }).click();
  const details = page.getByRole('button', { name: /Multi-device activity/ });
  await details.click();
  await page.waitForTimeout(300);
  for (const line of [details, page.getByText('Step 1')]) {
    expect(await bottomOf(line)).toBeLessThan(await textBoxTop(page));
  }
  // This button would mean that the list no longer counts as being at its end.
  expect(await page.getByRole('button', { name: 'Jump to latest message' }).count()).toBe(0);
});

test('nothing lies on the text box of a group, neither its panels nor a toast', async ({ app }) => {
  await app.signIn('Mira');
  const { page } = app;
  for (const width of [390, 1000]) {
    await page.setViewportSize({ width, height: 800 });
    await page.goto('/team-chat?teamId=12');
    await page.getByRole('textbox').fill('Hello');
    // The toast stays for a minute, so it is surely still up when the button is tried.
    await page.evaluate(() => window.showToast?.('Saved with everything that belongs to it', 'info', 60_000));
    await page.getByRole('status').getByText('Saved with').waitFor();
    // A trial makes all the checks of a click without clicking, and fails if a panel or the toast
    // lies on the button.
    await page.getByRole('button', { name: 'Send', exact: true }).click({ trial: true, timeout: 3000 });
  }
  // It can still be seen where no text box is.
  await page.getByRole('link', { name: 'Back to My Weni' }).click();
  await page.getByRole('button', { name: 'Close', exact: true }).click({ timeout: 3000 });
});

test('a letter that is typed leaves the styles of the page alone', async ({ app }) => {
  await app.signIn('Mira');
  const { page } = app;
  // Some styles look for what surrounds the focus, and remember where it was.
  await page.getByRole('button', { name: 'Copy message' }).last().focus();
  // The focus comes from a button inside a message, so that styles which depend on it have
  // something to remember.
  await page.getByRole('textbox').focus();
  const browser = page.context().browser();
  await browser?.startTracing(page, { categories: ['devtools.timeline'] });
  await page.keyboard.type('Please look for a lamp', { delay: 50 });
  const { traceEvents } = JSON.parse(String(await browser?.stopTracing()));
  const isLarge = ({ name, args }: { name: string; args: { elementCount?: number } }) =>
    name === 'UpdateLayoutTree' && Number(args.elementCount) > 20;
  // The text has 22 characters. If each one restyled more than 20 elements, there would be about
  // 22 large updates; fewer than ten leaves room for some that have other causes.
  expect(traceEvents.filter(isLarge).length).toBeLessThan(10);
});
