/*
 * Drives the page that sells computers and plug-in spaces as a user would, against a simulated
 * server, and checks that an order is neither paid twice nor lost from view. In most tests follow
 * records the orders sent to an address, and its further arguments set the first answers in turn;
 * 'lost' stands for an order that is carried out but whose answer never arrives. Equal records
 * prove that a retry kept its idempotency key, and the balance shows what was really charged.
 */
import { act, cleanup, screen, waitFor, within } from '@testing-library/react';
import { HttpResponse, http } from 'msw';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { apiClient } from '../core/api/clients';
import { toasts } from '../core/ui/dialogs/toasts';
import { follow } from '../testing/follow';
import { breaks, fails, platform, server, signInAs } from '../testing/platform';
import { show } from '../testing/show';
import { MyEzu } from './dashboard/MyEzu';

/**
 * Reads what the simulated server holds at that moment, not what the page displays.
 */
const balance = () => platform.wallets.of(1).available;
/**
 * Waits until the button appears. A string has to match the whole name, so 'Create' doesn't find
 * 'Create AI space'.
 */
const button = (name: string | RegExp) => screen.findByRole('button', { name });
/**
 * Both versions are permitted, which leaves the choice to the mode in the address.
 */
const openWeni = (mode: 'pc' | 'plugin') =>
  show(<MyEzu personalAiAvailable pluginCreationAllowed />, { at: `/my-weni?mode=${mode}` });

/** Mira's computer, once the price of its renewal is known. */
async function renewableCard() {
  // Later queries stay inside this card, so buttons of the same name elsewhere don't get in the
  // way.
  const card = within(await screen.findByRole('article', { name: "Mira's Weni" }));
  // The button is disabled at first, and a click on it then would do nothing.
  await waitFor(() =>
    expect(card.getByRole<HTMLButtonElement>('button', { name: 'Renew' }).disabled).toBe(false),
  );
  return card;
}

// 100 is enough to pay 29.9 twice, so a double charge would show up as 40.2 and not be stopped by
// an empty wallet.
beforeEach(() => {
  signInAs('Mira');
  platform.wallets.of(1).available = 100;
});

// The first order is refused, the second is carried out but its answer is lost, and the third
// brings the computer to the screen.
test('a computer is ordered again with its key, and paid once', async () => {
  const orders = follow('/personal-ai', { success: false }, 'lost');
  const { user } = openWeni('pc');
  await user.click(await button('Create Weni'));
  await user.type(await screen.findByLabelText('AI name'), ' Nova ');
  await screen.findByText(/^US\$29.9 will be charged/);
  const pay = await button('Confirm and pay');
  // The second press comes before the button can be drawn as busy.
  act(() => {
    // Two native clicks within one act leave React no chance to draw in between, as awaited user
    // clicks would.
    pay.click();
    pay.click();
  });
  await screen.findByText('Could not create it right now. Please retry shortly.');
  await user.keyboard('{Escape}');
  expect(screen.queryByRole('dialog')).toBeNull();

  await user.click(await button('Create Weni'));
  // Only Enter is pressed: the name has to have outlived the closed dialog, or the order below
  // would differ from the first.
  await user.type(await screen.findByLabelText('AI name'), '{Enter}');
  await screen.findByText('Could not create it right now. Please retry shortly.');
  await user.click(await button('Confirm and pay'));
  const bought = await screen.findByRole('article', { name: 'Nova' });
  await waitFor(() => expect(document.activeElement).toBe(bought));
  // Four presses make three orders, because the double press counts once. Comparing whole orders
  // covers the key as well as name and price.
  expect(orders).toHaveLength(3);
  expect(orders).toEqual([orders[0], orders[0], orders[0]]);
  expect(orders[0]).toMatchObject({ aiName: 'Nova', expectedAmount: 29.9, expectedCurrency: 'USD' });
  // 100 − 29.9: the order that lost its answer was charged, and its repetition was not.
  expect(balance()).toBe(70.1);
});

test('on a phone Return only puts the keyboard away, and the button pays', async () => {
  const phone = vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('iPhone');
  // Restores the real user agent even if the test fails, so that later tests don't run as a phone.
  onTestFinished(() => phone.mockRestore());
  const orders = follow('/personal-ai');
  const { user } = openWeni('pc');
  await user.click(await button('Create Weni'));
  const name = await screen.findByLabelText('AI name');
  // With the price on the screen, a missing price can't be the reason why Return orders nothing.
  await screen.findByText(/will be charged/);
  await user.type(name, 'Nova{Enter}');
  await waitFor(async () => expect((await button('Confirm and pay')).matches(':enabled')).toBe(true));
  // Focus falls back to the body when the field gives it up, and that is what closes the keyboard.
  expect(document.activeElement).toBe(document.body);
  expect(orders).toEqual([]);
  await user.click(await button('Confirm and pay'));
  await screen.findByRole('article', { name: 'Nova' });
});

