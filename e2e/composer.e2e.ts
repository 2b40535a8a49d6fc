/*
 * Drives the message box in a real browser and checks what is sent, when it is sent and what the
 * box holds after a failure. Each test gets its own `app`, signs in and acts through the page;
 * results are read from the page and, for sends, from the request log that `sent` filters.
 * Failures and fakes have to be set up before the step that meets them. Word composition goes
 * through the session that `openInputMethod` opens.
 */
import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { speech } from '../platform/chat/mediaSamples';
import { browserTest, phone, touch } from './fixture';

const test = browserTest('shipped');

const textBox = (page: Page) => page.getByRole('textbox');
const sendButton = (page: Page) => page.getByRole('button', { name: /^Send/ });
/**
 * The pattern is anchored at both ends, so uploads and longer paths below a chat don't count;
 * `POST /team-chat/11/messages` does.
 */
const sent = (requests: string[]) => requests.filter((one) => /^POST \/team-chat\/\d+\/messages$/.test(one));

/** Shows the letters that an input method makes a word from. */
async function openInputMethod(page: Page) {
  // Playwright's own keyboard has no composition, so it goes through the DevTools protocol, which
  // ties these tests to Chromium.
  const keyboard = await page.context().newCDPSession(page);
  // Start and end of the selection are equal, which puts a bare caret behind the letters: at 6 for
  // `ni hao`.
  const compose = (text: string) =>
    keyboard.send('Input.imeSetComposition', {
      text,
      selectionStart: text.length,
      selectionEnd: text.length,
    });
  return { keyboard, compose };
}

const textFile = (name: string, text: string) => ({
  name,
  mimeType: 'text/plain',
  buffer: Buffer.from(text),
});

test('a message with three files arrives exactly once over a failing network', async ({ app }) => {
  const { page, context, requests } = app;
  // Without a live channel, the page only knows what it asks for.
  await context.routeWebSocket(/socket\.io/, (socket) => socket.close());
  // socket.io can also connect by plain HTTP requests, so closing the WebSocket alone would not
  // keep the live channel down.
  await context.route(/socket\.io/, (route) => route.abort());
  await app.signIn('Mira');

  // Has to be set before the files are chosen. One upload fails, and the click on Retry below
  // needs exactly one such button to match.
  app.next('POST /media/upload', { status: 503 });
  const sound = { name: 'memo.wav', mimeType: 'audio/wav', buffer: Buffer.from(speech(2)) };
  const files = [textFile('notes.txt', 'Six lamps'), textFile('prices.csv', 'Arc,240'), sound];
  await page.locator('input[type=file][multiple]').setInputFiles(files);
  await page.getByRole('button', { name: /^Retry / }).click();
  await textBox(page).fill('Three files for you');
  await expect.poll(() => sendButton(page).isEnabled()).toBe(true);

  // The message reaches the server, but from then on nothing comes through.
  let isDown = false;
  await context.route('**/api/**', async (route) => {
    // `route.fetch` delivers the message to the server, and the abort below then withholds the
    // answer. The page sees a failure although the message exists, which is the case where a
    // careless retry would send it twice.
    if (!isDown && route.request().method() === 'POST') await route.fetch();
    else if (!isDown) return route.continue();
    isDown = true;
    return route.abort();
  });
  await sendButton(page).click();
  // A message that failed goes back in front of what the box holds, with a line break between. The
  // box was empty, so the text ends in a bare break.
  await expect.poll(() => textBox(page).inputValue()).toBe('Three files for you\n');
  await sendButton(page).click();
  // The second failure must leave the same value, with neither the text nor the line break
  // doubled.
  await expect.poll(() => textBox(page).inputValue()).toBe('Three files for you\n');
  expect(await page.getByRole('button', { name: /^Remove / }).count()).toBe(3);

  // Back online, the page finds the message and empties the box.
  await context.unroute('**/api/**');
  await expect.poll(() => textBox(page).inputValue()).toBe('');
  expect(await page.getByRole('button', { name: /^Remove / }).count()).toBe(0);
  const message = page.locator('[data-kovalo-message=self]', { hasText: 'Three files for you' });
  expect(await message.count()).toBe(1);
  await message.getByText('notes.txt').waitFor();
  await message.getByText('prices.csv').waitFor();
  await message.getByRole('button', { name: 'Play voice' }).waitFor();
  // The button was pressed twice, yet the log may hold one POST only.
  expect(sent(requests)).toHaveLength(1);
});

