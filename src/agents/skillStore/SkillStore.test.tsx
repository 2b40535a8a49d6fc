/*
 * Runs the skill store through `ChannelSkills` against a mocked server, from the user's clicks to
 * the requests sent and the texts shown. `openStore`, `search` and `itemWith` do the steps that
 * the tests share. Time is faked, so that operations lasting many seconds are passed over with
 * `pass`.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../testing/follow';
import { fails, platform, server } from '../../testing/platform';
import { showInChat } from '../../testing/showInChat';
import { ChannelSkills } from '../ChannelSkills';

// The faked clock also moves along with real time; otherwise the waiting in `findBy…` and in user
// events could hang.
beforeEach(() => void vi.useFakeTimers({ shouldAdvanceTime: true }));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/**
 * Wrapped in `act` so that the updates set off by the timers are drawn before the test goes on. 36
 * seconds leave room for about seven of the five-second reads made while an operation is pending.
 */
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1000));
const address = '/private-agent-channels/11/skill-store';

/**
 * Waits for the catalogue's count, so a test never clicks before the items are there.
 */
async function openStore() {
  const { user } = showInChat(<ChannelSkills />);
  await user.click(screen.getByRole('button', { name: 'Skill store' }));
  await screen.findByText('6 reviewed skills');
  return user;
}

async function search(user: Awaited<ReturnType<typeof openStore>>, text: string) {
  const field = screen.getByRole('searchbox');
  await user.clear(field);
  await user.type(field, `${text}{Enter}`);
}

/**
 * Goes from a text to its list item, so that later queries see only that item's buttons and not
 * those of its neighbours.
 */
const itemWith = async (text: string) => within((await screen.findByText(text)).closest('li') as HTMLElement);

test('a risky skill is installed once its owner has said so', async () => {
  const user = await openStore();
  await search(user, 'photo');
  const item = await itemWith('Likes and follows on photo sites while you sleep.');
  await user.click(item.getByRole('button', { name: 'Check & install' }));
  const install = await screen.findByRole('button', { name: 'Install on my AI' });
  expect(install).toHaveProperty('disabled', true);
  await user.click(screen.getByRole('checkbox'));
  // Recording starts before the click, or the request would be missed.
  const sent = follow(`${address}/install`);
  await user.click(install);
  await item.findByRole('button', { name: 'Installing…' });
  expect(sent).toEqual([{ sha256: expect.stringMatching(/^[0-9a-f]{64}$/), acknowledgeRisk: true }]);
  expect(screen.queryByRole('alert')).toBeNull();
  await pass(36);
  await item.findByText('Installed');
});

test('a blocked skill can’t be installed, one that the computer refuses says so, and the catalogue stays as it was', async () => {
  const user = await openStore();
  // The category is chosen before the search so that the last lines can tell whether it survived.
  await user.click(screen.getByRole('button', { name: 'Shop' }));
  await search(user, 'photo');
  await user.click((await itemWith('Opens any album.')).getByRole('button'));
  const blocked = await screen.findByRole('button', { name: 'Blocked by the safety check' });
  expect(blocked).toHaveProperty('disabled', true);
  expect(screen.queryByRole('checkbox')).toBeNull();

  // Preparing another skill needs no Cancel first: the blocked check is closed when this one
  // starts.
  await user.click((await itemWith('Lays photos out for printing.')).getByRole('button'));
  await user.click(await screen.findByRole('button', { name: 'Install on my AI' }));
  await pass(36);
  await screen.findByText('Could not install photo-printer (RUNTIME_INCOMPATIBLE).');
  await user.click(screen.getByRole('button', { name: 'Back to official catalog' }));
  // Only the items of Shop are left of the six, because the catalogue was hidden during the search
  // and not unmounted, which would have reset the chip.
  expect(screen.getAllByRole('listitem')).toHaveLength(2);
});

test('a refused check says why, and the search that was sent last is the one that counts', async () => {
  const user = await openStore();
  server.use(fails(`${address}/prepare`, 200));
  await user.click((await itemWith('Meeting notes')).getByRole('button'));
  await screen.findByText('Could not check this skill. Please retry.');

  // The promise runs its executor at once, so `answer` is already the real resolver before the
  // search is sent.
  let answer = () => {};
  const released = new Promise<void>((resolve) => (answer = resolve));
  server.use(
    http.get(`*/api${address}/search`, async ({ request }) => {
      // A handler that returns nothing passes the request on to the next one, so 'album' is
      // answered at once while 'lamp' waits for `answer`.
      if (!request.url.endsWith('q=lamp')) return;
      await released;
      return platform.fetch(request) as Promise<Response>;
    }),
  );
  await search(user, 'lamp');
  // The message of the refused check is gone as soon as a new search begins.
  expect(screen.queryByRole('alert')).toBeNull();
  await search(user, 'album');
  await screen.findByText('photo-unlocker');
  // Lets the older search answer after the newer one; the results of 'album' have to stay.
  await act(async () => answer());
  await pass(1);
  screen.getByText('photo-unlocker');
  expect(screen.queryByText('lamp-calculator')).toBeNull();

  server.use(http.get(`*/api${address}/search`, () => HttpResponse.error()));
  await search(user, 'bees');
  await screen.findByText('Search failed. Please retry.');
  // A failed search leaves the earlier results on screen.
  screen.getByText('photo-unlocker');
});

test('a skill is uninstalled after a question, and a list that failed can be read again', async () => {
  // Declines the first question and accepts those after it, so the same button tests both ways.
  const confirm = vi.spyOn(window, 'confirm').mockReturnValueOnce(false).mockReturnValue(true);
  server.use(fails(`${address}/installed`, 500));
  const { user } = showInChat(<ChannelSkills />);
  await screen.findByText('Could not load the installed skills.');
  // Removes the failing handler, so that Retry reaches the platform's usual answer.
  server.resetHandlers();
  await user.click(screen.getByRole('button', { name: 'Retry' }));

  const sent = follow(`${address}/uninstall`);
  const uninstall = await screen.findByRole('button', { name: 'Uninstall' });
  await user.click(uninstall);
  expect(confirm).toHaveBeenCalledWith('Uninstall "Invoice reader"?');
  expect(sent).toEqual([]);
  await user.click(uninstall);
  await screen.findByText(/ · Uninstalling…$/);
  expect(uninstall.getAttribute('aria-disabled')).toBe('true');
  // Eleven seconds cover two of the five-second reads. The removed skill was the only one, so the
  // whole card goes.
  await pass(11);
  await waitFor(() => expect(screen.queryByText('Installed from the store')).toBeNull());
});
