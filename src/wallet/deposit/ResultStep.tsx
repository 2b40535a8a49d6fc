/*
 * Tells that a top-up succeeded and shows the balance after it. The success does not depend on the
 * balance: if that cannot be loaded, a notice with a retry is added and the rest stays.
 */
import { CircleCheck } from 'lucide-react';
import { useNavigate } from 'react-router';
import { reload } from '../../core/api/queries';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { AmountList } from '../AmountList';
import { balanceKey, useWalletBalance } from '../balance';
import { amountOrDash, formatAmount, formatWhole } from '../money';
import type { Attempt } from './depositState';
import { Waiting } from './paymentParts';

/** What a payment came to. Its amounts are unknown after a return from the provider. */
export function ResultStep({ paid }: { paid: Attempt | undefined }) {
  const t = useText();
  const navigate = useNavigate();
  const { data, isFetched, isFetching, isError } = useWalletBalance();
  // A failed first load counts as fetched too, so this wait ends even without a balance.
  if (!isFetched) return <Waiting title={t('Processing…', '处理中…')} />;
  // An older balance would read as if the payment were missing.
  const balance = isError ? undefined : data?.balance;
  // An attempt of 1200.5 gives '+US$1,200.5' and 'US$1200.50'; without an attempt only the balance
  // row is left.
  const paidRows: [string, string][] = paid
    ? [
        [t('Credited', '到账金额'), `+US$${formatWhole(paid.amount)}`],
        [t('Paid', '支付金额'), `US$${formatAmount(paid.amount)}`],
      ]
    : [];
  // The notice gives way while a retry is running, and the balance row shows a dash until a load
  // succeeds.
  return (
    <div className="flex flex-col gap-6">
      <div className="flex flex-col items-center gap-3 pt-4 text-center">
        <CircleCheck aria-hidden="true" className="size-14 text-kv-ok" strokeWidth={1.5} />
        <h2>{t('Top-up successful', '充值成功')}</h2>
      </div>
      {isError && !isFetching && (
        <LoadFailure onRetry={() => reload(balanceKey)}>
          {t(
            'Unable to load your balance. Your payment is not affected.',
            '暂时无法加载余额，不影响你的付款。',
          )}
        </LoadFailure>
      )}
      <AmountList rows={[...paidRows, [t('Current balance', '当前余额'), `${amountOrDash(balance)} USD`]]} />
      <Button size="lg" onClick={() => navigate('/wallet')}>
        {t('Back to wallet', '返回钱包')}
      </Button>
    </div>
  );
}
