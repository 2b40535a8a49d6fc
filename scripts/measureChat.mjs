// Measures the chat in a conversation of 3,000 messages, with 300 rows of a panel among them: `npm run measure:chat`. It
// builds the program, serves it with the stand-in platform and works in it as a person does. It needs a Chromium: the one named by CHROMIUM_PATH, else
// `chromium` on the PATH.
//
// What a letter or a piece of a reply costs is measured with the processor slowed down four times, as on a slow phone;
// a frame of 16.7 ms has room for it there. "Work" is the page's own: scripts, styles and layout. The browser's part,
// which an empty text box costs as well, comes on top.
import { execFileSync } from 'node:child_process';
import { mkdtemp, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { chromium } from 'playwright-core';
import { build, preview } from 'vite';

const executablePath =
  process.env.CHROMIUM_PATH || execFileSync('which', ['chromium'], { encoding: 'utf8' }).trim();

/** Puts the list with the panel's rows in the place of the list. */
const panelRows = {
  name: 'panel-rows',
  enforce: 'pre',
  resolveId(source, importer = '') {
    const isList = source.endsWith('/list/MessageList') && !importer.endsWith('panelRows.tsx');
    return isList ? fileURLToPath(new URL('panelRows.tsx', import.meta.url)) : undefined;
  },
};

const outDir = await mkdtemp(join(tmpdir(), 'kovalo-chat-'));
let server;
let browser;
try {
  await build({ build: { outDir }, logLevel: 'error', plugins: [panelRows] });
  server = await preview({ build: { outDir }, preview: { port: 0 }, logLevel: 'silent' });
  browser = await chromium.launch({ executablePath });
  await measure(server.resolvedUrls.local[0]);
} finally {
  await browser?.close();
  await server?.close();
  await rm(outDir, { recursive: true });
}

async function measure(baseURL) {
  const page = await browser.newPage({
    baseURL,
    viewport: { width: 1280, height: 800 },
    serviceWorkers: 'block',
  });
  await page.route(/fonts\.googleapis/, (route) => route.fulfill({ contentType: 'text/css', body: '' }));
  const devtools = await page.context().newCDPSession(page);
  const slowDown = (rate) => devtools.send('Emulation.setCPUThrottlingRate', { rate });

  await page.goto('/login');
  await page.getByLabel('Email').fill('mira@kovalo.test');
  await page.getByLabel('Password', { exact: true }).fill('kovalo2027');
  await page.getByRole('button', { name: 'Sign in', exact: true }).click();
  await page.getByText('That works beautifully').waitFor();

  const { answered, shown } = await openSpace(page);
  console.log(`Opening a space: answer after ${answered} ms, messages on the screen after ${shown} ms`);

  const { frames, late, longest, seconds } = await scrollToTheTop(page);
  console.log(
    `Scrolling through all messages: ${frames} frames in ${seconds} s, ${late} late, the longest took ${longest} ms`,
  );
  await page.getByRole('button', { name: 'Jump to latest message' }).click();
  await page.waitForTimeout(1000);

  await slowDown(4);
  await page.getByRole('textbox').focus();
  const letters = 'Please research three names for a lamp';
  report('A letter', await workOf('keypress', page, () => page.keyboard.type(letters, { delay: 80 })));
  await page.keyboard.press('Enter');
  report(
    'A progress event or a piece of a reply',
    await workOf('WebSocketReceive', page, () => page.waitForTimeout(13_000)),
  );
}

/** Opens another space and comes back: milliseconds from the press. */
async function openSpace(page) {
  await page.getByRole('button', { name: 'Weni', exact: true }).click();
  await page.getByRole('option', { name: /Lamp studio/ }).click();
  await page.getByText('Called. They ship on Thursday.').waitFor();
  await page.getByRole('button', { name: 'Lamp studio' }).click();
  return page.evaluate(async () => {
    const start = performance.now();
    document.querySelector('[role=option]').click();
    const isThere = () => document.querySelector('main')?.textContent.includes('That works beautifully');
    while (!isThere()) await new Promise(requestAnimationFrame);
    const shown = performance.now() - start;
    const answer = performance
      .getEntriesByType('resource')
      .findLast(({ name }) => /\/11\/messages/.test(name));
    return { shown: Math.round(shown), answered: Math.round(answer.responseEnd - start) };
  });
}

/** Turns the wheel until the first message is there, and looks at every frame. */
async function scrollToTheTop(page) {
  await page.evaluate(() => {
    window.frameTimes = [];
    const note = (time) => {
      window.frameTimes?.push(time);
      if (window.frameTimes) requestAnimationFrame(note);
    };
    requestAnimationFrame(note);
  });
  const isDone = () => document.querySelector('main').textContent.includes('All messages loaded');
  await page.mouse.move(800, 400);
  while (!(await page.evaluate(isDone))) await page.mouse.wheel(0, -400);
  return page.evaluate(() => {
    const times = window.frameTimes;
    delete window.frameTimes;
    const gaps = times.slice(1).map((time, index) => time - times[index]);
    return {
      frames: gaps.length,
      late: gaps.filter((gap) => gap > 25).length,
      longest: Math.round(Math.max(...gaps)),
      seconds: Math.round(gaps.reduce((sum, gap) => sum + gap, 0) / 1000),
    };
  });
}

/**
 * What follows from each event of a kind, up to the next frame: the milliseconds of scripts, styles and layout, in
 * ascending order.
 */
async function workOf(kind, page, action) {
  await browser.startTracing(page, { categories: ['devtools.timeline'] });
  await action();
  const { traceEvents } = JSON.parse((await browser.stopTracing()).toString());
  const threads = traceEvents.filter(
    ({ name, args }) => name === 'thread_name' && args.name === 'CrRendererMain',
  );
  const events = traceEvents
    .filter(({ pid, tid }) => threads.some((thread) => thread.pid === pid && thread.tid === tid))
    .sort((a, b) => a.ts - b.ts);
  const frames = [];
  let frame = { work: 0, counts: false };
  let end = 0;
  for (const { name, ts, dur = 0, args } of events) {
    if (name === kind || args.data?.type === kind) frame.counts = true;
    // Work inside of work is counted once.
    if (['FunctionCall', 'UpdateLayoutTree', 'Layout'].includes(name) && ts >= end) {
      frame.work += dur / 1000;
      end = ts + dur;
    }
    if (name !== 'Layerize') continue;
    if (frame.counts) frames.push(frame.work);
    frame = { work: 0, counts: false };
  }
  return frames.sort((a, b) => a - b);
}

function report(what, work) {
  const at = (share) => work[Math.floor((work.length - 1) * share)]?.toFixed(1);
  console.log(
    `${what}: ${at(0.5)} ms of work, at most ${at(0.9)} ms in nine of ten frames (${work.length} frames)`,
  );
}
