/*
 * Plays a signed-in user at the list of AI computers, with the test platform answering the
 * requests. Each test opens the page, finds a card by its name and works within it. Handlers added
 * in a test replace single answers to stage a refusal, a late quote, a changed price or a lost
 * answer. What is checked is how the page stands afterwards: the card, its error text, or the key
 * that an order carried.
 */
import { screen, waitFor, within } from '@testing-library/react';
import { delay, HttpResponse, http } from 'msw';
import { beforeEach, expect, test } from 'vitest';
import { fails, losesAnswer, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';
import { PersonalAi } from './PersonalAi';

// `void` makes the hook return nothing, since Vitest would take a returned function for a clean-up
// to run after the test.
beforeEach(() => void signInAs('Mira'));

/**
 * The purchase dialog stays shut in these tests, so opening it can be ignored.
 */
const open = () => show(<PersonalAi creating={false} onCreating={() => {}} />);
/**
 * Limits the queries to one card; names such as "Delete space" occur on several.
 */
const card = async (name: string) => within(await screen.findByRole('article', { name }));

test('a deletion asks what the computer is worth, and a refused one leaves it there', async () => {
  const { user } = open();
  const failed = await card('Ines');
  await user.click(failed.getByRole('button', { name: 'Delete space' }));
  expect(screen.getByRole('alertdialog').textContent).toMatch(/^Disband this space\?/);
  await user.click(screen.getByRole('button', { name: 'OK' }));
  await waitFor(() => expect(screen.queryByRole('article', { name: 'Ines' })).toBeNull());

  // The refusal arrives with status 200, so the status alone doesn't give it away.
  server.use(fails('/team-groups/11', 200));
  const running = await card("Mira's Weni");
  await user.click(running.getByRole('button', { name: 'Delete space' }));
  expect(screen.getByRole('alertdialog').textContent).toMatch(/^Delete this AI computer\?/);
  await user.click(screen.getByRole('button', { name: 'OK' }));
  await running.findByText('Could not delete this space. Please retry.');
});

test('an upgrade shows the price of the plan chosen last, and every new price is accepted anew', async () => {
  server.use(
    http.get('*/api/personal-ai/:id/plan-change/quote', async ({ request }) => {
      // A handler that returns undefined passes the request on, so only the quote for Pro is
      // answered here and the one for Max comes from the next handler that matches.
      if (!request.url.endsWith('=pro')) return undefined;
      // Holds back the quote for Pro, so that it arrives after the user has moved on to Max.
      await delay(100);
      return HttpResponse.json({ success: true, data: { plan: 'pro', amount: 1 } });
    }),
    http.post(
      '*/api/personal-ai/:id/plan-change',
      () => HttpResponse.json({ success: false, code: 'QUOTE_CHANGED' }),
      { once: true },
    ),
    http.get('*/api/personal-ai', () =>
      HttpResponse.json({
        success: true,
        data: [{ teamId: 11, name: 'Weni', plan: 'basic', state: 'active', displayState: 'available' }, {}],
      }),
    ),
  );
  const { user } = open();
  await user.click((await card('Weni')).getByRole('button', { name: 'Upgrade plan' }));
  // The list also contained an empty object. One card means that the unusable entry was dropped
  // without taking the good one along.
  expect(screen.getAllByRole('article')).toHaveLength(1);
  const dialog = within(screen.getByRole('dialog'));
  await user.click(dialog.getByRole('button', { name: /^Pro/ }));
  await user.click(dialog.getByRole('button', { name: /^Max/ }));
  await dialog.findByText(/^Upgrade to Max now/);
  // Waits longer than the 100 ms of the Pro quote. If the late answer replaced the newer one, the
  // text for Max would be gone by the next line.
  await new Promise((resolve) => setTimeout(resolve, 150));
  dialog.getByText(/^Upgrade to Max now/);

  const pay = dialog.getByRole<HTMLButtonElement>('button', { name: 'Confirm and pay' });
  expect(pay.disabled).toBe(true);
  await user.click(dialog.getByRole('checkbox'));
  await user.click(pay);
  await dialog.findByText('The price changed. Please check it and confirm again.');
  // The checkbox is looked up again and has to be empty: the consent was given to the old price.
  expect((await dialog.findByRole<HTMLInputElement>('checkbox')).checked).toBe(false);
});

test('after a lost answer a step has failed, and the card shows how things stand', async () => {
  const { user } = open();
  const running = await card("Mira's Weni");
  // Added once the card is there, so only the change itself is affected.
  server.use(losesAnswer('/personal-ai/11/*'));
  await user.click(await running.findByRole('button', { name: /^Downgrade/ }));
  await user.click(screen.getByRole('button', { name: 'OK' }));
  await running.findByRole('alert');
  // The downgrade did take effect although its answer was lost, and the card learns that from the
  // list.
  await running.findByText(/^Changes to Basic/);
});

test('whoever leaves before a renewal is answered sends the same order when they come back', async () => {
  const keys: unknown[] = [];
  server.use(
    http.post('*/api/personal-ai/11/renewal', async ({ request }) => {
      keys.push(((await request.json()) as { idempotencyKey: string }).idempotencyKey);
      return HttpResponse.error();
    }),
  );
  // Each round mounts the page anew, so nothing kept in a component can carry the key over. The
  // list of keys grows to 1 and then to 2.
  for (const visit of [1, 2]) {
    const { user, unmount } = open();
    const running = await card("Mira's Weni");
    const renew = await running.findByRole<HTMLButtonElement>('button', { name: 'Renew' });
    await waitFor(() => expect(renew.disabled).toBe(false));
    await user.click(renew);
    await user.click(running.getByRole('button', { name: 'Confirm and pay' }));
    await waitFor(() => expect(keys).toHaveLength(visit));
    await running.findByRole('alert');
    unmount();
  }
  // With equal keys the second request can be recognised as the order already sent, and not as a
  // second renewal.
  expect(keys[1]).toBe(keys[0]);
});
