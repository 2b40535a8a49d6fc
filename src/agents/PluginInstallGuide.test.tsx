/*
 * Tests the binding guide as an owner reaches it, through the team chat and its settings, and the
 * copy button by itself. The mocked platform answers the requests, and single tests override its
 * release pointer to see how the guide copes with a changed or faulty one.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, expect, test, vi } from 'vitest';
import { TeamChat } from '../app/chat/TeamChat';
import { platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { CopyableCommand } from './CopyableCommand';

// The last test fakes the clock; restoring it here also works when that test fails halfway.
afterEach(() => void vi.useRealTimers());

const pointer = '*/downloads/kovalo-channel-openclaw/latest.json';
/**
 * Takes the platform's usual answer and replaces some of its properties. One set to undefined
 * disappears altogether, since JSON leaves it out.
 */
const releases = (change: object) =>
  http.get(pointer, async ({ request }) =>
    HttpResponse.json({ ...(await (await platform.fetch(request)).json()), ...change }),
  );

async function open() {
  signInAs('Mira');
  const { user } = show(<TeamChat />, { at: '/team-chat?teamId=13', route: '/team-chat' });
  await user.click(await screen.findByRole('button', { name: 'Private channel settings' }));
  await user.click(await screen.findByRole('button', { name: 'Connection & plugin' }));
  await user.click(await screen.findByRole('button', { name: 'Binding guide' }));
  return user;
}

test('the guide names the channel, the release and how to check it, and closes back to the settings', async () => {
  const user = await open();
  await screen.findByText(/\(3\.0\.72-kovalo-r20\)/);
  screen.getByText('13');
  expect(screen.getByText('KOVALO_BINDING_GENERATION').nextSibling?.textContent).toBe('1');
  // The checksum line needs two spaces between hash and file name. Testing Library normally
  // collapses whitespace before matching, so the normalizer is replaced by one that changes
  // nothing.
  screen.getByText((text) => /^echo "[0-9a-f]{64} {2}kovalo\.zip" \| sha256sum -c -$/.test(text), {
    normalizer: (text) => text,
  });
  expect(screen.queryByText(/in a newer release/)).toBeNull();
  await user.click(screen.getByRole('button', { name: 'Close' }));
  // Closing has to return the focus to the button that opened the guide.
  expect(document.activeElement?.textContent).toBe('Binding guide');
});

test('a release with another guide warns, and a pointer that is wrong is left out', async () => {
  // Without a guideVersion the release cannot equal the version this guide was written for, which
  // is what brings up the warning.
  server.use(releases({ guideVersion: undefined }));
  const user = await open();
  await screen.findByText(/in a newer release/);
  await user.click(screen.getByRole('button', { name: 'Close' }));

  const asked = vi.fn();
  server.use(releases({ size: 0 }), http.get(pointer, asked));
  // A pointer that is left out changes nothing on the page that could be awaited. The listener
  // reports that a mocked answer was given, so the absence checked below is not merely that of a
  // request still under way.
  server.events.on('response:mocked', asked);
  await user.click(screen.getByRole('button', { name: 'Binding guide' }));
  await waitFor(() => expect(asked).toHaveBeenCalled());
  screen.getByText('Run the install command below in the same terminal.', { exact: false });
  expect(screen.queryByText(/in a newer release|kovalo-r20/)).toBeNull();
});

test('a command tells for a while that it was copied, or that it was not', async () => {
  // The fake clock also moves along with real time, so that the waiting inside user events and
  // findBy queries can end.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));
  const { user } = show(<CopyableCommand command="ls" language="en" />);
  const write = vi.spyOn(navigator.clipboard, 'writeText');
  const button = screen.getByRole('button', { name: 'Copy code' });
  await user.click(button);
  await pass(2);
  await user.click(button);
  screen.getByText('Copied');
  await pass(0.6);
  expect(screen.queryByText('Copied')).toBeNull();
  // A refused clipboard write has to lead to the failure text.
  write.mockRejectedValue(new Error('denied'));
  await user.click(button);
  await screen.findByText('Copy failed; please copy manually');
});
