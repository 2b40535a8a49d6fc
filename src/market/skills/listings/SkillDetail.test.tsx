/*
 * Drives `SkillDetail` as a visitor and as signed-in users, through favoriting, sharing, hiring
 * and loading. The page speaks through the browser's `alert` and `confirm`, so both are replaced
 * and their calls are what the tests check. Where one test opens the page several times, `cleanup`
 * removes the earlier page first, or the queries would find two of each button.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { fails, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { SkillDetail } from './SkillDetail';

const alert = vi.spyOn(window, 'alert');
const confirm = vi.spyOn(window, 'confirm');

beforeEach(() => {
  alert.mockReset().mockReturnValue();
  // Every question is answered with no unless a test says otherwise.
  confirm.mockReset().mockReturnValue(false);
});

/**
 * The route pattern is needed because the page reads its id from the address.
 */
const open = (id = 1) => show(<SkillDetail />, { at: `/skills/${id}`, route: '/skills/:id' });
const button = (name: string | RegExp) => screen.findByRole('button', { name });

test('a heart follows the server', async () => {
  const visitor = open(2);
  await visitor.user.click(await button('Favorite'));
  expect(visitor.address()).toMatch(/^\/login\?return=/);
  cleanup();

  signInAs('Mira');
  const { user } = open(2);
  // Only the first toggle is refused; the next press goes through to the platform.
  server.use(
    msw.post('*/api/skills/2/favorite', () => HttpResponse.json({ success: false }), { once: true }),
  );
  await user.click(await button('Favorite'));
  await waitFor(() => expect(alert.mock.calls).toEqual([['Operation failed, please retry']]));
  await user.click(await button('Favorite'));
  // The button's name tells the state: this press finds it marked, and the wait after it finds it
  // unmarked again.
  await user.click(await button('Remove from Favorites'));
  await button('Favorite');
  expect(alert).toHaveBeenCalledOnce();
});

test('only a copied link counts as copied', async () => {
  const { user } = open();
  await user.click(await button('Share'));
  await waitFor(() => expect(alert.mock.lastCall).toEqual(['Link copied to clipboard']));
  // From here on the clipboard refuses, so the same press must give the other message.
  vi.spyOn(navigator.clipboard, 'writeText').mockRejectedValue(new Error());
  await user.click(await button('Share'));
  await waitFor(() => expect(alert.mock.lastCall).toEqual(['Copy failed, please copy link manually']));
});

test('a hire begins with an account and a verified address', async () => {
  const hire = async () => {
    const { user, address } = open();
    await user.click(await button(/I Want to Hire/));
    // Read before `cleanup` takes the page away.
    const led = address();
    cleanup();
    return led;
  };
  expect(await hire()).toMatch(/^\/login\?return=/);
  signInAs('Mira');
  expect(await hire()).toBe('/hire/1');
  signInAs('Theo');
  expect(await hire()).toBe('/skills/1');
  // Theo alone was asked; the refusal kept him on the page. Neither the visitor nor Mira saw a
  // question.
  expect(confirm).toHaveBeenCalledOnce();
});

test('a listing shows what it holds; one that is gone differs from one that cannot be loaded', async () => {
  // Leaves out every long text, so only sections with fields marked `always` may appear beside the
  // basic information. The price of '12.9' is cut to 12, not rounded.
  const skill = { id: 1, title: 'Wicks', price: '12.9', tags: 'Wax, Paper', skillUser: { username: 'Juno' } };
  server.use(msw.get('*/api/skills/1', () => HttpResponse.json({ success: true, data: skill })));
  open();
  await screen.findByText('12 USD');
  expect(screen.getAllByRole('listitem').map(({ textContent }) => textContent)).toEqual(['Wax', 'Paper']);
  screen.getByText('Juno');
  expect(screen.getAllByRole('heading', { level: 2 }).map(({ textContent }) => textContent)).toEqual([
    'Basic Information',
    'Deliver',
    'Terms Description',
  ]);
  cleanup();
  open(999);
  await screen.findByText('Skill does not exist');
  cleanup();
  server.use(fails('/skills/1', 503));
  open();
  await screen.findByText('The skill could not be loaded.');
});
