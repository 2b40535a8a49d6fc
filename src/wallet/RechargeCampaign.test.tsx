/*
 * Runs the top-up page against the test's own platform and swaps single answers to reach refusals,
 * a missing offer and odd orders. The submit button names amount plus bonus, so finding it by its
 * total also checks the bonus and waits for the offer that it comes from.
 */
import { screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, test } from 'vitest';
import { follow } from '../testing/follow';
import { breaks, fails, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { RechargeCampaign } from './RechargeCampaign';

// Needs the platform that the shared setup starts before each test. The void keeps the person from
// being returned to vitest.
beforeEach(() => void signInAs('Mira'));

const open = () => show(<RechargeCampaign />, { at: '/recharge-campaign' });
/**
 * Finds the button without pressing it; the total includes the bonus, so 333 with 33 on top is
 * looked up as 366.
 */
const submit = (total: number) =>
  screen.findByRole<HTMLButtonElement>('button', { name: `recharge ${total} USD` });

test('a top-up is credited once with its bonus, and its refusal is told', async () => {
  const { user } = open();
  const before = platform.wallets.of(1).available;
  const amount = await screen.findByLabelText('customAmount');
  await user.clear(amount);
  // An emptied field counts as 0, which is below the least amount of 1.
  expect((await submit(0)).disabled).toBe(true);
  await user.type(amount, '333');
  screen.getByText(': recharge 333 USD, Send 33 USD!');
  expect(screen.queryByText('Winter top-up')).toBeNull();

  server.use(fails('/payments/create-order', 400, { message: 'Not today.' }));
  await user.click(await submit(366));
  await screen.findByText('Not today.');
  server.resetHandlers();
  const pay = await submit(366);
  await user.click(pay);
  // A double click takes longer than a fast order.
  await new Promise((resolve) => setTimeout(resolve, 200));
  // Falls within the 500 ms for which the page keeps the button busy. A second order would raise
  // the balance by 732 instead of 366.
  await user.click(pay);
  await screen.findByText('rechargeSuccess!');
  await submit(366);
  expect(platform.wallets.of(1).available).toBeCloseTo(before + 366);
});

test('nothing can be ordered until the offer is known; one without channels asks for a simulated order', async () => {
  server.use(breaks('/recharge-campaign/list'));
  const { user } = open();
  await screen.findByText(/^Unable to load/);
  // Without campaigns there is no bonus, so the button names the bare 100; with the offer loaded
  // it names 110.
  expect((await submit(100)).disabled).toBe(true);

  server.resetHandlers();
  server.use(http.get('*/api/payments/channels', () => HttpResponse.json({ success: true, data: [] })));
  const orders = follow('/payments/create-order');
  await user.click(screen.getByRole('button', { name: 'Retry' }));
  await waitFor(async () => expect((await submit(110)).disabled).toBe(false));
  await user.click(await submit(110));
  // The order carries the 100 that is paid, not the total of 110, and the channel falls back to
  // mock because the list is empty.
  await waitFor(() => expect(orders).toEqual([{ amount: 100, channel: 'mock', campaignId: null }]));
});

test.each([
  [{ payParams: 'https://pay.example' }, 'parameterGet, PleaseIntegrateSDK'],
  [null, 'rechargeFailed'],
])('the order %o reads "%s"', async (data, text) => {
  server.use(http.post('*/api/payments/create-order', () => HttpResponse.json({ success: true, data })));
  const { user } = open();
  await user.click(await submit(110));
  await screen.findByText(text);
});