test('plan and name are there when somebody comes back from topping up', async () => {
  platform.wallets.of(1).available = 0;
  const { user, address } = openWeni('pc');
  await user.click(await button('Create Weni'));
  await user.type(await screen.findByLabelText('AI name'), 'Nova');
  await user.click(screen.getByRole('radio', { name: /^Pro/ }));
  await screen.findByText(/will be charged/);
  await user.click(await button('Confirm and pay'));
  await user.click(await button('Top up'));
  expect(address()).toBe('/wallet/deposit');
  // Unmounting discards the state of the components, so the plan and the name have to come from
  // somewhere that outlives them.
  cleanup();

  platform.wallets.of(1).available = 1000;
  const back = openWeni('pc');
  await back.user.click(await button('Create Weni'));
  await screen.findByText('Create Weni · Pro');
  await screen.findByText(/will be charged/);
  await back.user.click(await button('Confirm and pay'));
  await screen.findByRole('article', { name: 'Nova' });
  // Once the order has succeeded, the draft must be gone, or the next computer would start with
  // the old name.
  await back.user.click(await button('Create Weni'));
  expect((await screen.findByLabelText<HTMLInputElement>('AI name')).value).toBe('');
});

test('after a lost answer another plan is paid only by somebody who has seen the computers', async () => {
  const orders = follow('/personal-ai', 'lost');
  const { user } = openWeni('pc');
  await user.click(await button('Create Weni'));
  await user.type(await screen.findByLabelText('AI name'), 'Nova');
  await screen.findByText(/^US\$29.9 will be charged/);
  // The network goes just then.
  server.use(http.get('*/api/personal-ai', () => (orders.length > 0 ? HttpResponse.error() : undefined)));
  // As soon as an order is recorded, reading the computers fails too, so the page can't find out
  // that Nova exists. Before that the handler returns nothing, and msw goes on to the next one.
  await user.click(await button('Confirm and pay'));
  await screen.findByText('Could not create it right now. Please retry shortly.');

  server.resetHandlers();
  // Another plan makes this a different order, which the key of the first can't protect from a
  // second charge.
  await user.click(screen.getByRole('radio', { name: /^Pro/ }));
  await user.click(await button('Confirm and pay'));
  // The question names the doubtful order and lists the computers that exist; the s flag lets the
  // pattern run across line breaks.
  await screen.findByText(/“Nova, Basic”.*• Nova, Basic/s);
  // The dialog underneath has a Cancel button, too; the last one belongs to the question.
  await user.click((await screen.findAllByRole('button', { name: 'Cancel' })).at(-1) as HTMLElement);
  // Still 100 − 29.9, so declining has sent nothing.
  expect(balance()).toBe(70.1);

  await user.click(await button('Confirm and pay'));
  await user.click(await button('Send “Nova, Pro”'));
  // 70.1 − 59.9: this time the user confirmed, and Pro is paid on top of Basic.
  await waitFor(() => expect(balance()).toBe(10.2));
});

test('another name or a new price makes another order, at the price on the screen', async () => {
  const orders = follow('/personal-ai', { success: false }, { success: false, code: 'QUOTE_CHANGED' });
  const { user } = openWeni('pc');
  await user.click(await button('Create Weni'));
  const name = await screen.findByLabelText('AI name');
  await user.type(name, 'Nova');
  await screen.findByText(/^US\$29.9 will be charged/);
  await user.click(await button('Confirm and pay'));
  await screen.findByRole('alert');

  // The page still shows 29.9 and learns of 33 only when it asks for a quote again.
  server.use(
    http.get('*/api/personal-ai/quote', () => HttpResponse.json({ success: true, data: { amount: 33 } })),
  );
  await user.type(name, ' 2');
  await user.click(await button('Confirm and pay'));
  await screen.findByText('The price changed. Please check it and confirm again.');
  await screen.findByText(/^US\$33 will be charged/);
  await user.click(await button('Confirm and pay'));
  await waitFor(() => expect(orders).toHaveLength(3));
  // Three different keys: one for the first name, one for the new name and one for the new price.
  expect(new Set(orders.map(({ idempotencyKey }) => idempotencyKey)).size).toBe(3);
  // The second order still carries the 29.9 that was on the screen; 33 is sent only after the user
  // has seen it.
  expect(orders.map(({ expectedAmount }) => expectedAmount)).toEqual([29.9, 29.9, 33]);
});

