/*
 * Plays the local calendar's row through the whole capability panel, on a computer, a plain web
 * page and a phone. The device is simulated by the bridge objects on `window`, the platform by a
 * mock server whose answers a test can break and restore. Each test starts from a calendar linked
 * to another device, so linking has to go through a question first.
 */
import { screen, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { DesktopBridge } from '../../core/native/bridges';
import { onAppEvent } from '../../core/realtime/events';
import { fails, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { PacCapabilityPanel } from '../PacCapabilityPanel';

beforeEach(() => {
  // Time still runs by itself, so that the `findBy` queries can poll, and the phone's test can
  // skip ahead.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  signInAs('Mira');
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  // The bridges are plain assignments that `restoreAllMocks` does not undo; left behind, they
  // would make the next test's page look like an app.
  window.kovaloDesktop = undefined;
  window.KovaloNative = undefined;
});

/** The list of a space without an AI computer. */
async function open() {
  const { user } = show(<PacCapabilityPanel teamId={13} language="en" embedded view="connections" />);
  return { user, row: within(await screen.findByRole('group', { name: 'Local calendar' })) };
}

test('a computer links its calendar in place of another device, after a yes', async () => {
  // The first question is answered no, the later ones yes.
  const ask = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  const announced = vi.fn();
  const stop = onAppEvent('kovalo:device-node-updated', announced);
  const enable = vi
    .fn<() => Promise<{ ok?: boolean; error?: string }>>()
    .mockResolvedValueOnce({ ok: false, error: 'WINDOWS_CLASSIC_OUTLOOK_NOT_FOUND' })
    .mockResolvedValue({ ok: true });
  const deviceNode = { getIdentity: async () => ({ ok: true, deviceId: 'pc' }), enableLocalCalendar: enable };
  window.kovaloDesktop = { deviceNode: deviceNode as unknown as DesktopBridge['deviceNode'] };
  // With the link unreadable, the row cannot know of the other device and offers a plain connect.
  server.use(fails('/device-nodes/local-calendar', 500));
  const { user, row } = await open();
  expect(screen.getAllByText('AI Computer only')).toHaveLength(24);
  await row.findByRole('button', { name: 'Connect this device' });
  server.resetHandlers();

  // The server answers again, so this click discovers the phone's link and asks. The no leaves the
  // device untouched, but the button now says what it would do.
  await user.click(await row.findByRole('button', { name: 'Connect this device' }));
  const link = await row.findByRole('button', { name: 'Switch to this device' });
  expect(ask).toHaveBeenCalledWith(expect.stringContaining('linked to "Mira’s phone"'));
  expect(enable).not.toHaveBeenCalled();
  await user.click(link);
  await row.findByText(/^Classic Outlook calendar was not found/);
  await user.click(link);
  await row.findByText('My Device (this device)');
  // Of three attempts, one was declined and one failed; the event belongs to the one that
  // succeeded.
  expect(announced).toHaveBeenCalledOnce();

  // A refused unlinking shows its error and keeps the button, so the same click works once the
  // server is back.
  server.use(fails('/device-nodes/local-calendar', 500));
  await user.click(row.getByRole('button', { name: 'Disconnect' }));
  await row.findByText('Failed to disconnect.');
  server.resetHandlers();
  await user.click(row.getByRole('button', { name: 'Disconnect' }));
  await row.findByRole('button', { name: 'Connect this device' });
  stop();
});

test('a web page can only unlink a device, which shows even if nothing can be read then', async () => {
  const { user, row } = await open();
  await row.findByText('Linked · Offline');
  // Reading fails from here on, so the new state has to come from the unlinking itself and not
  // from a fresh read.
  server.use(http.get('*/api/device-nodes/local-calendar', () => HttpResponse.error()));
  await user.click(row.getByRole('button', { name: 'Disconnect' }));
  await row.findByText('Connect in App');
  expect(row.queryByRole('button')).toBeNull();
});

test('a phone whose user never answers may not read the calendar', async () => {
  vi.spyOn(window, 'confirm').mockReturnValue(true);
  // Records the request and never answers it.
  const requestCalendarPermission = vi.fn();
  const getDeviceIdentity = () => JSON.stringify({ ok: true, deviceId: 'phone-2', deviceLabel: 'Pocket' });
  window.KovaloNative = { getDeviceIdentity, requestCalendarPermission };
  const { user, row } = await open();
  const link = await row.findByRole('button', { name: 'Switch to this device' });
  await user.click(link);
  // Silence for 30 seconds counts as a denial, and the waiting resolver is removed from `window`
  // with it.
  await vi.advanceTimersByTimeAsync(30_000);
  await row.findByText(/^Calendar permission was denied/);
  expect(window.__kovaloCalendarPermResolve).toBeUndefined();

  await user.click(link);
  // The second click has installed a new resolver, which the test calls as the phone would to
  // grant permission.
  window.__kovaloCalendarPermResolve?.(true);
  await row.findByText('Pocket (this device)');
});
