/*
 * Asks how much to top up and lets the person go on once the amount will do. The text itself lives
 * with the parent: the tiles and the input both show amount and both report through onType, so
 * pressing a tile fills the field. Submitting runs amountProblem on that text, which either gives
 * a message to show or leaves the way to onNext free.
 */
import type { FormEvent } from 'react';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { MoneyInput } from '../../core/ui/controls/MoneyInput';
import { notify } from '../../core/ui/dialogs/notify';
import { formatWhole } from '../money';
import { AmountSummary } from './AmountSummary';
import { amountProblem } from './depositState';

/**
 * Offered below as strings, the form in which the amount is held: the tile for 100 stands for
 * '100'.
 */
const quickAmounts = [50, 100, 200, 500, 1000, 5000];

interface AmountStepProps {
  amount: string;
  onType: (amount: string) => void;
  onNext: () => void;
}

export function AmountStep({ amount, onType, onNext }: AmountStepProps) {
  const t = useText();

  // The button is already disabled for an empty field and for amounts below 50, so this check is
  // left with whatever else amountProblem objects to. Without preventDefault the browser would
  // send the form itself and load the page anew.
  function submit(event: FormEvent) {
    event.preventDefault();
    const problem = amountProblem(amount);
    if (problem) notify(problem, 'error');
    else onNext();
  }

  return (
    // The page has its own words for an amount, and says them before the field does.
    <form noValidate onSubmitCapture={submit} className="flex flex-col gap-4">
      <label htmlFor="deposit-amount" className="font-medium">
        {t('Amount (USD)', '充值金额（USD）')}{' '}
        <span aria-hidden="true" className="text-kv-err">
          *
        </span>
      </label>
      <ChoiceButtons
        look="tiles"
        label={t('Quick amounts', '快捷金额')}
        options={quickAmounts.map((value) => [String(value), `US$${formatWhole(value)}`])}
        value={amount}
        onChange={onType}
      />
      <span className="relative block">
        <MoneyInput
          id="deposit-amount"
          aria-label={t('Amount in USD', '美元金额')}
          required
          placeholder="50"
          className="min-h-14 pr-16 text-xl font-medium tabular-nums pointer-coarse:text-xl"
          value={amount}
          onChange={onType}
        />
        <span
          aria-hidden="true"
          className="pointer-events-none absolute top-0 right-4 flex h-14 items-center text-kv-muted"
        >
          USD
        </span>
      </span>
      <AmountSummary amount={Number(amount)} />
      <p className="text-sm text-kv-muted">
        {t('Minimum US$50 · Maximum US$50,000 per top-up', '最低 US$50 · 单次最高 US$50,000')}
      </p>
      <Button type="submit" size="lg" disabled={amount === '' || Number(amount) < 50}>
        {t('Next', '下一步')}
      </Button>
    </form>
  );
}
