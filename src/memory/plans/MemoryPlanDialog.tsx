/*
 * Shows the plans of the open space and starts the change to the one that is pressed. An
 * entitlement in the channel settings decides the way: with one, a press pays a subscription
 * order; without one, it changes the tier. Either way closes the dialog once it has succeeded. The
 * space record supplies the present plan and the price notes.
 */
import { useChannelSettings } from '../../chat/channel/channelSettings';
import { useChatPage, useSpaceRecord } from '../../chat/channel/chatPageContext';
import type { TeamGroup } from '../../chat/model/records';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { formatParts } from '../../core/ui/texts/dates';
import { PlanButton } from './PlanButton';
import { planChange, remainingCredit, tierOf } from './planPrices';
import { channelTexts, groupTexts } from './planTexts';
import { usePlanUnderWay, useSubscription, useTierChange } from './usePlanChange';

/** How much of the open space is analysed, and how long it is remembered: its owner chooses a plan. */
export function MemoryPlanDialog() {
  const space = useSpaceRecord();
  const { isPrivate, kind } = useOpenChat().channel;
  // The settings of a channel tell how its plans are paid.
  const isKnown = !isPrivate || kind;
  // A private channel shows nothing until its kind is there; a group doesn't have to wait.
  return space && isKnown && <Plans space={space} />;
}

const day = { year: 'numeric', month: 'numeric', day: 'numeric' } as const;

function Plans({ space }: { space: TeamGroup }) {
  const t = useChatText();
  const page = useChatPage();
  const { isPrivate, language } = useOpenChat().channel;
  const entitlement = useChannelSettings(space.id, isPrivate).data?.kovaloEntitlement;
  const texts = isPrivate ? channelTexts(t, !!entitlement) : groupTexts;
  const close = () => page.show({ dialog: undefined });
  // Both hooks run at each render, because React needs the same hooks in the same order. The
  // entitlement then picks which result is used.
  const subscription = useSubscription(close);
  const change = useTierChange(space.id, texts.question, close);
  const { run, pending, ...action } = entitlement ? subscription : change;
  const underWay = usePlanUnderWay(space.id);
  // The action's own state belongs to this dialog, while the store outlives it. Together they keep
  // a reopened dialog locked until the change has ended.
  const busy = action.busy || !!underWay;

  const current = tierOf(space);
  // A free plan has an end only where it is paid month by month.
  const hasEnd = current !== 'free' || entitlement;
  const end = entitlement ? formatParts(entitlement.ends_at, language, day) : space.subscriptionExpiresAt;
  const expiry = hasEnd ? end : undefined;

  return (
    <Modal title={`🧠 ${texts.title}`} busy={busy} onClose={close} className="text-sm">
      <p className="text-kv-body">{texts.intro}</p>
      {texts.limits && <p className="mt-2 text-[13px] text-kv-muted">{texts.limits}</p>}
      {expiry && <p className="mt-4 font-medium">{texts.validity(expiry, remainingCredit(space))}</p>}
      <div className="mt-4 flex flex-col gap-3">
        {texts.plans.map((plan) => {
          const isCurrent = plan.tier === current;
          // Basic gets no payment note: planChange returns 29 for a target other than Max, which
          // would be a wrong price here.
          const payment = plan.tier !== 'free' && texts.payment(planChange(space, plan.tier));
          return (
            <PlanButton
              key={plan.tier}
              plan={plan}
              note={isCurrent ? texts.current(expiry) : payment}
              isCurrent={isCurrent}
              isPending={(underWay ?? pending?.[0]) === plan.tier}
              disabled={busy}
              onClick={() => (isCurrent && !entitlement ? close() : run(plan.tier))}
            />
          );
        })}
        <Button variant="secondary" disabled={busy} onClick={close}>
          {t('Cancel', '取消')}
        </Button>
      </div>
    </Modal>
  );
}
