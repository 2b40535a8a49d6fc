/*
 * Plays both sides of a hire order against a simulated platform: agreeing on a price, delivering,
 * rejecting, cancelling and reviewing. `open` signs somebody in and shows an order of theirs in a
 * given state. Tests then press buttons, answer the browser's dialogs through spies, and compare
 * the page with the platform's orders and wallets. Several change the order directly on the
 * platform while the page still shows the old one, to see that nobody agrees to something they
 * have not read.
 */
import { cleanup, screen, waitFor } from '@testing-library/react';
import { http as msw } from 'msw';
import { beforeEach, expect, test, vi } from 'vitest';
import { follow } from '../../../testing/follow';
import { breaks, platform, server, signInAs } from '../../../testing/platform';
import { show } from '../../../testing/show';
import { HireOrder } from './HireOrder';

const alert = vi.spyOn(window, 'alert');
const confirm = vi.spyOn(window, 'confirm');
const prompt = vi.spyOn(window, 'prompt');

// By default questions are answered with yes and prompts are dismissed, so a test sets only the
// answers it is about.
beforeEach(() => {
  alert.mockReset().mockReturnValue();
  confirm.mockReset().mockReturnValue(true);
  prompt.mockReset().mockReturnValue(null);
});

/**
 * The ids under which the platform knows these two, as buyers, sellers and owners of wallets.
 */
const people = { Mira: 1, Jun: 2 };

/** Opens an order of this person in this state. */
async function open(who: keyof typeof people, side: 'buyerId' | 'sellerId', status: string) {
  signInAs(who);
  // Takes the first order that fits. It is the platform's own record, not a copy, so tests can
  // change it behind the page and read its status afterwards.
  const order = platform.hireMarket.hires.find((one) => one[side] === people[who] && one.status === status);
  if (!order) throw new Error(`${who} has no order that is ${status}.`);
  const page = show(<HireOrder />, { at: `/hire-order/${order.id}`, route: '/hire-order/:id' });
  // Until this heading is there the order is still loading, and the buttons could not be found.
  await screen.findByRole('heading', { name: `SkillsHire Order #${order.id}` });
  return { ...page, order, address: `/skill-hire-requests/${order.id}` };
}

const button = (name: string | RegExp) => screen.getByRole<HTMLButtonElement>('button', { name });
/**
 * All alerts since the test began, in order, so `told()[2]` is the third one.
 */
const told = () => alert.mock.calls.map(([text]) => text);
const wallet = (id: number) => platform.wallets.balanceOf(id);

test('the buyer agrees to the new price, and reads after a lost answer that it is locked', async () => {
  // Gives the buyer enough to cover the price.
  platform.wallets.move(1, 500, { type: 'credit', description: 'A prize' });
  const { user, address } = await open('Mira', 'buyerId', 'pending');
  // Read after the prize and before the click, so that only the agreement can change the two
  // numbers.
  const { balance, locked } = wallet(1);
  // The platform carries out the request, but its answer never arrives. The page therefore reports
  // a failure and still has to show the order as it now is.
  const sent = follow(`${address}/accept-counter`, 'lost');
  await user.click(button('Accept New Price (36USD)'));
  await screen.findByText('Accepted counteroffer, USD locked');
  expect(told()).toEqual(['Operation failed: network error']);
  // One request only: after a lost answer, agreeing must not be sent again by itself.
  expect(sent).toHaveLength(1);
  // The 36 USD are set aside and not yet paid: `locked` grows by them while `balance` stays.
  expect(wallet(1)).toMatchObject({ balance, locked: locked + 36 });
  screen.getByText('Team(Active)');
});

test('nobody agrees to another price than the one on screen', async () => {
  const { user, order } = await open('Mira', 'buyerId', 'pending');
  // The seller raises the price while the page still offers 36. The click must neither accept the
  // old price nor the unseen 360, but only bring the new one on screen.
  platform.hireMarket.negotiate(order, 'seller', 360, null);
  await user.click(button('Accept New Price (36USD)'));
  await screen.findByRole('button', { name: 'Accept New Price (360USD)' });
  expect(told()).toEqual(['There is a new offer. Please look at it first.']);
  expect(order.status).toBe('pending');
});

test('after an offer of the buyer, the seller reads that accepting is for the budget', async () => {
  const { user, order } = await open('Mira', 'sellerId', 'pending');
  // The page was opened before this offer, so the first click merely shows it. The second click
  // comes after the seller could read it, and leads to the question.
  platform.hireMarket.negotiate(order, 'buyer', 20, 'My limit.');
  await user.click(button('AcceptHire'));
  await screen.findByText(/20 USD: My limit\./);
  expect(told()).toEqual(['There is a new offer. Please look at it first.']);
  // Answering no ends the attempt after the question, whose words are all that matters here.
  confirm.mockReturnValue(false);
  await user.click(button('AcceptHire'));
  // Accepting is for the order's own budget. The question has to name both amounts, or the seller
  // could take the 20 USD for the price.
  expect(confirm).toHaveBeenLastCalledWith(
    expect.stringContaining(`budget of ${order.budget} USD, not the 20 USD that the Buyer offers`),
  );
});

