import { useState } from 'react';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { Notice } from '../../core/ui/controls/Notice';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { OtherMethodButton, PaymentHead, type PaymentViewProps } from './paymentParts';
import { log, messageOf, useProviderElements } from './providerElements';
import { saidNo } from './unansweredPayment';

/** What the provider calls the ways of paying; every other channel takes cards. */
const components: Record<string, string> = {
  airwallex_applepay: 'applepay',
  airwallex_googlepay: 'googlepay',
  airwallex_wechat: 'wechatpay',
  airwallex_alipay: 'alipaycn',
};

interface AirwallexDropInProps extends PaymentViewProps {
  onFailed: (text: string) => void;
  /** Nobody knows whether the provider has taken the money. */
  onUnanswered: () => void;
}

/** An element of the provider that shows the way of paying itself and tells how it went. */
export function AirwallexDropIn({
  attempt,
  order,
  onPaid,
  onFailed,
  onUnanswered,
  onLeave,
}: AirwallexDropInProps) {
  const t = useText();
  const [isReady, setReady] = useState(false);
  const { problem } = useProviderElements(order, {
    fill(client, { intent_id, client_secret, currency }) {
      const element = client.createElement('dropIn', {
        intent_id,
        client_secret,
        currency: currency || 'USD',
        components: [components[attempt.channel] ?? 'card'],
        withBilling: false,
        onReady() {
          log('drop-in ready');
          setReady(true);
        },
        onSuccess: onPaid,
        onError(error: unknown) {
          log('drop-in failed', messageOf(error));
          if (saidNo(error)) onFailed(`PaymentFailed: ${messageOf(error) || 'PleaseRetry'}`);
          else onUnanswered();
        },
      });
      element.mount('awx-dropin-container');
    },
  });
  return (
    <div className="flex flex-col gap-5">
      <PaymentHead title={t('Complete your payment', '请完成支付')} amount={attempt.amount} />
      <div>
        {/* The provider empties its container: nothing of this page stands in there. */}
        <div id="awx-dropin-container" className="min-h-15 rounded-2xl" />
        {!isReady && !problem && (
          <LoadingLine>{t('Loading the secure payment form…', '正在加载安全支付组件…')}</LoadingLine>
        )}
      </div>
      {problem && (
        <Notice>
          <p>{problem}</p>
          <Button variant="outline" size="sm" className="mt-3" onClick={onLeave}>
            {t('Back and retry', '返回重试')}
          </Button>
        </Notice>
      )}
      <OtherMethodButton onClick={onLeave} />
    </div>
  );
}
