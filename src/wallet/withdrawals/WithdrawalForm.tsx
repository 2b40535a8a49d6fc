/*
 * Takes the amount of a payout, previews fee and net as it is typed, and sends the request. The
 * typed text waits under the name "withdrawal", so a failed request or a later visit finds it
 * again; a request that went through clears it. The account comes from outside, and `onRequested`
 * hands the result back there. Balance and past requests are reloaded through `useAction`.
 */
import type { FormEvent, Ref } from 'react';
import { explain } from '../../core/api/errors';
import { useText } from '../../core/session/language';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel } from '../../core/ui/controls/fields';
import { MoneyInput } from '../../core/ui/controls/MoneyInput';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { AmountList } from '../AmountList';
import { balanceKey } from '../balance';
import { formatAmount } from '../money';
import type { WithdrawalAccount } from './withdrawalAccounts';
import { feeRateOf, percent, previewFee } from './withdrawalFees';
import { type NewWithdrawal, requestWithdrawal, withdrawalsKey } from './withdrawals';

/** US dollars. */
const MINIMUM = 100;

interface WithdrawalFormProps {
  /**
   * The parent holds this ref and so can reach the amount field from outside.
   */
  amountField: Ref<HTMLInputElement>;
  /** Where the dollars go; nothing while there is no account. */
  account: WithdrawalAccount | undefined;
  level: number;
  /** Where nobody knows it, the server decides alone. */
  withdrawable: number | undefined;
  onRequested: (made: NewWithdrawal) => void;
}

/** How much to pay out, and what of it will arrive. */
export function WithdrawalForm({
  amountField,
  account,
  level,
  withdrawable,
  onRequested,
}: WithdrawalFormProps) {
  const t = useText();
  const { form, change, forget } = useWaitingForm('withdrawal', { typed: '' });
  const { rate, name } = feeRateOf(level);
  // Worked out anew on each render. With 150 typed and a rate of 0.8%, the fee is 1.20 and the net
  // 148.80.
  const { amount, fee, net } = previewFee(form.typed, rate);
  const { run, busy } = useAction(
    async (amount: number, to: WithdrawalAccount) => {
      const made = await requestWithdrawal(amount, to);
      // Reached only when the request succeeded. If `requestWithdrawal` throws, the typed amount
      // stays for another try.
      forget();
      return made;
    },
    {
      failure: explain(t('Withdrawal failed.', '提现失败。')),
      success: t('Withdrawal request submitted', '提现申请已提交'),
      // The page itself shows what was made.
      report: (text, look) => look === 'error' && notify(text, look),
      reloads: [balanceKey, withdrawalsKey],
      done: onRequested,
    },
  );

  // The browser would say that the least amount is above the greatest.
  const tooLittle =
    withdrawable !== undefined && withdrawable < MINIMUM
      ? t(
          `Withdrawals begin at ${MINIMUM} USD, and your withdrawable balance is below that.`,
          `最低提现 ${MINIMUM} USD，你的可提现余额不足。`,
        )
      : '';

  // Tests what also disables the button, and says which condition is missing. The upper limit is
  // left to the `max` of the field and to the server.
  function submit(event: FormEvent) {
    event.preventDefault();
    if (amount < MINIMUM)
      notify(t('The minimum withdrawal is 100 USD.', '最低提现金额为 100 USD。'), 'error');
    else if (!account) notify(t('Please add a withdrawal account.', '请先绑定提现账户。'), 'error');
    else void run(amount, account);
  }

  // With 60 USD withdrawable the field has a `min` of 100 and a `max` of 60, which no amount can
  // meet; `tooLittle` gives the reason in its place. An unknown balance sets neither a `max` nor a
  // problem, so the form can still be sent.
  return (
    <form onSubmit={submit} className="flex flex-col gap-4">
      <FieldLabel>
        {t('Amount (USD)', '提现金额（USD）')}
        <MoneyInput
          ref={amountField}
          placeholder={t('Minimum 100', '最低 100')}
          min={MINIMUM}
          max={withdrawable}
          step={1}
          disabled={busy}
          value={form.typed}
          onChange={(typed) => change({ typed })}
          problem={tooLittle}
        />
        <span className="font-normal text-kv-muted">
          {t(
            `Minimum ${MINIMUM} USD · Fee rate ${percent(rate)}%`,
            `最低 ${MINIMUM} USD · 费率 ${percent(rate)}%`,
          )}
          {name && ` · ${name}`}
        </span>
      </FieldLabel>
      <AmountList
        rows={[
          [t('Amount', '提现金额'), `${formatAmount(amount)} USD`],
          [t(`Fee (${percent(rate)}%)`, `手续费（${percent(rate)}%）`), `-${formatAmount(fee)} USD`],
          [t('You receive', '实际到账'), <strong key="net">{formatAmount(net)} USD</strong>],
        ]}
      />
      <Button type="submit" size="lg" loading={busy} disabled={busy || amount < MINIMUM || !account}>
        {busy ? t('Submitting…', '提交中…') : t('Confirm withdrawal', '确认提现')}
      </Button>
    </form>
  );
}
