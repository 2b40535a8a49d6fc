// Measures the chat in a conversation of 3,000 messages: `npm run measure:chat`. It builds the program, serves it with
// the stand-in platform and works in it like a person does. It needs a Chromium: the one named by CHROMIUM_PATH, else
// `chromium` on the PATH.
//
// "Work" is what the page's main thread does between two frames. A frame lasts 16.7 ms; where the processor is slowed
// down four times, a slow phone would still keep up.
import { execFileSync } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';

const executablePath =
  process.env.CHROMIUM_PATH || execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim();

const outDir = await mkdtemp(join(tmpdir(), 'kovalo-chat-'));
await build({ build: { outDir }, logLevel: 'error' });
const server = await preview({ build: { outDir }, preview: { port: 0 }, logLevel: 'error' });
const browser = await chromium.launch({ executablePath });
try {
  await measure(server.resolvedUrls.local[0]);
} finally {
  await browser.close();
  await server.close();
  await rm(outDir, { recursive: true });
}

async function measure(address) {
  const viewport = { width: 1280, height: 800 };
  const page = await browser.newPage({ viewport, baseURL: address, serviceWorkers: 'block' });
  await page.route(/fonts\.googleapis/, (route) => route.fulfill({ contentType: 'text/css', body: '' }));
  const devtools = await page.context().newCDPSession(page);
  const slowDown = (rate) => devtools.send('Emulation.setCPUThrottlingRate', { rate });
  const list = page.locator('[data-kovalo-message]');
  const box = page.getByRole('textbox');

  await page.goto('/login');
  await page.getByLabel('Email').fill('mira@kovalo.test');
  await page.getByLabel('Password', { exact: true }).fill('kovalo2027');
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await list.first().waitFor();

  const opening = await openSpace(page);
  console.log(`Opening a space: messages ${opening.shown} ms after the press, ${opening.answered} ms of it for the answer`);

  report('Scrolling through the history', await framesDuring(page, () => scrollToTheTop(page)));
  console.log(`  ${await list.count()} bubbles`);
  await page.getByRole('button', { name: 'Jump to latest message' }).click();
  await page.waitForTimeout(1500);

  await slowDown(4);
  const letters = 'The quick brown fox jumps over the lazy dog. ';
  report('A letter, four times slower', await framesDuring(page, () => box.pressSequentially(letters, { delay: 80 })));
  await box.fill('Please research three names for a lamp');
  await box.press('Enter');
  const reply = page.getByText('Shall I confirm it?');
  const before = await reply.count();
  report(
    'Progress and a streamed reply, four times slower',
    await framesDuring(page, () => reply.nth(before).waitFor({ timeout: 60_000 })),
  );
}

async function openSpace(page) {
  await page.getByRole('button', { name: 'Weni', exact: true }).click();
  await page.getByRole('option', { name: /Lamp studio/ }).click();
  await page.getByText('Welcome to the studio space').waitFor();
  await page.getByRole('button', { name: 'Lamp studio' }).click();
  const answer = page.waitForResponse(/team-chat\/11\/messages/);
  const start = performance.now();
  await page.getByRole('option', { name: /Weni/ }).first().click();
  const answered = answer.then((response) => response.finished()).then(() => performance.now() - start);
  await page.getByText('That works beautifully').waitFor();
  const shown = performance.now() - start;
  return { shown: Math.round(shown), answered: Math.round(await answered) };
}

async function scrollToTheTop(page) {
  await page.mouse.move(800, 400);
  const end = page.getByText('All messages loaded');
  while (!(await end.isVisible())) await page.mouse.wheel(0, -900);
}

/** The work of each frame while something goes on, in milliseconds. */
async function framesDuring(page, action) {
  await browser.startTracing(page, { categories: ['toplevel', 'devtools.timeline', 'disabled-by-default-devtools.timeline'] });
  await action();
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString());
  const threads = traceEvents.filter(({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain');
  const isOurs = ({ pid, tid }) => threads.some((thread) => thread.pid === pid && thread.tid === tid);
  const events = traceEvents.filter(isOurs).sort((a, b) => a.ts - b.ts);
  const frames = [];
  let work = 0;
  for (const { name, ph, dur = 0 } of events) {
    if (ph === 'X' && /RunTask$/.test(name)) work += dur / 1000;
    if (name === 'Commit' || name === 'BeginMainThreadFrame') {
      frames.push(work);
      work = 0;
    }
  }
  return frames.filter((frame) => frame > 0.1).sort((a, b) => a - b);
}

function report(what, frames) {
  const at = (share) => frames[Math.floor((frames.length - 1) * share)]?.toFixed(1);
  const late = frames.filter((frame) => frame > 16.7).length;
  console.log(`${what}: ${frames.length} frames, work ${at(0.5)} ms (median), ${at(0.95)} ms (95 %), ${at(1)} ms (most), ${late} late`);
}
