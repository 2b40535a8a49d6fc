/*
 * Takes a card payment through fields that the provider draws inside this form; the component
 * keeps the provider's elements, not the digits typed into them. Once the number field is ready
 * the button unlocks, and a submit confirms the payment intent with the billing data read from the
 * form. The outcome is a page of the bank, a finished payment or an error. `bankPage` and the busy
 * state together keep the buttons locked while the payment is under way.
 */
import { type FormEvent, useState } from 'react';
import { ExplainedError } from '../../core/api/errors';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { InSight } from '../../core/ui/controls/InSight';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { formatAmount } from '../money';
import { BillingFields, CountryField } from './BillingFields';
import { addressFields, billingOf, holderFields } from './billing';
import { OtherMethodButton, PaymentHead, type PaymentViewProps } from './paymentParts';
import { paymentFailed } from './paymentPath';
import { log, type ProviderClient, type ProviderElement, useProviderElements } from './providerElements';
import { charge, noWordYet } from './unansweredPayment';
import { useDeparture } from './useDeparture';

/**
 * The number must stay first, because `fill` takes the first element as the one to listen to and
 * to confirm with. Each `container` is the id of a div drawn below, so it has to be unique in the
 * document.
 */
const cardElements = [
  { type: 'cardNumber', container: 'awx-card-number', placeholder: '1234 1234 1234 1234' },
  { type: 'expiry', container: 'awx-expiry', placeholder: 'MM / YY' },
  { type: 'cvc', container: 'awx-cvc', placeholder: 'CVC' },
];

/** The provider draws its fields itself, out of reach of the page's styles. */
const style = {
  base: {
    color: '#071126',
    '::placeholder': { color: '#8A92A3' },
    fontSize: '16px',
    fontFamily: 'ui-monospace, monospace',
  },
};

/** A form for a card, whose number, expiry and code are fields of the provider. */
export function AirwallexCardPayment({ attempt, order, onPaid, onLeave }: PaymentViewProps) {
  const t = useText();
  // Undefined until the number field reports ready, which keeps the pay button off. The client is
  // stored along with its element, as confirming needs both.
  const [card, setCard] = useState<{ client: ProviderClient; number: ProviderElement }>();
  /** Where the card's bank asks for more. */
  const [bankPage, setBankPage] = useState<string>();

  const { problem, setProblem } = useProviderElements(order, {
    locale: 'zh',
    fill(client) {
      const elements = cardElements.map(({ type, placeholder }) =>
        client.createElement(type, { placeholder, style }),
      );
      const [number] = elements as [ProviderElement];
      // Both listeners are attached before the mounting below, so that an early 'ready' is not
      // missed; without that event the button would never unlock.
      number.on('ready', () => {
        log('card ready');
        setCard({ client, number });
      });
      // A change without an error sets an empty text and so removes the notice. `confirming` is
      // declared further down, but this runs only on a later event, when it has its value.
      number.on('change', (event) => {
        setProblem(event?.error?.message ?? '');
        // It was about the number before.
        confirming.clearError();
      });
      // Elements and containers are paired by index, since `elements` was mapped from the same
      // list.
      for (const [index, { container }] of cardElements.entries()) elements[index]?.mount(container);
    },
  });

  // Clearing `bankPage` ends the processing state, so the form can be used again, and the text of
  // `noWordYet` tells the user how things stand.
  useDeparture(bankPage, () => {
    setBankPage(undefined);
    setProblem(noWordYet());
  });

  const confirming = useAction(
    async (billing: ReturnType<typeof billingOf>) => {
      const { intent_id: id, client_secret } = order ?? {};
      // Checked before `charge`, so nothing is sent with a missing card, id or secret. It also
      // narrows the types for the request below.
      if (!card || !id || !client_secret) {
        throw new ExplainedError('Payment parameters not loaded, please refresh and retry');
      }
      log('confirming');
      // The number element alone goes into the request; expiry and code were created by the same
      // client and are not passed.
      const request = { id, client_secret, element: card.number, payment_method: { billing } };
      // The confirmation is handed over as a function, so it starts when `charge` calls it and not
      // before.
      const page = await charge(attempt, () => card.client.confirmPaymentIntent(request));
      // A page means that the bank wants more from the user, so the payment is not reported as
      // paid yet.
      if (page) setBankPage(page);
      else onPaid();
    },
    { failure: paymentFailed },
  );

  function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault();
    // The billing fields are read at once, while `currentTarget` is still set; after the handler
    // has returned it would be null.
    void confirming.run(billingOf(event.currentTarget));
  }

  // `busy` ends as soon as the action returns, even if it returned with a bank page. The second
  // condition bridges the time until `bankPage` is cleared.
  const processing = confirming.busy || bankPage !== undefined;
  // The border sits on a div of this page around the provider's container, and `focus-within`
  // draws the ring when the field inside has the focus.
  const frame =
    'flex min-h-12 items-center rounded-[14px] border border-kv-line bg-white px-3.5 focus-within:border-kv-ink focus-within:ring-1 focus-within:ring-kv-ink';
  // The heading among the card fields is an `h3`, so `first-of-type` on the divs picks the frame
  // of the number: it takes the whole row, and expiry and code share the next.
  return (
    <form noValidate onSubmit={submit} className="flex flex-col gap-6">
      <PaymentHead title={t('Card payment', '银行卡支付')} amount={attempt.amount} />
      <section className="grid grid-cols-2 gap-3">
        <h3 className="col-span-full">{t('Card details', '卡片信息')}</h3>
        {/* The provider fills and empties these containers: nothing of this page stands in there. */}
        {cardElements.map(({ container }) => (
          <div key={container} className={`${frame} first-of-type:col-span-full`}>
            <div id={container} className="w-full" />
          </div>
        ))}
      </section>
      <div className="grid gap-4 sm:grid-cols-2">
        <BillingFields fields={holderFields} />
      </div>
      <section className="grid gap-4 sm:grid-cols-2">
        <h3 className="col-span-full">{t('Billing address', '账单地址')}</h3>
        <CountryField />
        <BillingFields fields={addressFields} />
      </section>
      <InSight>
        {problem && <Notice>{problem}</Notice>}
        {confirming.error && confirming.error !== problem && <Notice>{confirming.error}</Notice>}
      </InSight>
      <div className="flex flex-col gap-3">
        <Button type="submit" size="lg" loading={processing} disabled={!card || processing}>
          {processing
            ? t('Processing…', '处理中…')
            : card
              ? t(`Pay US$${formatAmount(attempt.amount)}`, `支付 US$${formatAmount(attempt.amount)}`)
              : t('Loading…', '加载中…')}
        </Button>
        {!card && !problem && (
          <LoadingLine>{t('Loading the secure payment form…', '正在加载安全支付组件…')}</LoadingLine>
        )}
        <OtherMethodButton disabled={processing} onClick={onLeave} />
      </div>
    </form>
  );
}