test('a space whose answer was lost is ordered again with its key until its price changes', async () => {
  const orders = follow('/private-agent-channels', 'lost', { success: false, code: 'QUOTE_CHANGED' });
  const { user, address } = openWeni('plugin');
  await user.click(await button('Create AI space'));
  // Looks the field up at each call, because the dialog is opened a second time and an element
  // kept from the first could be stale.
  const name = () => screen.getByLabelText<HTMLInputElement>('AI name');
  await user.type(await screen.findByLabelText('AI name'), ' Kevin ');
  await screen.findByText('Due now: US$9.90');
  await user.click(await button('Create'));
  await screen.findByText(/^Creation was not confirmed/);
  await user.keyboard('{Escape}');
  await user.click(await button('Cancel'));
  // The space exists although its answer was lost, so a new key at this point could buy a second
  // one.
  await screen.findByRole('article', { name: 'Kevin' });

  await user.click(await button('Create AI space'));
  // The draft comes back just as it was typed, spaces included.
  expect(name().value).toBe(' Kevin ');
  await user.click(await button('Retry'));
  await screen.findByText('The price changed. Review it before creating your space.');
  expect(orders[1]).toEqual(orders[0]);

  await user.click(await button('Create'));
  await waitFor(() => expect(address()).toMatch(/^\/team-chat\?teamId=\d+$/));
  // The changed price makes it a new order, so the old key must not be used for it.
  expect(orders[2]?.idempotencyKey).not.toBe(orders[0]?.idempotencyKey);
});

test('whoever chooses another plan asks again for prices that could not be loaded', async () => {
  server.use(breaks('/private-agent-channels/create-quote'));
  const { user } = openWeni('plugin');
  await user.click(await button('Create AI space'));
  await screen.findByText(/^Pricing is temporarily unavailable/);
  // The server can answer again from here on, and the choice of another plan is what makes the
  // page ask.
  server.resetHandlers();
  await user.click(screen.getByRole('radio', { name: /^Pro/ }));
  await screen.findByText('Due now: US$29.00');
});

test('a space that was called off was never tried', async () => {
  follow('/private-agent-channels', 'lost');
  const { user } = openWeni('plugin');
  await user.click(await button('Create AI space'));
  const name = await screen.findByLabelText('AI name');
  await user.type(name, 'Kevin');
  await screen.findByText(/^Due now/);
  await user.click(await button('Create'));
  await screen.findByText(/^Creation was not confirmed/);
  // "Kevin 2" is a different order from the one in doubt, so sending it raises a question first.
  await user.type(name, ' 2');
  await user.click(await button('Create'));
  const question = within(await screen.findByRole('alertdialog'));
  await user.click(question.getByRole('button', { name: 'Cancel' }));
  // The button says "Create" and not "Retry", since calling off the question left "Kevin 2"
  // unsent.
  await button('Create');
  // Two deletions lead back to "Kevin", which was sent, and the button offers a retry again.
  await user.type(name, '{Backspace}{Backspace}');
  await button('Retry');
});

test('an order whose answer says nothing keeps its key over other pages', async () => {
  const keys: unknown[] = [];
  server.use(
    http.post<never, { idempotencyKey: string }>('*/api/private-agent-channels', async ({ request }) => {
      keys.push((await request.json()).idempotencyKey);
      // Neither a success nor a refusal, so the page has to treat the order as unconfirmed.
      return HttpResponse.json({});
    }),
  );
  // Each round mounts the page anew. The second finds "Retry" on the button, so the attempt is
  // remembered beyond the components.
  for (const press of ['Create', 'Retry']) {
    const { user } = openWeni('plugin');
    await user.click(await button('Create AI space'));
    const name = await screen.findByLabelText<HTMLInputElement>('AI name');
    // In the second round the name is already there, and typing it again would make another order.
    if (!name.value) await user.type(name, 'Kevin');
    await screen.findByText(/^Due now/);
    await user.click(await button(press));
    await screen.findByText(/^Creation was not confirmed/);
    cleanup();
  }
  // Also proves that there were exactly two orders, one for each round.
  expect(keys).toEqual([keys[0], keys[0]]);
});

test.each(['pc', 'plugin'] as const)('a paid order shows, also when its list fails: %s', async (mode) => {
  server.use(
    http.post(/(personal-ai|private-agent-channels)$/, async ({ request }) => {
      // The simulated server carries out the order, and only its answer is replaced by one without
      // data.
      await platform.fetch(request);
      // A success is a success, whatever else the answer says.
      return HttpResponse.json({ success: true });
    }),
  );
  const { user } = openWeni(mode);
  const buy = async (name: string) => {
    await user.click(await button(/^Create (Weni|AI space)$/));
    await user.type(await screen.findByLabelText('AI name'), name);
    await screen.findByText(/^Due now|will be charged/);
    await user.click(await button(/^(Create|Confirm and pay)$/));
    // The dialog closes when the order is accepted, so waiting for that keeps the next step from
    // starting too early.
    await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull());
  };
  await buy('Nova');
  const bought = await screen.findByRole('article', { name: 'Nova' });
  await waitFor(() => expect(document.activeElement).toBe(bought));

  // From here on the lists fail while orders succeed. No card can appear for Kevin, so a message
  // has to tell that the payment went through.
  server.use(fails('/personal-ai', 500), fails('/team-groups/my', 500));
  server.use(http.post('*/api/personal-ai', () => HttpResponse.json({ success: true })));
  await buy('Kevin');
  await screen.findByText(/^Your payment went through/);
  server.resetHandlers();
  // Reads the list again, and the message goes once that works.
  await user.click(await button('Retry'));
  await waitFor(() => expect(screen.queryByText(/^Your payment went through/)).toBeNull());
});

