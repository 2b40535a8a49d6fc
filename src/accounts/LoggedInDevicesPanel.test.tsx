/*
 * Runs the devices panel against the mock platform server: ending one sign-in or all others,
 * ending the current one, and what stays on screen when a request fails. open signs a user in and
 * renders the panel; the row it returns limits queries to one list item, since the sign-out
 * buttons of the rows share one name. A test that needs a special answer sets it with server.use,
 * before open if it concerns the first load, otherwise after it.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { fails, losesAnswer, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { LoggedInDevicesPanel } from './LoggedInDevicesPanel';

async function open(onSignedOutCurrent = () => {}) {
  signInAs('Mira');
  const view = show(<LoggedInDevicesPanel onSignedOutCurrent={onSignedOutCurrent} />);
  const row = async (text: string) => within((await screen.findByText(text)).closest('li') as HTMLElement);
  return { ...view, row };
}

test('any other device can be signed out, and all of them at once', async () => {
  const { user, row } = await open();
  await user.click((await row('iPhone 17')).getByRole('button'));
  await user.click(await screen.findByText('Sign out all other devices (1)'));
  await screen.findByText('Only this device is currently signed in.');
  // The button that is left belongs to the current device, which can be signed out too.
  expect(screen.getAllByRole('button', { name: 'Sign out' })).toHaveLength(1);
  (await row('Chrome on Linux')).getByText('Current device');
});

test('after a lost answer the list shows what is left', async () => {
  const { user, row } = await open();
  const iphone = await row('iPhone 17');
  server.use(losesAnswer('/auth/sessions/*'));
  await user.click(iphone.getByRole('button'));
  await screen.findByText('Failed to sign out this device.');
  // Three devices are listed at first, two of them others. The 1 shows that the list caught up
  // although the action reported a failure.
  await screen.findByText('Sign out all other devices (1)');
});

test('the end of this very sign-in is left to the screen around', async () => {
  const onSignedOutCurrent = vi.fn();
  const { user, row } = await open(onSignedOutCurrent);
  await user.click((await row('Chrome on Linux')).getByRole('button'));
  await waitFor(() => expect(onSignedOutCurrent).toHaveBeenCalledWith());
  // The row is still there: the panel calls the callback and leaves its list alone.
  await row('Chrome on Linux');
});

test('a first load that failed says so, and nothing about the devices', async () => {
  server.use(fails('/auth/sessions', 500));
  const { user, row } = await open();
  await screen.findByText('Unable to load logged-in devices.');
  // Without a loaded list neither the text for no sessions nor the one for a single device may
  // appear.
  expect(screen.queryByText(/^No active|^Only this/)).toBeNull();
  // Drops the failing handler, so that Retry gets the regular answer.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await row('iPhone 17');
});

test('an odd entry leaves the list as it is', async () => {
  // The null must not break the list, and the number 7 as platform has no icon of its own, so that
  // row gets the globe.
  const sessions = [null, { id: 1, platform: 7, deviceLabel: 'Old phone' }];
  server.use(http.get('*/api/auth/sessions', () => HttpResponse.json({ success: true, data: { sessions } })));
  const { row } = await open();
  await row('Old phone');
});

test('a failure keeps the list, and the next action clears its text', async () => {
  const { user, row } = await open();
  const iphone = await row('iPhone 17');
  // The first of these is a refusal with HTTP status 200, which has to count as a failure just as
  // the 500 does.
  server.use(fails('/auth/sessions/s2', 200), fails('/auth/sessions', 500));
  await user.click(iphone.getByRole('button'));
  await screen.findByText('Failed to sign out this device.');
  await user.click(screen.getByRole('button', { name: 'Refresh' }));
  await screen.findByText('Unable to load logged-in devices.');
  expect(screen.queryByText('Failed to sign out this device.')).toBeNull();
  expect(screen.getAllByRole('button', { name: 'Sign out' })).toHaveLength(3);
});
