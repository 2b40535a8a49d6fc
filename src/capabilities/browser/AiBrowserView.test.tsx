/*
 * Tests how a view of the AI browser begins, changes hands and ends, seen from the page and from
 * the simulated server. The remote screen is replaced by a stub whose callbacks the tests fire
 * themselves, so a connection comes and breaks on command. The requests that leave the page are
 * recorded, because many cases are about how often something is asked for. A test usually opens
 * the view, calls connect, acts as the owner or the assistant, and then compares the counts and
 * the status kept by the server.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { StrictMode } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fails, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { AiBrowserView } from './AiBrowserView';

/** The remote screen has tests of its own, in a real browser. */
const session = vi.hoisted(() => ({ connected: () => {}, lost: () => {}, opened: 0 }));
vi.mock('./vncClient', () => ({ VncClient: class {} }));
// The stub counts the sessions and keeps the callbacks of the latest one. It needs session while
// the mocks are set up, before ordinary constants exist, which is why that object is hoisted.
vi.mock('./vncSession', () => ({
  openTakeoverVncSession: ({ onConnected, onDisconnected }: Record<string, () => void>) => {
    session.opened += 1;
    Object.assign(session, { connected: onConnected, lost: onDisconnected });
    return { close() {}, setViewOnly() {}, setViewport() {} };
  },
}));

const requests: string[] = [];
/**
 * Compares the end of the address only, so '/end' finds the request whatever the id of the
 * takeover before it.
 */
const count = (end: string) => requests.filter((address) => address.endsWith(end)).length;

beforeEach(() => {
  signInAs('Mira');
  requests.length = 0;
  session.opened = 0;
  // Listeners outlive a test. Without this, each later test would record a request several times
  // and the counts would be wrong.
  server.events.removeAllListeners();
  server.events.on('request:start', ({ request }) => {
    requests.push(`${request.method} ${new URL(request.url).pathname}`);
  });
});

afterEach(() => void vi.useRealTimers());

/**
 * Strict mode runs effects twice on mounting, which would reveal a view that is requested or ended
 * once too often.
 */
function open() {
  const onClose = vi.fn();
  const view = show(
    <StrictMode>
      <AiBrowserView teamId="11" language="en" onClose={onClose} />
    </StrictMode>,
  );
  return { ...view, onClose };
}

/** The server knows that somebody looks. */
async function connect() {
  await waitFor(() => expect(session.opened).toBeGreaterThan(0));
  // A real connection would turn the takeover active on the server; the stub can't, so the store
  // is changed before the page hears of the connection.
  for (const one of platform.browsers.of(11)) if (one.status === 'pending') one.status = 'active';
  act(session.connected);
}
const button = (name: string) => screen.findByRole<HTMLButtonElement>('button', { name });
/**
 * Gives unwanted requests 30 ms to show up, since a count that should stay the same offers nothing
 * to wait for.
 */
const pause = () => act(() => new Promise((resolve) => setTimeout(resolve, 30)));

test('a view is asked for once and ends once, whoever ends it first', async () => {
  const { unmount } = open();
  await connect();
  await pause();
  expect([count('/owner-view'), count('/open'), session.opened, count('/end')]).toEqual([1, 0, 1, 0]);
  // Leaving the page and unmounting each end the view. Both happen here, yet a single request may
  // go out.
  act(() => void window.dispatchEvent(new Event('pagehide')));
  unmount();
  await pause();
  expect(count('/end')).toBe(1);
  expect(platform.browsers.of(11)[0]?.status).toBe('ended');
});

test('a view whose answer finds nobody is ended at once', async () => {
  const { unmount } = open();
  // The view is left once its request has gone out, with nobody there to show the answer to; the
  // takeover it creates must still be ended.
  await waitFor(() => expect(count('/owner-view')).toBe(1));
  unmount();
  await waitFor(() => expect(platform.browsers.of(11)[0]?.status).toBe('ended'));
});

test('the owner takes over and hands back; what fails can be tried again', async () => {
  const { user, onClose } = open();
  await connect();
  await user.click(await button('Take control'));
  // Allows for the seconds that pass before the text is found: 15:00 or anything from 14:50 to
  // 14:59.
  await screen.findByText(/^Remaining 15:00|^Remaining 14:5/);
  expect(screen.queryByRole('alert')).toBeNull();
  // Taking control keeps the session that is already open and doesn't close the window.
  expect([session.opened, onClose.mock.calls]).toEqual([1, []]);

  server.use(http.post('*/return', () => HttpResponse.error(), { once: true }));
  await user.click(await button('Hand back to AI'));
  await screen.findByText('Could not save your decision. Please retry.');
  await user.click(await button('Hand back to AI'));
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(platform.browsers.of(11)[0]?.status).toBe('returned');
});

test('a connection that breaks waits for its owner, and gets a new token', async () => {
  const { user } = open();
  await connect();
  act(session.lost);
  await user.click(await button('Reconnect'));
  await waitFor(() => expect(session.opened).toBe(2));
  // Reconnecting opens the same takeover again: one more '/open', but no second request for a view
  // and no end.
  expect([count('/owner-view'), count('/open'), count('/end')]).toEqual([1, 1, 0]);
});

test('an assistant that needs its owner is joined, and goes on waiting when the window closes', async () => {
  platform.browsers.askForOwner(11, 'login');
  const { user, onClose, unmount } = open();
  await connect();
  await screen.findByText(/Closing this window does not hand the browser back/);
  await user.click(await button('Close window'));
  expect(onClose).toHaveBeenCalled();
  unmount();
  await pause();
  // A single entry shows that the request was joined, not doubled by a view of its own, and
  // 'active' that closing didn't end it.
  expect(platform.browsers.of(11).map(({ status }) => status)).toEqual(['active']);
});

test('an assistant that ends the view is followed as soon as its request is there', async () => {
  vi.useFakeTimers({ shouldAdvanceTime: true });
  open();
  await connect();
  let isDown = true;
  // While isDown is set the list can't be read. Returning undefined afterwards passes the request
  // on to the usual handler, which knows the assistant's request by then.
  server.use(http.get('*/takeovers', () => (isDown ? HttpResponse.error() : undefined)));
  platform.browsers.askForOwner(11, 'login');
  await vi.advanceTimersByTimeAsync(5000);
  await screen.findByText(/^Your AI computer is temporarily unreachable/);
  isDown = false;
  await vi.advanceTimersByTimeAsync(5000);
  await screen.findByText(/Closing this window does not hand the browser back/);
  expect(screen.queryByText(/^Your AI computer is temporarily unreachable/)).toBeNull();
});

test.each([
  ['refused', () => fails('/personal-ai/11/takeovers/owner-view', 200)],
  [
    'answered with nothing',
    () => http.post('*/takeovers/owner-view', () => HttpResponse.json({ success: true, data: null })),
  ],
])('a request for a view that is %s says so', async (_, answer) => {
  server.use(answer());
  open();
  await screen.findByText('Your AI computer is temporarily unreachable. Please try again later.');
});
