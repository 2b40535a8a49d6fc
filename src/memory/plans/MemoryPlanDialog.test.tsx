/*
 * Drives the memory plan dialog inside the whole chat against a mocked platform. Space 13 is a
 * private channel that pays its plans by orders to the subscription address; space 12 is a group
 * whose tier is changed by a PUT. The tests lose, refuse or hold back answers, then compare the
 * recorded orders and the money gone from wallet 1. What they guard is that a plan is paid once,
 * and that nobody pays without having agreed to the price.
 */
import { act, screen, waitFor } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { expect, test } from 'vitest';
import { TeamChat } from '../../app/chat/TeamChat';
import { follow } from '../../testing/follow';
import { fails, losesAnswer, platform, server, signInAs } from '../../testing/platform';
import { show } from '../../testing/show';

const address = '/private-agent-channels/13/subscription';
const button = (name: string | RegExp) => screen.findByRole<HTMLButtonElement>('button', { name });
/**
 * Works because open() sets this wallet to 500: after one Pro plan it holds 471, which gives 29.
 */
const spent = () => 500 - platform.wallets.of(1).available;

/**
 * Hands back openPlans as well, since a finished purchase or Cancel closes the dialog and the
 * tests have to open it again.
 */
async function open(teamId: number) {
  signInAs('Mira');
  platform.wallets.of(1).available = 500;
  const chat = show(<TeamChat />, { at: `/team-chat?teamId=${teamId}`, route: '/team-chat' });
  const openPlans = async () => {
    // In the channel the plan button sits behind the quick actions; in the group it can be pressed
    // at once.
    if (teamId === 13) await chat.user.click(await button('Nox: quick actions'));
    await chat.user.click(await button(/^(Plan|Memory): /));
  };
  await openPlans();
  return { ...chat, openPlans };
}

/** Nothing tells what became of a plan, until the network is back. */
function loseSpaces() {
  let isAway = true;
  // The flag is read at each request. Once it is false the handler returns undefined, and msw
  // passes the request on to the usual handler.
  server.use(http.get('*/api/team-groups/my', () => (isAway ? HttpResponse.error() : undefined)));
  return () => {
    isAway = false;
  };
}

test('a plan of which nothing is known is sent again as it was, and paid once', async () => {
  const orders = follow(address, 'lost');
  const { user, openPlans } = await open(13);
  // With the spaces out of reach, the reload that follows the lost answer can't bring the new
  // plan.
  const comeBack = loseSpaces();
  const pro = await button(/^Pro/);
  // The second press comes before the button can be drawn as busy.
  act(() => {
    pro.click();
    pro.click();
  });
  await screen.findByText('Pay US$29 for 30 days. Confirm subscription?');
  await user.click(await button('OK'));
  await screen.findByText('Subscription failed');
  await user.click(await button('Cancel'));

  comeBack();
  await openPlans();
  // No OK follows here: the agreed price is kept while the outcome is unknown, so this press sends
  // the order without asking. The dialog closing shows that it went through.
  await user.click(await button(/^Pro/));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  expect(orders).toHaveLength(2);
  // Compares the whole order, its idempotencyKey included. That is why two requests cost 29 and
  // not 58.
  expect(orders[1]).toEqual(orders[0]);
  expect(spent()).toBe(29);
});

test('each plan is an order of its own', async () => {
  const orders = follow(address);
  const { user, openPlans } = await open(13);
  // These are running totals, 29 and then 2 × 29 = 58. In the second round Pro is already the
  // present plan, and a press on it renews it because the channel has an entitlement.
  for (const price of [29, 58]) {
    await user.click(await button(/^Pro/));
    await user.click(await button('OK'));
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
    expect(spent()).toBe(price);
    await openPlans();
  }
  expect(orders[1]?.idempotencyKey).not.toBe(orders[0]?.idempotencyKey);
});

// Both refusals clear the agreed price, so the second press has to ask again. They differ in
// whether the second order carries a new idempotencyKey.
test.each([
  ['QUOTE_CHANGED', 'another order'],
  ['INSUFFICIENT_BALANCE', 'the same order'],
])('after %s nothing is paid without a question, by %s', async (code, order) => {
  const orders = follow(address, { success: false, code });
  const { user } = await open(13);
  await user.click(await button(/^Basic/));
  await user.click(await button('OK'));
  await screen.findByText(code);
  await user.click(await button(/^Basic/));
  // Basic has the tier 'free', yet it has a price in a channel that pays month by month.
  await screen.findByText('Pay US$9.9 for 30 days. Confirm subscription?');
  await user.click(await button('OK'));
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  const isSame = orders[1]?.idempotencyKey === orders[0]?.idempotencyKey;
  expect(isSame ? 'the same order' : 'another order').toBe(order);
});