test('Enter that confirms a Chinese candidate never sends', async ({ app }) => {
  const { page, requests } = app;
  await app.signIn('Mira');
  await textBox(page).focus();
  const { keyboard, compose } = await openInputMethod(page);
  await compose('ni hao');
  // The composition is still open here, so this Enter belongs to the input method and must not
  // send.
  await page.keyboard.press('Enter');
  await keyboard.send('Input.insertText', { text: '你好' });
  // Safari ends the composition before it reports the key that ended it.
  await keyboard.send('Input.dispatchKeyEvent', {
    type: 'rawKeyDown',
    key: 'Enter',
    windowsVirtualKeyCode: 229,
  });
  expect(await textBox(page).inputValue()).toContain('你好');
  expect(sent(requests)).toHaveLength(0);
  await page.keyboard.press('Enter');
  await page.locator('[data-kovalo-message=self]', { hasText: '你好' }).waitFor();
  // The same key sends now that no composition is open, which shows that the zero above was not
  // due to a dead key.
  await expect.poll(() => sent(requests)).toHaveLength(1);
});

test('a message that comes back breaks no word, and leaves the caret where it is', async ({ app }) => {
  const { page } = app;
  await app.signIn('Mira');
  const { keyboard, compose } = await openInputMethod(page);
  // The delay leaves half a second to type the next message and begin a word before the failure
  // arrives.
  app.next('POST /team-chat/11/messages', { delay: 500, status: 500 });
  await textBox(page).fill('first');
  await page.keyboard.press('Enter');
  await page.keyboard.type('today !');
  // Moves the caret between the space and the exclamation mark, so that a caret thrown to the end
  // of the text would show.
  await page.keyboard.press('ArrowLeft');
  await compose('ni');
  await page.waitForResponse((response) => response.status() === 500);
  // The failed message has come back while `ni` was still being composed; the word now goes on
  // from there.
  await compose('nihao');
  await keyboard.send('Input.insertText', { text: '你好' });
  // `first` stands on a line of its own in front, and the word has landed inside `today !` at the
  // caret.
  await expect.poll(() => textBox(page).inputValue()).toBe('first\ntoday 你好!');
  await page.keyboard.type(', Weni');
  // The caret has stayed behind the inserted word, so the name comes before the exclamation mark.
  expect(await textBox(page).inputValue()).toBe('first\ntoday 你好, Weni!');
});

test('speech becomes text behind what was typed, and the microphone goes off', async ({ app }) => {
  const { page } = app;
  // Runs before the page's own scripts, so the program gets the wrapped `getUserMedia` and the
  // test can watch the track it was given.
  await page.addInitScript(() => {
    const devices = navigator.mediaDevices;
    // `getUserMedia` throws when it is called without its `MediaDevices` object, hence the `bind`.
    const ask = devices.getUserMedia.bind(devices);
    devices.getUserMedia = async (wanted) => {
      const stream = await ask(wanted);
      Object.assign(window, { microphone: stream.getTracks()[0] });
      return stream;
    };
  });
  const microphone = () =>
    page.evaluate(() => (window as unknown as { microphone: MediaStreamTrack }).microphone.readyState);
  await app.signIn('Mira');
  await textBox(page).fill('Dear Weni,');
  await page.getByRole('button', { name: 'Voice to text' }).click();
  await page.getByText('0:01').waitFor();
  expect(await microphone()).toBe('live');
  // The button that ends the recording has the focus.
  await page.keyboard.press('Enter');
  await expect
    .poll(() => textBox(page).inputValue())
    .toBe('Dear Weni, Remind me to call the workshop tomorrow at nine.');
  expect(await microphone()).toBe('ended');

  await page.getByRole('button', { name: 'Voice to text' }).click();
  await page.getByRole('button', { name: 'Cancel' }).click();
  // Typed without a click into the box: the cancelled recording must add no text and must give the
  // focus back.
  await page.keyboard.type(' Thanks!');
  expect(await textBox(page).inputValue()).toMatch(/nine\. Thanks!$/);
});

