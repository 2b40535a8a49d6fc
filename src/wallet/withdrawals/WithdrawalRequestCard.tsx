/*
 * Holds what the account list, the request form and the result box share: the id of a picked
 * account and the answer to the last request. The account to be paid is worked out on each render
 * and handed to both list and form, so the two agree. A submitted request shows its answer above
 * them, drops the pick and reloads the accounts. Closing the box removes it and leads back to the
 * amount field.
 */
import { useEffect, useRef, useState } from 'react';
import { reload } from '../../core/api/queries';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { smoothly } from '../../core/ui/focus/smoothly';
import { formatAmount } from '../money';
import { WithdrawalAccounts } from './WithdrawalAccounts';
import { WithdrawalForm } from './WithdrawalForm';
import { accountsKey, type WithdrawalAccount } from './withdrawalAccounts';
import { feeRateOf } from './withdrawalFees';
import { chargedPercent, type NewWithdrawal } from './withdrawals';

interface WithdrawalRequestCardProps {
  /** Like the amount, unknown as long as it couldn't be loaded. */
  accounts: WithdrawalAccount[] | undefined;
  /** The user's. */
  level: number;
  /** US dollars. */
  withdrawable: number | undefined;
}

/** Asks for a payout, and shows what became of the last one. */
export function WithdrawalRequestCard({ accounts, level, withdrawable }: WithdrawalRequestCardProps) {
  const t = useText();
  const [chosen, choose] = useState<number>();
  const [result, setResult] = useState<NewWithdrawal>();
  const amountField = useRef<HTMLInputElement>(null);
  // A picked id that is not in the list falls through to the default account, then to the first;
  // without accounts this stays undefined. With accounts 4 and 7, 7 being the default, no pick
  // gives 7 and a pick of 4 gives 4.
  const account =
    accounts?.find(({ id }) => id === chosen) ??
    accounts?.find(({ isDefault }) => isDefault === 1) ??
    accounts?.[0];
  return (
    <Card as="section" className="flex flex-col gap-5">
      <h2>{t('Request a withdrawal', '申请提现')}</h2>
      {result && (
        <WithdrawalResult
          key={result.orderNumber}
          result={result}
          levelName={feeRateOf(level).name}
          onClose={() => {
            setResult(undefined);
            // The button that was pressed goes away with the box, so the focus needs a new place.
            amountField.current?.focus();
          }}
        />
      )}
      <WithdrawalAccounts
        accounts={accounts}
        selected={account?.id}
        onSelect={choose}
        onSaved={() => choose(undefined)}
      />
      <WithdrawalForm
        amountField={amountField}
        account={account}
        level={level}
        withdrawable={withdrawable}
        onRequested={(made) => {
          setResult(made);
          choose(undefined);
          void reload(accountsKey);
        }}
      />
    </Card>
  );
}

interface WithdrawalResultProps {
  result: NewWithdrawal;
  levelName: string | undefined;
  onClose: () => void;
}

function WithdrawalResult({ result, levelName, onClose }: WithdrawalResultProps) {
  const t = useText();
  const box = useRef<HTMLDivElement>(null);
  // Runs once per mount. The box is keyed by order number, so a request with another number mounts
  // a new one, which takes the focus again.
  useEffect(() => {
    // Focusing must not scroll, or the page could jump before the next line brings the box to the
    // centre.
    box.current?.focus({ preventScroll: true });
    box.current?.scrollIntoView({ block: 'center', behavior: smoothly() });
  }, []);
  const rate = `${chargedPercent(result)}%`;
  // Built even for an empty answer, but shown only when it has an amount.
  const lines = [
    [t('Order ID', '订单号'), result.orderNumber],
    [t('Amount', '提现金额'), `${formatAmount(result.amount)} USD`],
    [t('Fee', '手续费'), `${formatAmount(result.fee)} USD`],
    [t('You receive', '实际到账'), <strong key="net">{result.actualAmount} USD</strong>],
    [t('Fee rate', '费率'), levelName ? `${rate} · ${levelName}` : rate],
  ];
  return (
    <Notice tone="success" ref={box} tabIndex={-1} className="outline-none">
      <p className="font-semibold">{t('Withdrawal request submitted', '提现申请已提交')}</p>
      {/* The history has the figures of one whose answer never came. */}
      {result.amount !== undefined && (
        <ul className="mt-2 flex flex-col gap-1 text-kv-ink tabular-nums">
          {lines.map(([label, value]) => (
            <li key={String(label)}>
              {label}: {value}
            </li>
          ))}
        </ul>
      )}
      <Button variant="outline" size="sm" onClick={onClose} className="mt-3">
        {t('New withdrawal', '继续提现')}
      </Button>
    </Notice>
  );
}
