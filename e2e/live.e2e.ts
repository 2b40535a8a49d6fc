/*
 * Checks the live connection and the bridges to desktop and phone shells. The fake shells are
 * installed as init scripts before a page loads; the tests then send events from the platform's
 * side or through the shell and read the reaction from the page, the shell's log or the platform's
 * records. Listeners have to be in place before the sign-in, which is what opens the connection.
 */
import { expect } from 'vitest';
import { browserTest, phone, touch } from './fixture';

const test = browserTest('shipped');

/** A desktop shell that notes what it is asked to do. */
function fakeDesktopShell() {
  // The function is serialised and runs inside the page, so it can use nothing from this module;
  // its state lives in the page and starts afresh with each load.
  const kept = new Map<string, string>();
  const log: unknown[] = [];
  Object.assign(window, {
    shellLog: log,
    kovaloDesktop: {
      platform: 'linux',
      notify: (...texts: string[]) => log.push(texts),
      secureStorage: {
        get: async (key: string) => kept.get(key),
        set: async (key: string, value: string) => void kept.set(key, value),
        remove: async (key: string) => void kept.delete(key),
      },
      deviceNode: {
        getIdentity: async () => ({ ok: true, deviceId: 'desk', deviceType: 'desktop', deviceLabel: 'Desk' }),
        execJob: async (job: { command: string; authToken: string }) => {
          // Stands for a shell that fails without a message; the platform must still get an answer
          // for the job.
          if (job.command === 'break') throw new Error();
          // Reports just whether a token came along, which lets the test compare a fixed value.
          return { ok: true, output: job.command, authorized: job.authToken !== '' };
        },
      },
    },
  });
}

test('in a shell the device registers, runs jobs and hears of replies in the background', async ({ app }) => {
  const { live } = app.platform;
  const registered = new Promise((resolve) => live.on('device:register', (_, device) => resolve(device)));
  await app.context.addInitScript(fakeDesktopShell);
  await app.signIn('Mira');
  expect(await registered).toMatchObject({ deviceId: 'desk', hostname: '', roots: [] });
  // The shell offers a secure store, so the refresh token must not lie in the page's storage as
  // well.
  expect(await app.page.evaluate(() => localStorage.getItem('refreshToken'))).toBeNull();

  // Without an id no result can be assigned, so this job must leave no entry. It goes first, so
  // that it can't hold up the jobs behind it unnoticed.
  live.send('user:1', 'device:job', { command: 'no id' });
  // The slash in the id shows that the result finds its way back under exactly this key.
  live.send('user:1', 'device:job', { jobId: 'a/1', command: 'list' });
  live.send('user:1', 'device:job', { jobId: 'b', command: 'break' });
  await expect
    .poll(() => app.platform.deviceJobResults)
    .toEqual({
      'a/1': { ok: true, output: 'list', authorized: true },
      b: { ok: false, error: 'DEVICE_JOB_FAILED' },
    });

  // A page that nobody looks at.
  await app.page.evaluate(() => Object.defineProperty(document, 'hidden', { value: true }));
  // Of these five events two may notify: the finished reply of an agent and the approval that is
  // still open. The human's message, the unfinished reply and the approval already given stay
  // silent. The reply also uses the other spelling of the field names, `sender_type` and
  // `team_id`.
  live.send('user:1', 'team:message', { senderType: 'human', teamId: 12 });
  live.send('user:1', 'team:message', { senderType: 'agent', eventFinalized: false, teamId: 11 });
  live.send('user:1', 'team:message', { sender_type: 'agent', team_id: 11 });
  live.send('user:1', 'team:pac-approval', { teamId: 11, approval: { status: 'approved' } });
  live.send('user:1', 'team:pac-approval', { teamId: 11 });
  await expect
    .poll(() => app.page.evaluate(() => (window as unknown as { shellLog: unknown }).shellLog))
    .toEqual([
      ['Kovalo', 'Weni sent you a new message.', '11'],
      ['Kovalo — Action Needed', 'Weni is waiting for your approval.', '11'],
    ]);
});

test('after a dropped connection the screens are told to catch up, and not before', async ({ app }) => {
  await app.context.addInitScript(() => {
    const reasons: string[] = [];
    Object.assign(window, { reasons });
    window.addEventListener('kovalo:resync', (event) => reasons.push((event as CustomEvent).detail.reason));
  });
  const joined: unknown[] = [];
  app.platform.live.on('user:join', (_, user) => {
    // The chat has a connection of its own, which names no address.
    if ((user as { email?: string }).email) joined.push(user);
  });
  await app.signIn('Mira');
  await expect.poll(() => joined).toEqual([{ userId: 1, email: 'mira@kovalo.test' }]);
  const reasons = () => app.page.evaluate(() => (window as unknown as { reasons: string[] }).reasons);
  // The first connection is no reconnection, so nothing may ask the screens to catch up yet.
  expect(await reasons()).toEqual([]);

  // The connection comes back with a token that has run out meanwhile.
  app.expireTokens();
  app.platform.live.drop();
  await expect.poll(reasons).toEqual(['socket_reconnect']);
  // The page has to introduce itself again on the new connection.
  await expect.poll(() => joined).toHaveLength(2);
});

/** A phone whose container can't say what it is, but hands its notifications over. */
function fakePhoneShell() {
  const handlers = new Map<string, (event: object) => void>();
  Object.assign(window, {
    // Lets the test play the part of the phone; an event without a registered handler is ignored.
    hear: (event: string, detail: object) => handlers.get(event)?.(detail),
    KovaloPlugins: {
      getPlatform() {
        // The rest of the test can pass only if the program copes with this error and still uses
        // the plugin.
        throw new Error('The container is not ready.');
      },
      PushNotifications: {
        addListener: (event: string, handler: (event: object) => void) => handlers.set(event, handler),
        checkPermissions: async () => ({ receive: 'granted' }),
        register: async () => {},
      },
    },
  });
}

test('on a phone a tap on a notification opens its space, and the sign-out ends them', async ({ app }) => {
  const context = await app.visitor(phone, touch);
  await context.addInitScript(fakePhoneShell);
  const page = await context.newPage();
  const session = await context.newCDPSession(page);
  // Reserves 47 pixels at the top, as a phone with a notch does; the heading is measured against
  // it below.
  await session.send('Emulation.setSafeAreaInsetsOverride', { insets: { top: 47 } });
  // Passed as a string, because `hear` is a global of the page that this module doesn't know.
  const hear = (event: string, detail: object) =>
    page.evaluate(`hear('${event}', ${JSON.stringify(detail)})`);
  const tap = (teamId: number) =>
    hear('pushNotificationActionPerformed', { notification: { data: { teamId } } });

  await app.signIn('Mira', page);
  const file = { name: 'lamp.txt', mimeType: 'text/plain', buffer: Buffer.from('A lamp') };
  // Attached but not sent, so that the way to the other space and back can show whether it is
  // kept.
  await page.locator('input[type=file][multiple]').setInputFiles(file);
  await page.getByText('Ready').waitFor();
  await hear('registration', { value: 'token-1' });
  await tap(12);
  const space = page.getByRole('heading', { level: 1 });
  await space.getByText('Studio').waitFor();
  expect((await space.boundingBox())?.y).toBeGreaterThanOrEqual(47);
  await tap(11);
  await page.getByText('Ready').waitFor();

  // A full load: the fake shell starts again and reports no token this time, yet the sign-out
  // still has to withdraw the device.
  await page.goto('/notifications');
  await page.getByRole('button', { name: 'Sign out' }).click();
  await expect.poll(() => app.requests).toContain('DELETE /push/devices');
});
