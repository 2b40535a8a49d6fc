/*
 * Creates orders for topping up a wallet and turns the paid ones into credit. An order that
 * carries a campaignId is credited at once; any other becomes an intent, and the client gets
 * either a page to open or the id and secret for the payment script. An intent is paid through the
 * JSON confirm call or through the form on its page, and both end in settle. The intents and the
 * order counter live in this closure, so they last only as long as the process.
 */
import { readFile } from 'node:fs/promises';
import type { Context } from 'hono';
import { bodyOf, done, refuse } from '../answers.ts';
import type { Feature } from '../context.ts';
import { htmlPage } from '../htmlPage.ts';
import { campaignBonus, campaigns } from './campaigns.ts';

/**
 * Resolved against this module, so the script is found whatever the working directory is.
 */
const elements = new URL('./paymentElements.js', import.meta.url);

/** The ways of paying; operators open and close them. WeChat's own one is missing: its orders can't be paid on a page. */
const channels = [
  { id: 'airwallex_card', name: 'Bank card', icon: '💳' },
  { id: 'airwallex_applepay', name: 'Apple Pay', icon: '🍎' },
  { id: 'airwallex_googlepay', name: 'Google Pay', icon: '📱' },
  { id: 'airwallex_wechat', name: 'WeChat Pay', icon: '💬' },
  { id: 'airwallex_alipay', name: 'Alipay', icon: '💰' },
  { id: 'alipay', name: 'Alipay', icon: '🌐' },
];

/** A payment that the provider is to take; somebody who knows its secret can pay it. */
interface Intent {
  id: string;
  secret: string;
  personId: number;
  amount: number;
  way: string;
  isPaid: boolean;
}

interface OrderBody {
  amount: number;
  channel: string;
  /**
   * Null still counts as present: only a body without this field leads to an intent.
   */
  campaignId: number | null;
}

/** Top-ups: the platform's orders, and the payment provider who takes the money for them. */
export const deposits: Feature = (api, { me, wallets, paymentSettings }) => {
  const intents = new Map<string, Intent>();
  // Raised before use, so the first order is PO-2001.
  let lastOrder = 2000;

  /** Credits a payment once, however often it is confirmed. */
  function settle(intent: Intent) {
    if (intent.isPaid) return;
    // Set before the money moves, so that a second confirmation stops at the check above.
    intent.isPaid = true;
    wallets.move(intent.personId, intent.amount, {
      type: 'credit_recharge',
      description: `Top-up: ${intent.way}`,
      paymentOrderId: intent.id,
    });
  }

  // Credits without an intent, in two movements. The bonus has the type 'credit' and no order id,
  // so the operators' ledger doesn't list it as a top-up of its own.
  function playTopUp(personId: number, amount: number, way: string, paymentOrderId: string) {
    const type = 'credit_recharge';
    wallets.move(personId, amount, { type, description: `Top-up: ${way}`, paymentOrderId });
    wallets.move(personId, campaignBonus(amount), { type: 'credit', description: 'Bonus for a top-up' });
  }

  const intentOf = (c: Context) =>
    intents.get(c.req.param('intent') ?? '') ?? refuse(404, 'This payment does not exist.');

  // Asks the settings on each call, so a channel that an operator closes is gone with the next
  // request.
  const openChannels = () => channels.filter(({ id }) => paymentSettings.offers(id));

  api.get('/recharge-campaign/list', (c) => done(c, campaigns));

  api.get('/payments/channels', (c) => done(c, openChannels()));

  api.post('/payments/create-order', async (c) => {
    const { id: personId } = me(c);
    const { amount, channel, campaignId } = await bodyOf<OrderBody>(c);
    // A closed channel looks the same as an unknown one. The refusal waits until after the
    // campaign branch, which can do without a channel and then calls it 'Simulation'.
    const way = openChannels().find(({ id }) => id === channel);
    // Written as a negation so that text which is no number is refused too: NaN > 0 is false.
    if (!(Number(amount) > 0)) refuse(400, 'The amount is not valid.');
    lastOrder += 1;
    const orderId = `PO-${lastOrder}`;
    // The page of the campaigns takes no payment, so its orders are only played.
    if (campaignId !== undefined) {
      playTopUp(personId, Number(amount), way?.name ?? 'Simulation', orderId);
      return done(c, { orderId, mock: true });
    }
    if (!way) refuse(400, 'This payment channel is not available.');
    const secret = crypto.randomUUID();
    intents.set(orderId, {
      id: orderId,
      secret,
      personId,
      amount: Number(amount),
      way: way.name,
      isPaid: false,
    });
    // 'alipay' gets an absolute address to open; the others get what the client script needs to
    // confirm the intent.
    const payParams =
      channel === 'alipay'
        ? new URL(`/api/payments/intents/${orderId}/page`, c.req.url).href
        : { environment: 'demo', intent_id: orderId, client_secret: secret, currency: 'USD' };
    return done(c, { orderId, payParams });
  });

  api.get('/payments/elements.js', async (c) =>
    c.body(await readFile(elements), 200, { 'Content-Type': 'text/javascript' }),
  );

  api.post('/payments/intents/:intent/confirm', async (c) => {
    const intent = intentOf(c);
    const { client_secret, card } = await bodyOf<{ client_secret: string; card: string }>(c);
    if (client_secret !== intent.secret) return c.json({ message: 'The client secret is wrong.' }, 401);
    // The last digits of the card choose the outcome: 2222 is declined, 3333 goes on to the page,
    // anything else is paid. The drop-in sends no card and so is paid. A paid intent skips both
    // cases and gets SUCCEEDED again.
    if (!intent.isPaid && card?.endsWith('2222')) return c.json({ status: 'REQUIRES_PAYMENT_METHOD' });
    if (!intent.isPaid && card?.endsWith('3333')) {
      const url = new URL(`/api/payments/intents/${intent.id}/page`, c.req.url).href;
      return c.json({ status: 'REQUIRES_CUSTOMER_ACTION', next_action: { type: 'redirect', url } });
    }
    settle(intent);
    return c.json({ status: 'SUCCEEDED' });
  });

  api.get('/payments/intents/:intent/page', (c) => {
    const { amount, way } = intentOf(c);
    return c.html(
      htmlPage(
        'Confirm your payment',
        `<h1>Confirm your payment</h1>
  <p>${way}: Kovalo asks for US$${amount.toFixed(2)}.</p>
  <form method="post">
    <button name="status" value="SUCCEEDED">Confirm</button>
    <button name="status" value="CANCELLED">Cancel</button>
  </form>`,
      ),
    );
  });

  api.post('/payments/intents/:intent/page', async (c) => {
    const intent = intentOf(c);
    const confirmed = (await c.req.parseBody()).status === 'SUCCEEDED';
    // Cancelling leaves the intent as it is, so an unpaid one can still be paid later.
    if (confirmed) settle(intent);
    const status = confirmed ? 'SUCCEEDED' : 'CANCELLED';
    // With 303 the browser follows with a GET, so reloading the wallet page doesn't send the form
    // again.
    return c.redirect(`/wallet/deposit?payment_intent_id=${intent.id}&status=${status}`, 303);
  });
};
