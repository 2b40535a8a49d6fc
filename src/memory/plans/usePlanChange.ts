import { useStore } from 'zustand';
import { createStore } from 'zustand/vanilla';
import { planLabel, priceText } from '../../accounts/plans';
import type { SpaceTier } from '../../accounts/spaces/spaceOrder';
import { spaceUsageKey } from '../../accounts/spaces/spaces';
import { channelSettingsKey } from '../../chat/channel/channelSettings';
import { useChatPage } from '../../chat/channel/chatPageContext';
import type { ChatPage } from '../../chat/engine/chatPage';
import type { PrivateChannelSettings } from '../../chat/model/channelContext';
import { readPlan } from '../../chat/model/readRecords';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { apiClient } from '../../core/api/clients';
import { ApiError, codeOf, ExplainedError, isAnswerLost, reason } from '../../core/api/errors';
import { type Amount, order, quoteIn } from '../../core/api/orders';
import { path } from '../../core/api/path';
import { apply, expectUnchanged, reload } from '../../core/api/queries';
import { isRecord } from '../../core/records';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { useAction } from '../../core/ui/controls/useAction';
import { confirmAction } from '../../core/ui/dialogs/confirmation';
import { notify } from '../../core/ui/dialogs/notify';
import { newestMovements } from '../../wallet/credits/credits';
import { type PlanChange, planChange, tierOf } from './planPrices';

interface PlanOrder {
  teamId: string;
  tier: SpaceTier;
}

/** The plans that spaces are changing to, whatever closes and opens meanwhile. */
const underWay = createStore<Partial<Record<string, SpaceTier>>>(() => ({}));

export const usePlanUnderWay = (teamId: string) => useStore(underWay, (plans) => plans[teamId]);

/** Waits for a change of a space's plan, and shows what the space has then. */
async function follow(page: ChatPage, { teamId, tier }: PlanOrder, change: Promise<unknown>) {
  underWay.setState({ [teamId]: tier });
  try {
    const answer = await change;
    const { entitlement, ...space } = isRecord(answer) ? answer : {};
    page.changeSpace(teamId, { tier, ...readPlan(space) });
    if (!isRecord(entitlement)) return;
    await apply<PrivateChannelSettings | null>(
      channelSettingsKey(teamId),
      (settings) => settings && { ...settings, kovaloEntitlement: entitlement },
    );
  } catch (error) {
    // The change may have been made, and only the answer got lost.
    await Promise.all([page.reloadSpaces(), reload(channelSettingsKey(teamId))]);
    throw error;
  } finally {
    underWay.setState({ [teamId]: undefined });
  }
}

/** Reads the spaces again, and gives this one; a purchase must not rest on an old record of it. */
async function spaceOfToday(page: ChatPage, teamId: string) {
  if (!(await page.reloadSpaces())) throw new ApiError({ lost: 'network' });
  const space = page.store.getState().spaces.find(({ id }) => id === teamId);
  if (!space) throw new ApiError({ status: 404 });
  return space;
}

/** Changes the plan of the open space, where nothing is paid month by month. */
export function useTierChange(teamId: string, question: (change: PlanChange) => string, done: () => void) {
  const t = useChatText();
  const page = useChatPage();
  const { conversation } = useOpenChat();

  async function change(tier: SpaceTier) {
    const shown = page.store.getState().spaces.find(({ id }) => id === teamId);
    if (!shown) return false;
    if (tierOf(shown) === tier) return true;
    if (!(await confirmAction(question(planChange(shown, tier))))) return false;
    // What is paid depends on the plan of today.
    const today = { queryKey: ['space of today', teamId], queryFn: () => spaceOfToday(page, teamId) };
    await expectUnchanged(today, shown, tierOf);
    if (page.store.getState().conversation !== conversation) return false;
    const request = apiClient.put(path`/team-groups/${teamId}/tier`, { tier }).then(({ data }) => data);
    await follow(page, { teamId, tier }, request);
    return true;
  }
  return useAction(change, {
    failure: (error) => reason(error, t('Operation failed', '操作失败')),
    report: notify,
    reloads: [[...spaceUsageKey, teamId]],
    done: (isChanged) => isChanged && done(),
  });
}

/** Pays a plan of the open channel for a month. One whose outcome isn't known is sent again without a question. */
export function useSubscription(done: () => void) {
  const t = useChatText();
  const page = useChatPage();
  const { conversation, channel } = useOpenChat();
  const { teamId } = channel;

  /** The price to which the person has agreed, as long as nobody knows whether it was paid. */
  const agreed = useWaitingForm(`plan of space ${teamId}`, { tier: '', amount: '' as Amount });
  const settle = () => agreed.change({ tier: '', amount: '' });

  /** The price, if the user agrees to it; nobody is asked about a space that is no longer open. */
  async function agreePrice(tier: SpaceTier): Promise<Amount | undefined> {
    const amount = await loadPrice(teamId, tier);
    if (page.store.getState().conversation !== conversation) return undefined;
    const price = priceText(amount);
    const question = t(
      `Pay ${price} for 30 days. Confirm subscription?`,
      `本次支付 ${price}，有效期 30 天。确认订阅？`,
    );
    return (await confirmAction(question)) ? amount : undefined;
  }

  async function subscribe(tier: SpaceTier) {
    const amount = agreed.form.tier === tier ? agreed.form.amount : await agreePrice(tier);
    if (amount === undefined) return false;
    agreed.change({ tier, amount });
    const paid = order(
      path`/private-agent-channels/${teamId}/subscription`,
      { tier },
      {
        amount,
        name: `${planLabel(tier)}, ${priceText(amount)}`,
        newest: newestMovements,
        ended: settle,
      },
    );
    await follow(page, { teamId, tier }, paid).catch((error) => {
      // What was refused is a new purchase next time, and nobody pays that without a question.
      if (!isAnswerLost(error)) settle();
      throw error;
    });
    return true;
  }

  return useAction(subscribe, {
    failure: (error) => codeOf(error) || reason(error, 'Subscription failed'),
    report: notify,
    reloads: [[...spaceUsageKey, teamId]],
    done: (isPaid) => isPaid && done(),
  });
}

async function loadPrice(teamId: string, tier: SpaceTier) {
  const address = path`/private-agent-channels/${teamId}/plan-quote`;
  try {
    const quote = quoteIn(
      await apiClient.get<{ amount: Amount; currency?: string }>(address, { params: { tier } }),
    );
    if (quote.currency === 'USD') return quote.amount;
  } catch {
    // Then there is no price either.
  }
  throw new ExplainedError('Plan price unavailable');
}