test('nobody pays for another delivery than the one on screen', async () => {
  const { user, order } = await open('Mira', 'buyerId', 'delivered');
  // After these two steps the order is 'delivered' again, just as the page shows it. The status
  // alone can't reveal the change; the delivery itself has to be compared.
  platform.hireMarket.rejectDelivery(order, 'Too dark.');
  platform.hireMarket.deliver(order, { deliveryMessage: 'The second one.' });
  await user.click(button('ConfirmAccepted'));
  await screen.findByText('Delivery: The second one.');
  expect(told()).toEqual(['This delivery has been sent back meanwhile. Please look at the order first.']);
  expect(order.status).toBe('delivered');
});

test('a price has to be one, and a dismissed note is none', async () => {
  const { user, address } = await open('Mira', 'sellerId', 'pending');
  const sent = follow(`${address}/negotiate`, { success: false, error: 'The buyer is asleep.' });
  // Four answers that are no price bring two complaints and not a single request.
  for (const answer of [null, '', 'abc', '0']) {
    prompt.mockReturnValueOnce(answer);
    await user.click(button('Negotiation'));
  }
  expect(told()).toEqual(['Please enter valid amount', 'Please enter valid amount']);
  expect(sent).toEqual([]);

  // Only the price is answered. The prompt for a note gets the default null, which is sent as no
  // message.
  prompt.mockReturnValueOnce('42.5 or so');
  await user.click(button('Negotiation'));
  await waitFor(() => expect(told()[2]).toBe('Operation failed: The buyer is asleep.'));
  // The alert can come before the step has ended, and a click on a button that is still disabled
  // would do nothing.
  await waitFor(() => expect(button('Negotiation').disabled).toBe(false));
  prompt.mockReturnValueOnce('42.5');
  await user.click(button('Negotiation'));
  // After the refusal the prompt offers what was entered before, word for word.
  expect(prompt).toHaveBeenCalledWith(expect.stringContaining('Enter new price'), '42.5 or so');
  await screen.findByText('42.5 USD');
  expect(sent[1]).toEqual({ newBudget: 42.5, message: null });
  expect(told()[3]).toBe('Price submitted');

  // Nobody needs a reason to decline.
  await user.click(button('RejectHire'));
  // The prompt was dismissed here too, and the order is declined all the same.
  await screen.findByText('❌ RejectedshouldHireApply');
});

