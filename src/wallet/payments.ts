import { apiClient } from '../core/api/clients';
import { recordsIn } from '../core/records';
import { expectButton } from '../core/ui/focus/expectButton';

/** A way of paying that the operators have opened. */
export interface PaymentChannel {
  id: string;
  name: string;
  /** A short text, mostly an emoji. */
  icon?: string;
}

/** What the server opened for one attempt to pay. */
export interface PaymentOrder {
  orderId?: string | number;
  /** What the channel needs to take the payment; its shape is the channel's own. */
  payParams?: unknown;
  /** Nothing is charged: the order is only played. */
  mock?: boolean;
  prepay_id?: string;
}

interface OrderRequest {
  /** US dollars. */
  amount: number;
  channel: string;
  campaignId?: string | number | null;
}

export const getPaymentChannels = async () =>
  recordsIn<PaymentChannel>((await apiClient.get('/payments/channels')).data);

/** Every call opens an order of its own. */
export async function createPaymentOrder(order: OrderRequest) {
  expectButton();
  return (await apiClient.act<PaymentOrder | null>('/payments/create-order', order)).data;
}
