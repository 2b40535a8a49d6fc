/*
 * Leads a top-up through its steps and draws the one that the visit's store names. The steps keep
 * no progress of their own: they report through callbacks, which become visit.tell or visit.pay,
 * and the changed store draws the page anew. Two things can cut in. An answer in the address after
 * a return from the provider decides where the visit starts, and an earlier payment without an
 * answer holds back the amount and method steps until the person has checked.
 */
import { useQuery } from '@tanstack/react-query';
import { ArrowLeft } from 'lucide-react';
import { useEffect, useState } from 'react';
import { Navigate, useLocation, useNavigate } from 'react-router';
import { useStore } from 'zustand';
import { statusOf } from '../../core/api/errors';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { InSight } from '../../core/ui/controls/InSight';
import { useArrival } from '../../core/ui/focus/useArrival';
import { useWalletBalance, type WalletBalance } from '../balance';
import { formatUsd } from '../money';
import { getPaymentChannels } from '../payments';
import { WalletMain } from '../WalletMain';
import { AmountStep } from './AmountStep';
import { DepositSteps } from './DepositSteps';
import { depositAfter } from './depositState';
import { MethodStep } from './MethodStep';
import { PayingStep } from './PayingStep';
import { Waiting } from './paymentParts';
import { paymentReturn } from './paymentPath';
import { ResultStep } from './ResultStep';
import { UnansweredPayment } from './UnansweredPayment';
import { settle, useUnansweredPayment } from './unansweredPayment';
import { createVisit } from './visit';

/** Tops up the wallet: an amount, a way of paying, the payment, its result. */
export function Deposit() {
  const t = useText();
  const navigate = useNavigate();
  const { search } = useLocation();
  /** What the provider had to tell, before the address forgets it. */
  const [returned] = useState(() => paymentReturn(search));
  // Like returned, this is set on the first render only. When the query is later taken off the
  // address, the result stays and no second visit begins.
  const [visit] = useState(() => createVisit(depositAfter(returned)));
  const state = useStore(visit.store);
  const { step, attempt, paid } = state;
  // This may be the very payment the visit is busy with. Its id then equals attempt.id and inDoubt
  // stays empty, so the page does not block its own attempt.
  const unanswered = useUnansweredPayment();
  const isOver = step === 'crediting' || step === 'result';
  /** Nothing new begins before the person has looked what became of the last payment. */
  const inDoubt = isOver || unanswered === attempt?.id ? undefined : unanswered;
  // Doubt is left out while paying, because the notice about it should not pull the person away
  // from a payment in progress; in the other steps it comes before movedBy.
  const place = useArrival<HTMLDivElement>((step !== 'paying' && inDoubt) || state.movedBy);
  const balance = useWalletBalance();
  const channels = useQuery({
    queryKey: ['payment channels'],
    queryFn: getPaymentChannels,
    enabled: returned !== 'paid',
  });

  // A return with a clear answer ends the doubt about the last payment; an unclear one leaves it
  // standing. What open returns serves as the cleanup, so leaving the page also ends what the
  // visit had opened.
  useEffect(() => {
    // Whoever comes back from the provider brings its answer along.
    if (returned && returned !== 'unclear') settle();
    return visit.open();
  }, [visit, returned]);

  // Who has to sign in first comes back to this address for the result.
  const isTold = balance.isFetched && statusOf(balance.error) !== 401;
  // The query is dropped only after the balance has been asked for and was not refused with 401.
  // replace keeps the address with the answer out of the history, so Back does not lead to it
  // again.
  return (
    <WalletMain className="gap-6 *:max-w-2xl">
      {returned && search && isTold && <Navigate to="/wallet/deposit" replace />}
      <header>
        <Button variant="ghost" size="sm" className="-ml-3.5" onClick={() => navigate(-1)}>
          <ArrowLeft aria-hidden="true" className="size-4" />
          {t('Back', '返回')}
        </Button>
        <h1 className="mt-1">{t('Top up', '充值')}</h1>
      </header>
      {balance.data && returned !== 'paid' && <BalanceLine balance={balance.data} />}
      <div ref={place} tabIndex={-1} className="flex scroll-mt-6 flex-col gap-6 outline-none">
        <DepositSteps step={step} />
        {/* The keyboard is here already when the result comes. */}
        <Card aria-live={paid && 'polite'}>
          <InSight className="not-last:mb-6">
            {inDoubt && (
              <UnansweredPayment
                onChecked={() => {
                  // The pressed button disappears together with the notice, and the focus would be
                  // lost with it. The surrounding div can take it because of its tabIndex of -1.
                  settle(inDoubt);
                  place.current?.focus();
                }}
              />
            )}
          </InSight>
          {!inDoubt && step === 'amount' && (
            <AmountStep
              amount={state.amount}
              onType={(amount) => visit.tell({ type: 'typed', amount })}
              onNext={() => visit.tell({ type: 'went', to: 'method' })}
            />
          )}
          {!inDoubt && step === 'method' && (
            <MethodStep
              amount={Number(state.amount)}
              channels={channels}
              wanted={state.channel}
              error={state.error}
              onChoose={(channel) => visit.tell({ type: 'chosen', channel })}
              onBack={() => visit.tell({ type: 'went', to: 'amount' })}
              onPay={(channel) => visit.pay(Number(state.amount), channel)}
            />
          )}
          {step === 'paying' && attempt && <PayingStep visit={visit} attempt={attempt} path={state.path} />}
          {step === 'crediting' && <Waiting title={t('Processing…', '处理中…')} />}
          {step === 'result' && <ResultStep paid={paid} />}
        </Card>
      </div>
    </WalletMain>
  );
}

/**
 * Left out after a paid return, where the result shows the balance itself. as const makes each row
 * a pair, so that label and amount keep their own types when they are taken apart.
 */
function BalanceLine({ balance: { balance, available } }: { balance: WalletBalance }) {
  const t = useText();
  return (
    <Card className="py-4 sm:py-4">
      <dl className="grid grid-cols-2 gap-4">
        {[
          [t('Current balance', '当前余额'), balance] as const,
          [t('Available', '可用余额'), available] as const,
        ].map(([label, amount]) => (
          <div key={label}>
            <dt className="text-[13px] text-kv-muted">{label}</dt>
            <dd className="text-lg font-semibold wrap-anywhere tabular-nums">{formatUsd(amount)}</dd>
          </div>
        ))}
      </dl>
    </Card>
  );
}
