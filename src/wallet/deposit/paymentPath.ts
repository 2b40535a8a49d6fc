import { webAddress } from '../../core/links';
import type { PaymentOrder } from '../payments';

/** What the payment provider's elements need to take a payment. */
export interface ProviderOrder {
  environment?: string | null;
  intent_id?: string | null;
  /** Goes to the provider's elements and nowhere else. */
  client_secret?: string | null;
  currency?: string | null;
}

/** How a payment goes on: on this page with the provider's elements, on another page, or not at all. */
export interface PaymentPath {
  elements?: ProviderOrder;
  page?: string;
  error?: string;
  toast?: string;
}

export const isProviderChannel = (channel = '') => channel.startsWith('airwallex_');

/** What an order means for the channel that it was made for. */
export function pathOf(channel: string, { mock, payParams, prepay_id }: PaymentOrder): PaymentPath {
  if (mock) return { error: 'Simulation payment is deprecated, please use PayPal or WeChat payment' };
  if (channel === 'alipay' && payParams) {
    const page = webAddress(payParams);
    return page
      ? { page }
      : { toast: 'Payment link generated, please complete payment then refresh page to confirm' };
  }
  if (channel === 'wechat' && prepay_id) {
    return {
      toast: 'WeChat payment parameters fetched, please integrate WeChat SDK',
      error: 'Please integrate WeChat payment SDK',
    };
  }
  if (isProviderChannel(channel) && payParams) return { elements: payParams };
  return { error: noPath };
}

export const noPath = 'Fetch payment parameters failed, please wait and retry';

const unpaid = ['CANCELLED', 'FAILED', 'EXPIRED', 'REQUIRES_PAYMENT_METHOD', 'REQUIRES_CUSTOMER_ACTION'];

/** The provider's answer to the confirmation of a card payment. */
export interface Confirmation {
  status?: string | null;
  next_action?: { url?: string | null; redirect_url?: string | null } | null;
  redirect_url?: string | null;
}

/** Whether the card was charged, else the page on which the person goes on, or the reason why not. */
export function paymentOutcome(answer: Confirmation | null | undefined): {
  paid?: true;
  page?: string;
  error?: string;
} {
  if (!answer) return { error: paymentFailed };
  const { status, next_action: action, redirect_url } = answer;
  if (status === 'SUCCEEDED' || status === 'CAPTURED') return { paid: true };
  const link = action?.url || redirect_url || (status?.startsWith('REQUIRES_') && action?.redirect_url);
  const page = webAddress(link);
  if (page) return { page };
  const needsMore = status === 'REQUIRES_FURTHER_ACTION';
  if (link || (needsMore && action))
    return { error: 'Requires further verification, but could not fetch verification link' };
  if (needsMore) return { error: 'Payment requires further verification, please retry' };
  return !status || unpaid.includes(status) ? { error: paymentFailed } : { paid: true };
}

export const paymentFailed = 'Payment failed, please retry';

export type PaymentReturn = 'paid' | 'incomplete' | 'unclear';

/** What the address tells of a payment after the provider has sent the browser back; nothing on any other visit. */
export function paymentReturn(query: string): PaymentReturn | undefined {
  const parameters = new URLSearchParams(query);
  const result = parameters.get('awx_return_result');
  if (!result && !parameters.get('payment_intent_id')) return undefined;
  const status = parameters.get('status') ?? '';
  if (['SUCCEEDED', 'CAPTURED', 'PENDING'].includes(status) || result === 'success') return 'paid';
  if (['FAILED', 'CANCELLED'].includes(status) || result === 'cancel') return 'incomplete';
  return 'unclear';
}
