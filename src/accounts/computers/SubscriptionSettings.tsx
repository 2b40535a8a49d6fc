/*
 * Shows the renewal part of a computer's subscription: the question before a paid renewal, the
 * switch for auto-renewal, and the failures of both. Hardly any state lives here. The open
 * question, the quotes, the running actions and the errors come from the subscriptions object, and
 * the parts match them to their own computer. Renewing and turning on auto-renewal take two steps,
 * first a question and then the action; turning it off runs at once.
 */
import { type ReactNode, useEffect, useRef } from 'react';
import { useText } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { InSight } from '../../core/ui/controls/InSight';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { Notice } from '../../core/ui/controls/Notice';
import { planLabel, priceText } from '../plans';
import type { SubscriptionProps } from './subscription';
import { renewalPlan } from './useSubscriptions';

/** Renewing now, renewing by itself, and what went wrong with either. */
export function SubscriptionSettings(props: SubscriptionProps) {
  const t = useText();
  const { computer, subscriptions } = props;
  const problem = subscriptions.errorOf(computer);
  return (
    <>
      {computer.renewable && subscriptions.isAsked('renewal', computer) && <RenewalQuestion {...props} />}
      {computer.renewable && <AutoRenewal {...props} />}
      {computer.autoRenew && computer.autoRenewFailure && (
        <Failure>
          {computer.autoRenewFailure === 'INSUFFICIENT_BALANCE'
            ? t(
                'Auto-renewal failed: your wallet balance is not enough. Top up in Wallet; it will retry automatically.',
                '自动续费失败：钱包余额不足。请在“钱包”中充值，系统会自动重试。',
              )
            : t(
                'Auto-renewal failed. It will retry automatically, or you can renew now.',
                '自动续费失败，系统会自动重试，你也可以现在手动续费。',
              )}
        </Failure>
      )}
      <InSight>{problem && <Notice>{problem}</Notice>}</InSight>
    </>
  );
}

/**
 * Renders nothing without a text, so no empty alert is left on the page. The alert role has screen
 * readers announce the text when it appears.
 */
function Failure({ children }: { children?: string }) {
  return children ? (
    <p role="alert" className="text-kv-err">
      {children}
    </p>
  ) : null;
}

interface QuestionProps {
  yes: string;
  /** The work that the answer began goes on for this computer, or for any. */
  loading: boolean;
  /**
   * Work of the same kind is running, perhaps for another computer. Both buttons wait for it.
   */
  busy: boolean;
  /**
   * Concerns only the confirming button. Cancel follows busy alone, so a question that can't be
   * confirmed can still be closed.
   */
  disabled?: boolean;
  onYes: () => void;
  onCancel: () => void;
  children: ReactNode;
}

/**
 * A caller that passes its own disabled replaces the default and has to include busy in it, as
 * RenewalQuestion does.
 */
function Question({ yes, loading, busy, disabled = busy, onYes, onCancel, children }: QuestionProps) {
  const t = useText();
  // The div can take the focus only because of its tabIndex of -1, which also keeps it out of the
  // Tab order. The effect runs once, on mounting, so later renders don't pull the focus back.
  const place = useRef<HTMLDivElement>(null);
  // The button that asked has gone. The focus isn't on the answer: a second Enter would pay.
  useEffect(() => place.current?.focus(), []);
  return (
    <div ref={place} tabIndex={-1} className="flex flex-col gap-3 rounded-2xl bg-kv-soft p-4 outline-none">
      <p>{children}</p>
      <div className="flex flex-wrap gap-2">
        <Button size="sm" loading={loading} disabled={disabled} onClick={onYes}>
          {yes}
        </Button>
        <Button variant="outline" size="sm" disabled={busy} onClick={onCancel}>
          {t('Cancel', '取消')}
        </Button>
      </div>
    </div>
  );
}

function RenewalQuestion({ computer, subscriptions }: SubscriptionProps) {
  const t = useText();
  // While busy covers the renewal of whichever computer, pending holds the arguments of the
  // running call. Its first one is the computer, which tells whether the spinner belongs to this
  // question.
  const { renewal, quotes, close } = subscriptions;
  const plan = renewalPlan(computer);
  // May be missing, and then the renewal can't be confirmed. The price in the text and the amount
  // that is paid both come from this one quote.
  const quote = quotes[plan];
  const price = priceText(quote?.amount);
  return (
    <Question
      yes={t('Confirm and pay', '确认支付')}
      loading={renewal.pending?.[0].teamId === computer.teamId}
      busy={renewal.busy}
      disabled={renewal.busy || !quote}
      onYes={() => quote && renewal.run(computer, quote.amount)}
      onCancel={() => close('renewal')}
    >
      {t(
        `Renew ${planLabel(plan)} for 30 days: ${price} from your wallet. Remaining days are kept.`,
        `续费 ${planLabel(plan)} 30 天：从钱包扣除 ${price}。剩余天数不会作废，会顺延。`,
      )}
      {computer.pendingPlan && t(' The plan changes when you renew.', '续费后立即改为新套餐。')}
    </Question>
  );
}

function AutoRenewal({ computer, subscriptions }: SubscriptionProps) {
  const t = useText();
  // The action gets only true or false and no amount. The price is here to inform the user before
  // auto-renewal is turned on.
  const { autoRenewal, quotes, ask, close } = subscriptions;
  const { autoRenew } = computer;
  const plan = renewalPlan(computer);
  const price = priceText(quotes[plan]?.amount);
  // Once auto-renewal is on, the question counts as closed even if it is still marked as asked.
  const asked = !autoRenew && subscriptions.isAsked('autoRenewal', computer);
  // Serves the turn-off button and the question alike, as the two are never shown together: one
  // needs autoRenew, the other its absence.
  const loading = autoRenewal.pending?.[0].teamId === computer.teamId;
  return (
    <div className="flex flex-col gap-3 border-t border-kv-hair pt-4">
      <div className="flex min-h-9 flex-wrap items-center justify-between gap-2">
        <p>
          {t('Auto-renewal', '自动续费')}
          {': '}
          <strong className={mergeClasses(autoRenew && 'text-kv-ok')}>
            {autoRenew ? t('On', '已开启') : t('Off', '未开启')}
          </strong>
        </p>
        {autoRenew && (
          <Button
            variant="outline"
            size="sm"
            loading={loading}
            disabled={autoRenewal.busy}
            onClick={() => autoRenewal.run(computer, false)}
          >
            {t('Turn off auto-renewal', '关闭自动续费')}
          </Button>
        )}
        {!autoRenew && !asked && (
          <Button
            variant="outline"
            size="sm"
            disabled={!quotes[plan]}
            onClick={() => ask('autoRenewal', computer)}
          >
            {t('Turn on auto-renewal', '开启自动续费')}
          </Button>
        )}
      </div>
      {asked && (
        <Question
          yes={t('Turn on', '确认开启')}
          loading={loading}
          busy={autoRenewal.busy}
          onYes={() => autoRenewal.run(computer, true)}
          onCancel={() => close('autoRenewal')}
        >
          {t(
            `Each period, about 24 hours before it ends, ${price} is charged from your wallet to renew ${planLabel(plan)} for 30 days. You can turn it off at any time.`,
            `开启后，每次到期前约 24 小时，会自动从钱包扣除 ${price}，续费 ${planLabel(plan)} 30 天。可以随时关闭。`,
          )}
        </Question>
      )}
    </div>
  );
}