test('a quote without a price sells nothing', async () => {
  const orders = follow('/personal-ai');
  const quote = { success: true, data: { amount: null, available: true } };
  server.use(http.get('*/api/personal-ai/quote', () => HttpResponse.json(quote)));
  const { user } = openWeni('pc');
  await user.click(await button('Create Weni'));
  // Enter is pressed while there is no amount, which must not send an order with an empty price.
  await user.type(await screen.findByLabelText('AI name'), 'Nova{Enter}');
  await screen.findByText('Loading price…');
  expect(orders).toEqual([]);
});

test('a renewal is sent again with its key, and paid once', async () => {
  // One refusal, then a renewal that is paid without an answer; the third attempt gets the
  // server's own reply.
  const orders = follow('/personal-ai/11/renewal', { success: false }, 'lost');
  const { user } = openWeni('pc');
  const card = await renewableCard();
  const pay = async () => {
    await user.click(card.getByRole('button', { name: 'Renew' }));
    await user.click(card.getByRole('button', { name: 'Confirm and pay' }));
  };
  await pay();
  await card.findByRole('alert');
  await user.click(card.getByRole('button', { name: 'Cancel' }));
  // After Cancel the next Tab has to land on Renew, so that keyboard users keep their place in the
  // card.
  await user.tab();
  expect(document.activeElement).toBe(card.getByRole('button', { name: 'Renew' }));
  await pay();
  // The card shows by the new end that it was paid, and has nothing to complain about.
  await waitFor(() => expect(card.queryByRole('button', { name: 'Confirm and pay' })).toBeNull());
  expect(card.queryByRole('alert')).toBeNull();
  // Another action on the card must not bring the payment step back.
  await user.click(card.getByRole('button', { name: 'Turn on auto-renewal' }));
  expect(card.queryByRole('button', { name: 'Confirm and pay' })).toBeNull();
  // Whoever renews then may want one more month.
  await pay();
  // The page asks before it sends again, and what it then sends still carries the first key.
  await user.click(await button('Send again'));
  await waitFor(() => expect(orders).toEqual([orders[0], orders[0], orders[0]]));
  // 100 − 59.9: three orders with one key cost a single month.
  expect(balance()).toBe(40.1);
});

test('a renewal refused because another plan is due by now shows that plan', async () => {
  const { user } = openWeni('pc');
  const card = await renewableCard();
  await user.click(card.getByRole('button', { name: 'Renew' }));
  // Changes the plan without the page, whose card still shows the price of the old one.
  await apiClient.put('/personal-ai/11/pending-plan', { plan: 'basic' });
  await user.click(card.getByRole('button', { name: 'Confirm and pay' }));
  await card.findByText('The price changed. Please check it and confirm again.');
  await card.findByText(/^Renew Basic for 30 days: US\$29.9/);
  expect(balance()).toBe(100);
});

test('a renewal whose computer cannot be read again is told, so that nobody pays twice', async () => {
  const { user } = openWeni('pc');
  const card = await renewableCard();
  // Put in place after the card has loaded, so the renewal itself works and only the reading
  // afterwards fails.
  server.use(http.get('*/api/personal-ai', () => HttpResponse.error()));
  await user.click(card.getByRole('button', { name: 'Renew' }));
  await user.click(card.getByRole('button', { name: 'Confirm and pay' }));
  await screen.findByText(/^Your payment went through/);
});

test('a renewal of a computer that is gone says that nothing was paid, though its card has gone, too', async () => {
  const { user } = openWeni('pc');
  const card = await renewableCard();
  await user.click(card.getByRole('button', { name: 'Renew' }));
  // Removes the computer behind the page's back while its payment step is open.
  await apiClient.delete('/team-groups/11');
  await user.click(card.getByRole('button', { name: 'Confirm and pay' }));
  await waitFor(() => expect(screen.queryByRole('article', { name: "Mira's Weni" })).toBeNull());
  // Read from the store of toasts, because a message inside the card would have vanished with it.
  expect(toasts.getState().items[0]?.message).toMatch(/nothing was charged/);
  expect(balance()).toBe(100);
});
