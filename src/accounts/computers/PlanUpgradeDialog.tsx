/*
 * Lets the user pick a larger plan, fetches the price of the change and pays it. The chosen plan
 * is part of the query key, so a new choice brings a quote of its own. Only a quote that has
 * settled is shown, and the same object goes to the paying action, so the amount ordered is the
 * amount that was on the screen. After a paid order the caller's follow-up runs before the dialog
 * closes.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import { apiClient } from '../../core/api/clients';
import { type Amount, order, quoteIn } from '../../core/api/orders';
import { path } from '../../core/api/path';
import { reload } from '../../core/api/queries';
import { useText } from '../../core/session/language';
import type { Language } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { formatDate } from '../../core/ui/texts/dates';
import { planLabel, priceText } from '../plans';
import { type PlanId, plansAbove } from './computerPlans';
import { computersKey, newestComputers, type PersonalAiComputer, standingOf } from './computers';
import { planChangeErrorText } from './errorTexts';

interface PlanChangeQuote {
  /**
   * The plan that was priced. The order takes it from here, not from the choice on the screen.
   */
  plan: PlanId;
  /** The difference for the days that are left. */
  amount: Amount;
  daysLeft: number;
  endsAt: string;
  /**
   * Only shown as the cost of later renewals; the order is made for the amount above.
   */
  monthlyAmount: Amount;
  /** The computer moves to a larger server. */
  resize?: boolean;
  /** There is no way back; the user has to say so. */
  noDowngrade?: boolean;
}

interface PlanUpgradeDialogProps {
  /**
   * Has to stay current while the dialog is open: once its plan equals the chosen one, the change
   * counts as made.
   */
  item: PersonalAiComputer;
  language?: Language;
  onClose: () => void;
  /** Follows a change that was paid; the dialog closes after it, whatever comes of it. */
  onChanged: () => unknown;
}

