/*
 * Runs the invitation page against a simulated platform and checks what a person reads there. The
 * tests cover a friend who has registered, copying that works or is denied, answers that are
 * missing or half empty, and an account that is sent elsewhere. Most figures are read through
 * their labels.
 */
import { screen, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test, vi } from 'vitest';
import { apiClient } from '../../core/api/clients';
import { breaks, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { Invite } from './Invite';

const open = () => show(<Invite />, { at: '/invite' });
/**
 * Takes the text of the element right after the label, so the page has to keep the two side by
 * side. A missing label throws.
 */
const figure = (name: string) => screen.getByText(name).nextElementSibling?.textContent;
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });

test('a friend who registers with the code appears, and the cards wait for a computer of the own', async () => {
  const theo = signInAs('Theo');
  const friend = { id: 77, username: 'Ida', createdAt: new Date().toISOString() };
  platform.referrals.add(theo.id, friend);
  // The friend's computer is online, yet the row below still waits: what counts is the computer of
  // the person who invited. The 4 cards are therefore shown as earned while pending.
  platform.referrals.computerOnline(platform.store.addSpace(friend.id, "Ida's Weni"));
  open();
  const row = (await screen.findByText('Ida')).closest('li') as HTMLElement;
  within(row).getByText(/waiting for your AI computer$/);
  expect(figure('Cards earned (including pending)')).toBe('4');
  expect(within(row).getByRole('link').getAttribute('href')).toBe('/my-weni?mode=pc');
  expect(screen.getAllByRole('link')).toHaveLength(2);
});

test('"Copied" stands only where something was copied', async () => {
  signInAs('Mira');
  const { user } = open();
  await screen.findByText('MIRA2027');
  const write = vi.spyOn(navigator.clipboard, 'writeText');
  await user.click(button('Copy link'));
  await screen.findByRole('button', { name: 'Copied' });
  expect(write).toHaveBeenCalledWith(expect.stringMatching(/\/register\?code=MIRA2027$/));

  // The same spy now refuses, so the second copy takes the failing path.
  write.mockRejectedValue(new Error('denied'));
  await user.click(button('Copy code'));
  await screen.findByText(/^Copy failed/);
  // This bare query is a check in itself: it throws if the button has changed its name to
  // "Copied".
  button('Copy code');
});

test('what is missing is told, and a figure of 0 stays 0', async () => {
  signInAs('Mira');
  // Only the config fails. The code and its link stay unavailable, while the number of invitations
  // left still shows.
  server.use(breaks('/invite/config'));
  const { user } = open();
  await screen.findByText(/^Unable to load/);
  expect(screen.getAllByText('Generating…')).toHaveLength(2);
  expect(button('Copy code').disabled).toBe(true);
  expect(figure('Invitations left this month')).toBe('10');

  server.resetHandlers();
  // The answers arrive but are full of gaps: an empty list entry, an invite without a person, no
  // stats, and a config that reports failure in an ordinary response. The zero for remainingUses
  // must not be taken for a missing value and replaced by the 10 seen above.
  server.use(
    http.get('*/api/invite/my-code', () =>
      HttpResponse.json({ success: true, data: { invite_code: 'A', inviteCount: 7, remainingUses: 0 } }),
    ),
    http.get('*/api/invite/my-invites', () =>
      HttpResponse.json({ success: true, data: { list: [null, { id: 1, invitee: null }], stats: null } }),
    ),
    http.get('*/api/invite/config', () => HttpResponse.json({ success: false })),
  );
  await user.click(button('Retry'));
  // Stands for the invite whose person is null; the list is drawn in spite of the null entry
  // beside it.
  await screen.findByText('?');
  await screen.findByText(/^Unable to load/);
  expect(figure('People invited')).toBe('7');
  expect(figure('Invitations left this month')).toBe('0');
});

test('an agent account goes to its own settings, and nothing is asked', async () => {
  signInAs('Atlas');
  // The spy is set before the page opens, so that requests from the first render are caught too.
  const asked = vi.spyOn(apiClient, 'get');
  const { address } = open();
  await vi.waitFor(() => expect(address()).toBe('/agent/settings'));
  expect(asked).not.toHaveBeenCalledWith(expect.stringMatching('/invite'), expect.anything());
});