test('the third delivery that is sent back brings the platform’s help', async () => {
  const { user, order } = await open('Mira', 'buyerId', 'delivered');
  // Before accepting, the buyer can open the preview, while the full file is no link yet.
  expect(screen.getByRole('link', { name: /preview/ }).getAttribute('href')).toMatch(/\/uploads\//);
  expect(screen.queryByRole('link', { name: /complete/ })).toBeNull();
  await user.click(button('Reject'));
  // Unlike declining a request, sending back a delivery needs a reason: the dismissed prompt has
  // stopped it.
  expect(order.status).toBe('delivered');

  prompt.mockReturnValue('They are all dark.');
  await user.click(button('Reject'));
  await screen.findByRole('button', { name: /^Requested platform mediation/ });
  // For this order one more rejection is enough to reach the limit of three, and only then is
  // mediation offered.
  expect(told()).toEqual(['Reached 3x rejection limit, recommend platform mediation']);
  await user.click(button(/^Requested platform mediation/));
  await screen.findByText('In Dispute');
});

test('whoever cancels hears the price of it, and the seller gets that', async () => {
  platform.wallets.move(2, 35, { type: 'credit', description: 'A deposit' });
  // The deposit has covered the order, which therefore began.
  const { user, order } = await open('Jun', 'buyerId', 'pending_payment');
  // The first answer is no, which must leave the order running. The second click gets the default
  // yes.
  confirm.mockReturnValueOnce(false);
  await user.click(button('ApplyCancel(Pay penalty)'));
  // Half of a price of 35 USD is 17.5.
  expect(confirm.mock.lastCall?.[0]).toContain('Need to deduct 17.5 USD(50%)as penalty.');
  expect(order.status).toBe('in_progress');
  await user.click(button('ApplyCancel(Pay penalty)'));
  await screen.findByText('⏳ WaitingSellerReview');
  cleanup();

  // This is a different order from the one Jun has just cancelled, as its penalty is 45 and not
  // 17.5.
  const seller = await open('Mira', 'sellerId', 'cancellation_pending');
  const before = wallet(1).balance;
  screen.getByText('Penalty: 45 USD');
  await seller.user.click(button('AcceptCancelled request'));
  await screen.findByText('Cancelled');
  // The penalty goes to the seller. The amounts are floating-point numbers, so their sum is
  // compared approximately.
  expect(wallet(1).balance).toBeCloseTo(before + 45);
});

test('a delivery waits for its files, which have to be of the right kind and size', async () => {
  const { user, address, order } = await open('Mira', 'sellerId', 'in_progress');
  const sent = follow(`${address}/deliver`);
  let arrive = () => {};
  // The promise stands in for a slow upload. Its executor runs at once, so `arrive` is the real
  // function before anything is uploaded. Calling it ends the handler without a response, and the
  // request falls through to the platform's usual one.
  const arrival = new Promise<void>((resolve) => (arrive = resolve));
  server.use(msw.post('*/api/upload', () => arrival));
  const file = (name: string, type: string, size = 10) => new File([new Uint8Array(size)], name, { type });

  // One file of a wrong type, one that is a single byte too large, and one of exactly the largest
  // size, which alone may go up.
  await user.upload(screen.getByLabelText(/^PreviewFile/, { selector: 'input' }), [
    file('bee.svg', 'image/svg+xml'),
    file('hive.png', 'image/png', 4_194_305),
    file('bee.png', 'image/png', 4_194_304),
  ]);
  expect(told()).toEqual([
    'File "bee.svg" type not allowed. Supported: image/doc!',
    'File "hive.png" Exceed4MBLimit!',
  ]);
  // The upload is still held back, and a delivery sent now would lack its file.
  expect(button('Submitted deliverables').disabled).toBe(true);
  arrive();
  await screen.findByText('📎 bee.png');
  screen.getByText('(4096.0 KB)');

  // A single space is no description. It stays in the field, though, and is sent in front of 'Ten
  // bees', since the text goes out untrimmed.
  await user.type(screen.getByLabelText('Delivery:'), ' ');
  await user.click(button('Submitted deliverables'));
  expect(told()[2]).toBe('Please enter delivery description');
  await user.type(screen.getByLabelText('Delivery:'), 'Ten bees');
  await user.click(button('Submitted deliverables'));
  await screen.findByText('📦 Deliverable submitted, waiting Buyer to accept');
  // Comparing the whole array also checks its length, so the blank attempt has sent nothing.
  expect(sent).toMatchObject([
    { deliveryMessage: ' Ten bees', previewFiles: [{ name: 'bee.png' }], deliveryFiles: [] },
  ]);
  expect(order.status).toBe('delivered');
});

test('a review is kept while its dialog is closed or refused, and is written once', async () => {
  const { user } = await open('Jun', 'buyerId', 'completed');
  // The order is completed, so the full file has become a link.
  screen.getByRole('link', { name: /complete/ });
  // Refuses the first review only; `sent[1]` is the one that is taken.
  const sent = follow('/skill-hire-reviews/create', { success: false });
  const review = await screen.findByRole('button', { name: '⭐ Review service provider' });
  // The page stays where it opened.
  expect(document.activeElement).toBe(document.body);
  await user.click(review);
  await user.click(button('4 stars'));
  await user.type(screen.getByLabelText(/^Comment/), ' Lovely bees ');
  // Closing the dialog must not lose anything: when it opens again, the four stars are still
  // chosen.
  await user.click(button('Cancel'));
  await user.click(button('⭐ Review service provider'));
  screen.getByText('4 stars - Good');
  await user.click(button('Submit Review'));
  await screen.findByText('Submission failed, please try again');
  await user.click(button('Submit Review'));
  await screen.findByText('⭐ YouReview');
  // The comment was typed with spaces at both ends, and is sent without them.
  expect(sent[1]).toMatchObject({ rating: 4, comment: 'Lovely bees' });
  expect(platform.hireMarket.reviews[0]).toMatchObject({ sellerId: 1, rating: 4 });
});

test('an order of others is not found, unlike one that cannot be loaded now', async () => {
  // Theo is neither buyer nor seller of this order, and reads that it does not exist.
  signInAs('Theo');
  show(<HireOrder />, { at: '/hire-order/831', route: '/hire-order/:id' });
  await screen.findByText('Order not found');
  cleanup();

  signInAs('Mira');
  // For Mira the same address breaks instead. That has to read differently and offer another try,
  // as the order is there.
  server.use(breaks('/skill-hire-requests/831'));
  const { user } = show(<HireOrder />, { at: '/hire-order/831', route: '/hire-order/:id' });
  await screen.findByText('The order could not be loaded.');
  // Takes the breakage away, so that the retry gets a proper answer.
  server.resetHandlers();
  await user.click(button('Retry'));
  await screen.findByRole('heading', { name: 'SkillsHire Order #831' });
});
