/*
 * Shows how long a computer is paid for and offers to renew it or to change its plan at the end of
 * the period. The renew button only opens a question through the subscriptions object. The change
 * of plan and its withdrawal share one hook, called with 'basic' or null, and reload the computers
 * afterwards. The pending plan in the reloaded data then decides which of the two is offered.
 */
import { apiClient } from '../../core/api/clients';
import { path } from '../../core/api/path';
import { serverTime } from '../../core/api/serverClock';
import { useText, useUiLanguage } from '../../core/session/language';
import { Button } from '../../core/ui/controls/Button';
import { useAction } from '../../core/ui/controls/useAction';
import { formatDate } from '../../core/ui/texts/dates';
import { planLabel, priceText } from '../plans';
import { computersKey, type PersonalAiComputer } from './computers';
import { aiComputerErrorText } from './errorTexts';
import { renewalPlan, type Subscriptions } from './useSubscriptions';
import { validityOf } from './validity';

export interface SubscriptionProps {
  computer: PersonalAiComputer;
  subscriptions: Subscriptions;
}

/** The end of the paid period as the user's language writes it. */
const useEnd = ({ endsAt }: PersonalAiComputer) => formatDate(endsAt, useUiLanguage() === 'zh');

export function Validity({ computer }: { computer: PersonalAiComputer }) {
  const t = useText();
  // Uses a hook, so it has to run before the early return below.
  const end = useEnd(computer);
  if (!computer.endsAt) return null;
  // Worked out while rendering, with no timer here: the step to 'soon' or 'expired' shows at the
  // next render.
  const validity = validityOf(computer.endsAt, serverTime());
  if (validity === 'expired') {
    return <p className="text-kv-err">{t(`Expired on ${end}`, `已于 ${end} 到期`)}</p>;
  }
  return (
    <p className={validity === 'soon' ? 'text-kv-warn' : 'text-kv-muted'}>
      {t(`Valid until ${end}`, `有效期至 ${end}`)}
      {validity === 'soon' && t(' · expires soon', ' · 即将到期')}
    </p>
  );
}

/** Changes what the computer becomes at the end of its period; without a plan it stays what it is. */
function usePlanAtEnd({ computer, subscriptions }: SubscriptionProps) {
  const t = useText();
  const end = useEnd(computer);
  return useAction(
    (plan: 'basic' | null) => {
      // Resets this computer's message before the request goes out, so an earlier failure doesn't
      // stand beside the new attempt.
      subscriptions.reportError('', computer);
      return apiClient.put(path`/personal-ai/${computer.teamId}/pending-plan`, { plan });
    },
    {
      ask(plan) {
        // Withdrawing a change has nothing to confirm. Only the move to Basic needs the question
        // with its date and price.
        if (!plan) return undefined;
        const price = priceText(subscriptions.quotes.basic?.amount);
        // Can name Pro outright, because DowngradeButton, which passes 'basic', appears only for
        // that plan.
        return t(
          `Change to Basic when this period ends (${end})? Until then you keep Pro. No refund. The next renewal is charged at ${price}.`,
          `到期（${end}）后改为 Basic？到期前仍是 Pro，不退款；下次续费按 ${price} 收取。`,
        );
      },
      failure: (error) => aiComputerErrorText(error, t),
      // The message is kept with the computer in the subscriptions object, since the components
      // that use this hook don't show errors themselves.
      report: (text) => subscriptions.reportError(text, computer),
      reloads: [computersKey],
    },
  );
}

export function PendingPlan(props: SubscriptionProps) {
  const t = useText();
  const end = useEnd(props.computer);
  // Has its own busy, apart from that of DowngradeButton. The two don't meet: this line needs a
  // pending plan, and that button needs none.
  const { run, busy } = usePlanAtEnd(props);
  const { pendingPlan } = props.computer;
  if (!pendingPlan) return null;
  const plan = planLabel(pendingPlan);
  return (
    <p className="flex flex-wrap items-center gap-x-2">
      {t(`Changes to ${plan} after ${end}.`, `到期（${end}）后改为 ${plan}。`)}
      <Button variant="ghost" size="sm" disabled={busy} onClick={() => run(null)} className="-ml-3.5">
        {t('Keep current plan', '撤销，保留当前套餐')}
      </Button>
    </p>
  );
}

export function DowngradeButton(props: SubscriptionProps) {
  const t = useText();
  const { run, busy } = usePlanAtEnd(props);
  const { renewable, plan, pendingPlan } = props.computer;
  // Pro is the only plan with a way down: Basic is the smallest, and Max can't be downgraded. A
  // change that is already pending is withdrawn through PendingPlan instead.
  if (!renewable || plan !== 'pro' || pendingPlan) return null;
  return (
    // A line of its own below the other actions; the text begins where theirs do.
    <div className="-ml-3.5 basis-full">
      <Button variant="ghost" size="sm" disabled={busy} onClick={() => run('basic')}>
        {t('Downgrade to Basic at renewal', '到期后降级为 Basic')}
      </Button>
    </div>
  );
}

export function RenewButton({ computer, subscriptions }: SubscriptionProps) {
  const t = useText();
  // Gives way to the question it opens, and comes back when that is cancelled. Opening it needs
  // the quote of the plan that the renewal buys, which may differ from the plan in force.
  if (!computer.renewable || subscriptions.isAsked('renewal', computer)) return null;
  return (
    <Button
      variant="outline"
      size="sm"
      disabled={!subscriptions.quotes[renewalPlan(computer)]}
      onClick={() => subscriptions.ask('renewal', computer)}
    >
      {t('Renew', '续费')}
    </Button>
  );
}
