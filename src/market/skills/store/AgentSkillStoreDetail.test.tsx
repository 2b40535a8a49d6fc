/*
 * Drives the page of one package as a user would, against a simulated platform whose wallets
 * change with each purchase. A test overrides single answers with server.use and takes them back
 * with server.resetHandlers, so that one open page meets first a failure and then the normal
 * server. The browser's alert and the saving of files are spies, which is how the tests see what
 * was announced and what was stored.
 */
import { cleanup, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http as msw } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import * as saving from '../../../core/ui/controls/saveAs';
import { follow } from '../../../testing/follow';
import { breaks, fails, platform, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { AgentSkillStoreDetail } from './AgentSkillStoreDetail';

const alert = vi.spyOn(window, 'alert');
const save = vi.spyOn(saving, 'saveFile');

beforeEach(() => {
  // The empty return value is set after the reset because the reset takes it away; with it,
  // neither a real alert nor a real save runs in a test.
  alert.mockReset().mockReturnValue();
  save.mockReset().mockReturnValue();
});

/**
 * Package 22 costs 5 USD, and package 21, which some tests open instead, is free.
 */
const open = (id = 22) =>
  show(<AgentSkillStoreDetail />, { at: `/agent-skills-store/${id}`, route: '/agent-skills-store/:id' });
const button = (name: string | RegExp) => screen.findByRole<HTMLButtonElement>('button', { name });
/**
 * The button is looked up anew in every attempt, so it may be drawn again while the balance loads.
 */
const enabled = async (name: string) =>
  waitFor(async () => expect((await button(name)).disabled).toBe(false));

test('a package whose answer got lost is paid again only by somebody who has seen the first payment', async () => {
  signInAs('Mira');
  platform.wallets.of(1).available = 12;
  const { user } = open();
  await user.click(await button('Download(5USD)'));
  await screen.findByText('currentcanBalance:12USD');
  server.use(
    msw.get('*/api/agent-skills-store/22/download', async ({ request }) => {
      // The platform books the payment, 12 - 5 = 7, and only then is its answer replaced by a
      // network error: the money is gone, but the page has no file.
      await platform.fetch(request);
      return HttpResponse.error();
    }),
  );
  await user.click(await button('Confirm Download'));
  await screen.findByText(/^No answer came/);
  await screen.findByText('currentcanBalance:7USD');

  server.resetHandlers();
  // This second confirmation must not pay. The page shows the earlier payment instead, and the
  // wallet stays at 7.
  await user.click(await button('Confirm Download'));
  await screen.findByText(/• 5\.00 USD · Skill package: .* · /);
  expect(platform.wallets.of(1).available).toBe(7);
  // Only this explicit repeat pays again, 7 - 5 = 2. Two payments have then led to one saved file,
  // since the first answer never arrived.
  await user.click(await button('Send again'));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(save.mock.calls.map(([, name]) => name)).toEqual(['会议记录.zip']);

  // Operators find it among the sales.
  expect(platform.wallets.movements()[0]).toMatchObject({ personId: 1, businessType: 'skill_download' });

  // Two dollars are left.
  await user.click(await button('Download Skill Package(5USD)'));
  await screen.findByText('currentcanBalance:2USD');
  // A balance of 2 is less than the price of 5, so the dialog doesn't let the purchase start.
  expect((await button('Confirm Download')).disabled).toBe(true);
});

test('a download says why it was refused, and saves nothing else than a package', async () => {
  signInAs('Mira');
  const { user } = open();
  await user.click(await button('Download(5USD)'));
  await enabled('Confirm Download');
  // The wallet is emptied to 3 after the dialog has read a sufficient balance. The button
  // therefore stays enabled, and the refusal has to come from the server.
  platform.wallets.of(1).available = 3;
  await user.click(await button('Confirm Download'));
  await screen.findByText('Insufficient credits!Need 5 credits, currentcan 3 credits');
  // The first page is removed, or its buttons would be found along with those of the next one.
  cleanup();

  const free = open(21);
  await free.user.click(await button('Free Download'));
  // This answer succeeds as far as HTTP goes but carries a web page, which must not be saved under
  // the name of a package.
  server.use(msw.get('*/api/agent-skills-store/21/download', () => HttpResponse.html('<p>Sign in</p>')));
  await free.user.click(await button('Confirm Download'));
  await screen.findByText('Download failed, please retry');
  // The spy is reset only between tests, so this covers the refused purchase and the free download
  // alike.
  expect(save).not.toHaveBeenCalled();
});

test('a balance that cannot be read blocks the purchase until it can', async () => {
  signInAs('Mira');
  server.use(breaks('/credits/balance'));
  const { user } = open();
  await user.click(await button('Download(5USD)'));
  await screen.findByText('The balance could not be loaded.');
  // Without a known balance the purchase stays blocked; the Retry button below has to load it
  // before the dialog goes on.
  expect((await button('Confirm Download')).disabled).toBe(true);
  server.resetHandlers();
  await user.click(await button('Retry'));
  await enabled('Confirm Download');
});

test('a review is kept with its stars until it was sent', async () => {
  signInAs('Mira');
  const first = open(21);
  await first.user.click(await button('2 stars'));
  await first.user.type(screen.getByRole('textbox'), ' Fits. ');
  // The page is unmounted before anything was sent. The two stars and the text, with its spaces,
  // have to be there when the page opens again.
  first.unmount();
  const { user } = open(21);
  // The first request gets this failure and the second one goes through, while the list collects
  // the body of both.
  const sent = follow('/agent-skills-store/21/reviews', { success: false, code: 'BUSY' });
  await user.click(await button('Submit Review'));
  await waitFor(() => expect(alert.mock.calls).toEqual([['Failed to submit review']]));
  await user.click(await button('Submit Review'));
  await screen.findByText('User Reviews (4)');
  // After the successful sending the draft is gone: the text is empty and the stars are back at
  // five.
  await waitFor(() => expect(screen.getByRole<HTMLTextAreaElement>('textbox').value).toBe(''));
  expect((await button('5 stars')).getAttribute('aria-pressed')).toBe('true');
  expect(sent).toEqual([
    { rating: 2, content: ' Fits. ' },
    { rating: 2, content: ' Fits. ' },
  ]);
  // Only the failure was announced by an alert; the success shows in the list and the emptied
  // form.
  expect(alert).toHaveBeenCalledOnce();
});

test('a heart that was refused says so, and visitors sign in first', async () => {
  const visitor = open();
  expect(screen.queryByRole('textbox')).toBeNull();
  await visitor.user.click(await button('Favorites'));
  expect(visitor.address()).toMatch(/^\/login\?return=/);
  cleanup();
  signInAs('Mira');
  // Package 22 starts as a favorite. The refused request must leave it so, which is why the next
  // click finds "Favorited" again; the accepted one then turns it into "Favorites".
  server.use(fails('/agent-skills-store/22/favorite', 500));
  const { user } = open();
  await user.click(await button('Favorited'));
  await waitFor(() => expect(alert.mock.calls).toEqual([['Operation failed, please retry']]));
  server.resetHandlers();
  await user.click(await button('Favorited'));
  await button('Favorites');
});

test('anonymous reviews have no name, and a package that is gone leads to the catalogue', async () => {
  open(21);
  await screen.findByText('Exact, but it takes my sevens for ones.');
  // The search is limited to the section around the heading, because the page has other lists,
  // such as the tags.
  const reviews = within(screen.getByRole('heading', { name: /User Reviews/ }).parentElement as HTMLElement);
  const texts = reviews.getAllByRole('listitem').map(({ textContent }) => textContent);
  expect(texts[0]).toMatch(/^JJun/);
  // The pattern covers the whole text of the item, so an anonymous review with no comment may show
  // its date and nothing else.
  expect(texts[2]).toMatch(/^\d{4}\/\d\d\/\d\d \d\d:\d\d$/);
  cleanup();
  // An unknown id leads away to the catalogue, whereas the broken request further down keeps the
  // visitor on the page with a message.
  const { address } = open(999);
  await waitFor(() => expect(address()).toBe('/agent-skills-store'));
  cleanup();
  server.use(breaks('/agent-skills-store/21'));
  open(21);
  await screen.findByText('The skill could not be loaded.');
});