/** Moves a running AI computer to a larger plan at once. */
export function PlanUpgradeDialog({ item, language = 'en', onClose, onChanged }: PlanUpgradeDialogProps) {
  const t = useText(language);
  const numeric = language === 'zh';
  const { teamId } = item;
  // Undefined until the first choice, which keeps the quote query switched off.
  const [chosen, setChosen] = useState<PlanId>();
  const [accepted, setAccepted] = useState(false);
  // The id is made a string because 7 and '7' would be two different cache entries. With the plan
  // in the key, the quotes for Pro and Max are kept apart.
  const quoteKey = ['plan-change-quote', String(teamId), chosen];
  const quoting = useQuery({
    queryKey: quoteKey,
    queryFn: async ({ signal }) =>
      quoteIn(
        await apiClient.get<PlanChangeQuote>(path`/personal-ai/${teamId}/plan-change/quote`, {
          params: { plan: chosen },
          signal,
        }),
      ),
    enabled: chosen !== undefined,
  });
  // A failed refetch keeps the earlier data along with its error, so a retry that is still running
  // doesn't count as refused until it ends.
  const refused = quoting.isError && !quoting.isFetching;
  // The answer to a change may get lost, and the computer show that it was made.
  const isDone = item.plan === chosen;
  // Undefined after a refusal or a finished change. That clears the selected chip, the loading
  // line and the quote together. Example: Basic with Pro chosen gives 'pro'; once the item itself
  // says 'pro', the result is undefined.
  const plan = refused || isDone ? undefined : chosen;
  // During a refetch the query still holds the previous data. Withholding it keeps an outdated
  // price from being shown or paid.
  const quote = plan && !quoting.isFetching ? quoting.data : undefined;

  /** Every new price has to be read, and where needed accepted, again. */
  function askPrice(next: PlanId | undefined) {
    // Consent given for one quote must not carry over to the next.
    setAccepted(false);
    setChosen(next);
    // Another plan changes the key, and the query follows by itself. The same plan leaves the key
    // as it was, so its quote has to be reloaded by hand.
    if (next === chosen) void reload(quoteKey);
  }

  // Takes the quote as an argument, so a refetch or a new choice during the payment can't alter
  // what is being ordered.
  const paying = useAction(
    async ({ plan, amount, noDowngrade }: PlanChangeQuote) => {
      // Spreading false or undefined adds nothing, so the consent is sent only where the quote
      // demands it. The pay button stays disabled until the box is ticked in that case.
      const change = { plan, ...(noDowngrade && { acceptNoDowngrade: true }) };
      await order(path`/personal-ai/${teamId}/plan-change`, change, {
        amount,
        name: `${standingOf(item)} → ${planLabel(plan)}`,
        newest: newestComputers,
        // Asks again for the same plan, which takes the reload branch of askPrice and clears the
        // tick.
        requote: () => askPrice(chosen),
      });
      try {
        // Awaited so that the action lasts until the caller is finished. A rejection that got out
        // of here would fail the whole action and present a paid upgrade as one to retry.
        await onChanged();
      } catch {
        // It is paid, whatever comes of the rest.
      }
    },
    { failure: (error) => planChangeErrorText(error, t), reloads: [computersKey], done: onClose },
  );

  const { busy } = paying;
  // A refused quote comes first. An error from paying is dropped once the computer shows the
  // chosen plan, since the message would contradict what was achieved.
  const error = refused ? planChangeErrorText(quoting.error, t) : !isDone && paying.error;
  // Max has no plan above it, and other states than 'active' can't be upgraded. The choices and
  // the pay button then disappear, and the remaining button reads Close.
  const upgradable = item.plan !== 'max' && item.state === 'active';
  return (
    <Modal
      label={t('Upgrade plan', '升级套餐')}
      busy={busy}
      onClose={onClose}
      className="flex max-h-[90dvh] flex-col gap-4 text-sm"
    >
      <div>
        <h2 className="text-xl">
          {t('Plan: ', '套餐级别：')}
          {item.plan === 'basic' ? t('Basic', '基础') : planLabel(item.plan)}
        </h2>
        <p className="mt-1 text-kv-muted">
          {t('Expires: ', '到期日：')}
          {formatDate(item.endsAt, numeric)}
        </p>
      </div>
      {error && <Notice>{error}</Notice>}
      {upgradable && (
        <ChoiceButtons
          look="chips"
          label={t('Choose a plan', '选择套餐')}
          options={plansAbove(item.plan).map(({ id, quota }) => [id, `${planLabel(id)} · ${t(...quota)}`])}
          value={plan}
          onChange={(id) => {
            // Cleared here and not in askPrice, because the requote of an order also calls
            // askPrice and shouldn't wipe out the reason for it.
            paying.clearError();
            askPrice(id);
          }}
          disabled={busy}
        />
      )}
      {plan && !quote && <LoadingLine>{t('Calculating the price…', '正在计算价格…')}</LoadingLine>}
      {quote && (
        <>
          <p className="rounded-2xl bg-kv-soft p-4">
            {t(
              `Upgrade to ${planLabel(quote.plan)} now: pay ${priceText(quote.amount)} for the ${quote.daysLeft} days left (price difference). The period still ends on ${formatDate(quote.endsAt)}; renewals then cost ${priceText(quote.monthlyAmount)} / month. The new quota applies at once.`,
              `立即升级到 ${planLabel(quote.plan)}：补剩余 ${quote.daysLeft} 天的差价 ${priceText(quote.amount)}。到期日不变（${formatDate(quote.endsAt, true)}），之后续费按 ${priceText(quote.monthlyAmount)} / 月。新额度立即生效。`,
            )}
          </p>
          {quote.resize && (
            <p className="text-kv-warn">
              {t(
                'Your AI computer will be upgraded to a high-performance server within 24 hours; it restarts for a few minutes then.',
                '你的 AI 电脑将在 24 小时内升级为高性能服务器，扩容时会重启几分钟。',
              )}
            </p>
          )}
          {quote.noDowngrade && (
            <label className="flex items-start gap-2.5">
              <input
                type="checkbox"
                checked={accepted}
                disabled={busy}
                onChange={(event) => setAccepted(event.target.checked)}
                className="mt-0.5"
              />
              {t(
                'I understand Max cannot be downgraded later, because its computer is configured differently.',
                '我已了解：升级到 Max 后不能再降级，因为电脑配置不同。',
              )}
            </label>
          )}
        </>
      )}
      <DialogActions className="mt-2">
        <Button variant="outline" size="sm" disabled={busy} onClick={onClose}>
          {upgradable ? t('Cancel', '取消') : t('Close', '关闭')}
        </Button>
        {upgradable && (
          <Button
            size="sm"
            loading={busy}
            disabled={!quote || busy || (quote.noDowngrade && !accepted)}
            onClick={() => quote && paying.run(quote)}
          >
            {t('Confirm and pay', '确认支付')}
          </Button>
        )}
      </DialogActions>
    </Modal>
  );
}
