/*
 * Exercises both tabs of `MySkills` against the simulated platform. One test takes a listing
 * through a refused switch, a successful one and the way back; the other makes the first tab fail
 * and then opens the second.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, platform, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { MySkills } from './MySkills';

const alert = vi.spyOn(window, 'alert');

beforeEach(() => {
  // Clears the recorded calls too, because the first test counts the alerts.
  alert.mockReset().mockReturnValue();
  signInAs('Mira');
});

const cardOf = async (name: string) =>
  within((await screen.findByRole('heading', { name })).closest('article') as HTMLElement);

test('a listing leaves the market and comes back, and a failure says so', async () => {
  const { user, address } = show(<MySkills />, { at: '/my-skills' });
  // Looks the card up anew for each press, since a switch changes what the card shows.
  const press = async (name: string) =>
    user.click((await cardOf('I repair paper lamps')).getByRole('button', { name }));
  const listing = platform.listings.find(({ id }) => id === 4);

  // Refuses one request only, so the second press reaches the platform's own handler.
  server.use(msw.put('*/api/skills/4', () => HttpResponse.json({ success: false }), { once: true }));
  await press('Unlisted');
  await waitFor(() => expect(alert.mock.calls).toEqual([['Operation failed, please retry']]));

  await press('Unlisted');
  await waitFor(async () => (await cardOf('I repair paper lamps')).getByText('Closed'));
  // `listing` was found before the presses, so this check holds only while the platform changes
  // that same record in place.
  expect(listing?.isPublic).toBe(false);
  await press('List again');
  await waitFor(async () => (await cardOf('I repair paper lamps')).getByLabelText('Listed'));
  expect(listing?.isPublic).toBe(true);
  expect(alert).toHaveBeenCalledOnce();
  expect(address()).toBe('/my-skills');
});

test('the marked services stand behind a tab of their own, whatever becomes of the others', async () => {
  server.use(fails('/skills/my', 500));
  const { user } = show(<MySkills />);
  await screen.findByText('Your skills could not be loaded.');
  expect(screen.queryByText('No created skills')).toBeNull();
  await user.click(screen.getByRole('button', { name: 'My Favorited Skills' }));
  (await cardOf('A market study in two days')).getByText(/^Favoriteat \d+\/\d+\/\d{4}$/);
});