test('a spoken reply plays by itself when it arrives, and not again', async ({ app }) => {
  const { page } = app;
  await app.signIn('Mira');
  await textBox(page).fill('Tell me a story aloud');
  await textBox(page).press('Enter');
  await page.getByText('Agent is composing a reply').waitFor();
  // Nobody has pressed play, so this button proves that the reply started by itself.
  await page.getByRole('button', { name: 'Pause voice' }).waitFor();
  await page.getByRole('button', { name: 'Play voice' }).last().click();
  // Starting one recording has to stop the other; two running at once would show two pause
  // buttons.
  await expect.poll(() => page.getByRole('button', { name: 'Pause voice' }).count()).toBe(1);
  await page.reload();
  await page.getByRole('button', { name: 'Play voice' }).last().waitFor();
  // Playback that starts late needs time to show. Without the pause, the count of zero could come
  // too early to mean anything.
  await page.waitForTimeout(500);
  expect(await page.getByRole('button', { name: 'Pause voice' }).count()).toBe(0);
});

test('a menu of 200 tools can be read to its end', async ({ app }) => {
  const { page } = app;
  const items = Array.from({ length: 200 }, (_, index) => ({
    ...{ id: `t${index}`, commandName: `t${index}`, name: `Tool ${index}`, description: '', source: 'core' },
    ...{ available: true, candidate: true, reason: null },
  }));
  const data = { items, revision: 'a'.repeat(64), observedAt: new Date().toISOString(), stale: false };
  await page.route('**/openclaw/tools', (route) => route.fulfill({ json: { success: true, data } }));
  await app.signIn('Mira');
  await textBox(page).fill('/tool');
  // The second click finds a tool under the pointer, which nobody has chosen.
  await page.getByText('Native tools').dblclick();
  const entries = page.getByRole('option');
  await entries.filter({ hasText: 'Tool 0' }).waitFor();
  // Part of the entries is in the document at first, so the last one can't simply be looked up.
  expect(await entries.count()).toBeLessThan(200);
  await expect
    .poll(async () => {
      // Scrolls anew on each poll, because the height of the list may grow as further entries are
      // rendered.
      await page.getByRole('listbox').evaluate((list) => list.scrollTo(0, list.scrollHeight));
      return entries.last().textContent();
    })
    .toContain('Tool 199');
  await entries.last().click();
  expect(await textBox(page).inputValue()).toBe('/tool t199 ');
});

test('on a phone Enter makes a line, the button sends, and the camera of the shell takes pictures', async ({
  app,
}) => {
  const page = await (await app.visitor(phone, { ...touch, userAgent: 'Kovalo Android' })).newPage();
  await page.addInitScript(() => {
    const pixel =
      'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==';
    // The photo comes back through a global callback, not as a return value. The callback is
    // looked up at the call, since the page sets it after this script has run.
    window.KovaloNative = { capturePhoto: () => window.__onKovaloNativePhoto?.(pixel, 'lamp.png') };
  });
  await app.signIn('Mira', page);
  await page.getByRole('button', { name: 'More / Attach' }).tap();
  await page.getByRole('menuitem', { name: 'Take photo' }).tap();
  await textBox(page).tap();
  await page.keyboard.type('Two');
  await page.keyboard.press('Enter');
  await page.keyboard.type('lines');
  await page.getByText('Ready').waitFor();
  await page.getByRole('button', { name: 'Send with attachments' }).tap();
  const message = page.locator('[data-kovalo-message=self]', { hasText: 'Two\nlines' });
  await message.getByRole('button', { name: 'Zoom in' }).tap();
  await page.getByRole('dialog', { name: 'Chat images' }).getByText('lamp.png').waitFor();
});
