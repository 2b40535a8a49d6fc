/*
 * Shows one attempt through the card form, the provider's drop-in or a waiting text while the
 * browser goes elsewhere. Each outcome is reported to the visit, which decides what comes next.
 */
import { useText } from '../../core/session/language';
import { AirwallexCardPayment } from './AirwallexCardPayment';
import { AirwallexDropIn } from './AirwallexDropIn';
import type { Attempt } from './depositState';
import { Waiting } from './paymentParts';
import { isProviderChannel, type PaymentPath } from './paymentPath';
import { useDeparture } from './useDeparture';
import type { Visit } from './visit';

interface PayingStepProps {
  visit: Visit;
  attempt: Attempt;
  /** Unknown until the order is there. */
  path: PaymentPath | undefined;
}

/** One attempt to pay, in the way of its channel. */
export function PayingStep({ visit, attempt, path }: PayingStepProps) {
  const t = useText();
  // Used for the buttons that leave and also handed to useDeparture, so both ways end at the
  // choice of a method.
  const leave = () => visit.tell({ type: 'went', to: 'method' });
  useDeparture(path?.page, leave);
  // order is undefined until the path is known, so the views have to cope with being drawn before
  // it.
  const view = { attempt, order: path?.elements, onPaid: () => visit.complete(attempt), onLeave: leave };
  // The card has its own form, so it is picked out before the drop-in takes the other provider
  // channels.
  if (attempt.channel === 'airwallex_card') return <AirwallexCardPayment {...view} />;
  if (isProviderChannel(attempt.channel)) {
    return (
      <AirwallexDropIn
        {...view}
        onFailed={(error) => visit.tell({ type: 'failed', attempt, error })}
        onUnanswered={() => visit.lose(attempt)}
      />
    );
  }
  return (
    <Waiting title={t('Redirecting to the payment page…', '正在跳转到支付页面…')}>
      {t('Please wait while we open the secure payment page.', '请稍候，正在打开安全支付页面。')}
    </Waiting>
  );
}