test('nothing is sold without a price in dollars, nor asked about a space that was left', async () => {
  const orders = follow(address);
  const { user } = await open(13);
  // Each request for a quote parks its resolver here, so the test chooses when the answer comes
  // and in which currency.
  const quotes: ((currency: string) => void)[] = [];
  server.use(
    http.get('*/api/private-agent-channels/13/plan-quote', async () => {
      const currency = await new Promise<string>((resolve) => quotes.push(resolve));
      return HttpResponse.json({ success: true, data: { amount: 29, currency } });
    }),
  );
  await user.click(await button(/^Pro/));
  await waitFor(() => quotes[0]?.('EUR'));
  await screen.findByText('Plan price unavailable');

  // The plans are disabled until the failed attempt has ended, and a press before that would do
  // nothing.
  await waitFor(async () => expect((await button(/^Pro/)).disabled).toBe(false));
  await user.click(await button(/^Pro/));
  await waitFor(() => expect(quotes).toHaveLength(2));
  await user.click(await button('Nox'));
  await user.click(screen.getByRole('option', { name: /Lamp studio/ }));
  // The quote arrives after the other space was opened. The purchase compares the conversation it
  // began in with the open one, and stops before the question.
  quotes[1]?.('USD');
  await screen.findByText('Called. They ship on Thursday.');
  // A question that must not appear can't be waited for, so it gets 20 ms in which it could.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(screen.queryByRole('alertdialog')).toBeNull();
  expect(orders).toEqual([]);
});

test('a group changes its plan at the price on the screen; a failure says why and keeps the plans open', async () => {
  // Put on Pro before the chat opens, so that the dialog has a remaining value to show and Max
  // counts as an upgrade with an offset.
  Object.assign(platform.store.spaces.find(({ id }) => id === 12) ?? {}, { tier: 'pro' });
  const { user } = await open(12);
  await screen.findByText(/^Expires: .* · Remaining value: \d+USD$/);
  server.use(fails('/team-groups/12/tier', 403, { message: 'Not today.' }));
  const change = async () => {
    await user.click(await button(/^Max/));
    await screen.findByText(/^Upgrade Pro→Max/);
    await user.click(await button('OK'));
  };
  await change();
  await screen.findByText('Not today.');
  // Drops the refusing handler, so the second attempt reaches the usual one. It asks again, since
  // a tier change keeps no agreed price.
  server.resetHandlers();
  await change();
  await button('Memory: Max ›');
  expect(screen.queryByRole('dialog')).toBeNull();

  // The present plan only closes the dialog.
  await user.click(await button('Memory: Max ›'));
  // Without an entitlement there is nothing to renew, so a press on the present plan sends no
  // request.
  await user.click(await button(/^Max/));
  expect(screen.queryByRole('dialog')).toBeNull();
});

test('a plan that is on its way can’t be paid again by somebody who left and came back', async () => {
  const { user, openPlans } = await open(12);
  let answer = () => {};
  server.use(
    http.put('*/api/team-groups/12/tier', async () => {
      // Holds the change until answer() is called. The handler then returns undefined, and the
      // usual handler carries the change out.
      await new Promise<void>((resolve) => (answer = resolve));
    }),
  );
  await user.click(await button(/^Pro/));
  await user.click(await button('OK'));
  // As the browser's way back does.
  await user.click(await button('Lamp studio'));
  await user.click(screen.getByRole('option', { name: /Nox/ }));
  await user.click(await button('Nox'));
  await user.click(screen.getByRole('option', { name: /Lamp studio/ }));
  await openPlans();
  // The dialog is a new one by now. It is still locked because the change under way is kept in a
  // store outside the components.
  expect((await button(/^Pro/)).disabled).toBe(true);
  answer();
  await waitFor(async () => expect((await button(/^Pro.*✓ Current use/)).disabled).toBe(false));
  expect(spent()).toBe(29);
});

test('a group whose answer got lost sees its new plan before it pays again', async () => {
  const { user } = await open(12);
  let comeBack = () => {};
  // The outage starts only when the change has arrived: the spaces are read again before a change
  // is sent, and an earlier outage would stop it there.
  server.use(losesAnswer('/team-groups/12/tier', () => (comeBack = loseSpaces())));
  const choosePro = async () => {
    await user.click(await button(/^Pro/));
    await user.click(await button('OK'));
  };
  await choosePro();
  await screen.findByText('Operation failed');
  await choosePro();
  // The first message is still on the screen, so the second failure shows only in the count. This
  // attempt ends at reading the spaces and sends no change.
  await waitFor(() => expect(screen.getAllByText('Operation failed')).toHaveLength(2));
  comeBack();
  await choosePro();
  // The spaces can be read again and say Pro, while the dialog still showed the old plan. The
  // difference stops the third attempt before it pays.
  await screen.findByText(/^This has changed meanwhile/);
  await button(/^Pro.*✓ Current use/);
  expect(spent()).toBe(29);
});
