/*
 * Lets the person choose a way of paying and start the payment. The offer comes from the channels
 * query and the choice from the parent, and the two are matched anew on each drawing. The button
 * hands the id of the matched channel to onPay; an error from the last attempt stands above it, so
 * that the person can try again right here.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { ChannelButtons } from '../ChannelButtons';
import { formatAmount } from '../money';
import type { PaymentChannel } from '../payments';
import { AmountSummary } from './AmountSummary';
import { isProviderChannel } from './paymentPath';

interface MethodStepProps {
  amount: number;
  /**
   * The whole query is passed, not just its data, because loading, failure and retry are shown
   * here too.
   */
  channels: UseQueryResult<PaymentChannel[]>;
  /** The id of the channel that was chosen; else the first one is. */
  wanted: string | undefined;
  /** What went wrong with the last payment. */
  error: string | undefined;
  onChoose: (channel: string) => void;
  onBack: () => void;
  onPay: (channel: string) => void;
}

export function MethodStep({ amount, channels, wanted, error, onChoose, onBack, onPay }: MethodStepProps) {
  const t = useText();
  // Empty while loading and after a failure; isFetching tells the two apart. The list is tested
  // first, so channels already there stay visible during a refetch.
  const offered = channels.data ?? [];
  // An id that is no longer offered falls back to the first channel, just as no choice does. With
  // nothing offered, chosen is undefined and the pay button is disabled.
  const chosen = offered.find(({ id }) => id === wanted) ?? offered[0];
  // Used on the button of channels outside the provider, such as 'Pay US$70.00' for 70. The
  // provider's channels say 'Continue to payment', since the paying itself comes a step later.
  const toPay = formatAmount(amount);
  return (
    <div className="flex flex-col gap-5">
      <AmountSummary amount={amount} />
      <h2>{t('Payment method', '支付方式')}</h2>
      {offered.length > 0 ? (
        <ChannelButtons
          label={t('Payment method', '支付方式')}
          channels={offered}
          chosen={chosen?.id}
          onChoose={onChoose}
        />
      ) : channels.isFetching ? (
        <LoadingLine />
      ) : (
        <LoadFailure onRetry={channels.refetch}>
          No available payment channels, please contact admin
        </LoadFailure>
      )}
      {error && <Notice>{error}</Notice>}
      <PaymentSafety />
      <div className="flex gap-3">
        <Button variant="secondary" size="lg" onClick={onBack}>
          {t('Back', '上一步')}
        </Button>
        <Button size="lg" className="flex-1" disabled={!chosen} onClick={() => chosen && onPay(chosen.id)}>
          {isProviderChannel(chosen?.id)
            ? t('Continue to payment', '前往支付')
            : t(`Pay US$${toPay}`, `支付 US$${toPay}`)}
        </Button>
      </div>
    </div>
  );
}

function PaymentSafety() {
  const t = useText();
  return (
    <Card as="section" tone="soft" className="text-sm text-kv-body">
      <h3 className="text-kv-ink">{t('Payment safety', '支付安全提示')}</h3>
      <ul className="mt-2 list-disc space-y-1.5 pl-4 marker:text-kv-muted">
        <li>{t('Complete the payment on the payment page.', '请在支付页面完成付款。')}</li>
        <li>{t('USD is credited automatically after payment.', '付款后美元会自动到账。')}</li>
        <li>{t('Never share payment verification codes with anyone.', '不要把支付验证码告诉任何人。')}</li>
        <li>{t('Contact support if something goes wrong.', '如遇问题请联系客服。')}</li>
      </ul>
    </Card>
  );
}
