/*
 * Lists one amount as the dollars to be credited and as the price to pay.
 */
import { useText } from '../../core/session/language';
import { AmountList } from '../AmountList';
import { formatAmount, formatWhole } from '../money';

/** What will be credited and what that costs. */
export function AmountSummary({ amount }: { amount: number }) {
  const t = useText();
  // Put this way round, the test also drops NaN, which Number gives for unreadable text.
  if (!(amount > 0)) return null;
  return (
    <AmountList
      rows={[
        [t('Top-up amount', '充值金额'), `${formatWhole(amount)} USD`],
        [t('To pay', '应付金额'), `US$${formatAmount(amount)}`],
      ]}
    />
  );
}
