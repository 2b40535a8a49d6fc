import {
  type Browser,
  type BrowserContext,
  type BrowserContextOptions,
  chromium,
  firefox,
  type Page,
} from 'playwright-core';
import { test as base, expect } from 'vitest';
import { findProgram } from './browsers';
import { type Build, builds } from './globalSetup';
import { serveBuild } from './serve';

/** The names of the two origins; the browser finds both on the test's own port. */
export const platformOrigin = 'http://app.kovalo.localhost';
export const chatOrigin = 'http://chat.kovalo.localhost';

export const desktop = { width: 1280, height: 800 };
export const phone = { width: 390, height: 844 };
/** A phone that is held in the hand: it is touched, and has a keyboard on its screen. */
export const touch = { hasTouch: true, isMobile: true };

type Engine = 'chromium' | 'firefox';

async function launch(engine: Engine, port: number): Promise<Browser> {
  if (engine === 'firefox') {
    // Playwright from 1.65 on asks for more than Firefox ESR 153 knows.
    return firefox.launch({ channel: 'moz-firefox', executablePath: findProgram('firefox') });
  }
  const hosts = [platformOrigin, chatOrigin].map(
    (origin) => `MAP ${new URL(origin).host}:80 127.0.0.1:${port}`,
  );
  return chromium.launch({
    executablePath: findProgram('chromium'),
    // People's browsers revive the page that they go back to.
    ignoreDefaultArgs: ['--disable-back-forward-cache'],
    args: [
      `--host-resolver-rules=${hosts.join(',')}`,
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
    ],
  });
}

/** In Firefox, Playwright fills a field in a way that React takes for its own. */
function noticeFills() {
  addEventListener(
    'input',
    ({ isTrusted, target }) => {
      if (!isTrusted && target && '_valueTracker' in target) delete target._valueTracker;
    },
    true,
  );
}

async function openApp(build: Build, engine: Engine) {
  const server = await serveBuild(builds[build]);
  const browser = await launch(engine, server.port);
  const origin = build === 'web' ? platformOrigin : `http://localhost:${server.port}`;
  const faults: string[] = [];

  /** A browser of its own for one more person. */
  async function visitor(viewport = desktop, more: BrowserContextOptions = {}): Promise<BrowserContext> {
    const context = await browser.newContext({ viewport, baseURL: origin, ...more });
    // Less than a test has, so that the step that failed is named.
    context.setDefaultTimeout(15_000);
    await context.route(/fonts\.googleapis/, (route) => route.fulfill({ contentType: 'text/css', body: '' }));
    if (engine === 'firefox') await context.addInitScript(noticeFills);
    context.on('weberror', (error) => faults.push(error.error().message));
    context.on('console', (message) => {
      if (message.text().includes('Content Security Policy')) faults.push(message.text());
    });
    return context;
  }

  const context = await visitor();
  const page = await context.newPage();

  /** Signs a person in, on the sign-in page that is open or a new one, and waits until it leads on. */
  async function signIn(username: string, where: Page = page) {
    const person = server.platform.store.people.find((one) => one.username === username);
    if (!person) throw new Error(`The stand-in knows no ${username}.`);
    if (!where.url().includes('/login')) await where.goto('/login');
    await where.getByLabel('Email').fill(person.email);
    await where.getByLabel('Password', { exact: true }).fill(person.password);
    await where.getByRole('button', { name: 'Sign in', exact: true }).click();
    await where.waitForURL((url) => url.pathname !== '/login');
  }

  return {
    ...server,
    page,
    context,
    visitor,
    signIn,
    /** What a test must not leave behind: errors that no code caught, and what the page's policy refused. */
    faults,
    /** Refuses every access token that is out there. */
    expireTokens: () => server.platform.tokens.withdraw('access'),
    async close() {
      await browser.close();
      await server.close();
      expect(faults, 'errors that no code caught, and what the policy refused').toEqual([]);
      expect(server.platform.unknown, 'requests that the platform does not know').toEqual([]);
    },
  };
}

type App = Awaited<ReturnType<typeof openApp>>;

/** Tests in a real browser against one of the builds, each with a platform and a browser of its own. */
export const browserTest = (build: Build, engine: Engine = 'chromium') =>
  base.extend<{ app: App }>({
    // biome-ignore lint/correctness/noEmptyPattern: Vitest reads the fixtures that this one needs from the pattern
    app: async ({}, use) => {
      const app = await openApp(build, engine);
      await use(app);
      await app.close();
    },
  });

/** Runs a test in Chromium and, where it is installed, in Firefox. */
export const bothBrowsersTest =
  (build: Build) => (name: string, run: (context: { app: App }) => Promise<void>) => {
    browserTest(build)(name, run);
    const inFirefox = browserTest(build, 'firefox').skipIf(!findProgram('firefox'));
    inFirefox(`${name}, in Firefox`, { timeout: 90_000 }, run);
  };
