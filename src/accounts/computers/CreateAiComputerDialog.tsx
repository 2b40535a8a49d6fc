/*
 * Lets the user pick a plan and a name for a new AI computer and pays for it from the wallet. The
 * choice lives in a waiting form, and the quote of the chosen plan decides the price text, whether
 * the plan can be bought and the amount that is ordered. Submitting passes that amount through
 * `buy` to the action, which places the order. On success the name is cleared and the caller is
 * told; on failure the dialog stays open with the reason.
 */
import { type FormEvent, useState } from 'react';
import { useNavigate } from 'react-router';
import { codeOf } from '../../core/api/errors';
import { type Amount, order } from '../../core/api/orders';
import { reload } from '../../core/api/queries';
import { useText } from '../../core/session/language';
import type { Text } from '../../core/session/texts';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';
import { useHasScreen } from '../../core/ui/controls/screens';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { PlanOption } from '../PlanOption';
import { planLabel, priceText } from '../plans';
import {
  type AiComputerQuote,
  aiComputerPlans,
  type PlanId,
  setupHours,
  setupMinutes,
  setupTimeText,
} from './computerPlans';
import { computersKey, newestComputers, quotesKey, useComputerQuotes } from './computers';
import { aiComputerErrorText } from './errorTexts';

interface CreateAiComputerDialogProps {
  onClose: () => void;
  onCompare: () => void;
  /** The computer with this name is paid for. */
  onBought: (aiName: string) => void;
}

/**
 * A plan is chosen from the start, so there is a quote to look up at once. The empty name keeps
 * the form from being sent.
 */
const nothingChosen: { aiName: string; plan: PlanId } = { aiName: '', plan: 'basic' };

const link = 'self-start text-sm font-medium underline underline-offset-4';

/** Sells a new AI computer. */
export function CreateAiComputerDialog({ onClose, onCompare, onBought }: CreateAiComputerDialogProps) {
  const t = useText();
  const navigate = useNavigate();
  const hasScreen = useHasScreen();
  // Whoever has to top up first comes back to it.
  const { form: choice, change: choose } = useWaitingForm('new computer', nothingChosen);
  // Holds a quote per plan, and the chosen one is undefined until it has loaded. Until then the
  // note says that the price is loading and `ready` doesn't hold.
  const quotes = useComputerQuotes();
  const quote = quotes[choice.plan];
  // The trimmed name is what gets ordered and checked, while the field keeps the raw text so that
  // spaces can be typed. "  Weni " is ordered as "Weni", and a name of three spaces counts as
  // none.
  const aiName = choice.aiName.trim();
  // Says whether the last failure was a lack of balance, which adds the way to the wallet next to
  // the error.
  const [short, setShort] = useState(false);

  // The amount comes in as an argument, so the order carries the price that was on screen when the
  // user confirmed. If `order` throws, the line after it is skipped and the typed name stays for
  // another try.
  const { run, busy, error } = useAction(
    async (amount: Amount) => {
      await order(
        '/personal-ai',
        { aiName, plan: choice.plan },
        {
          amount,
          name: `${aiName}, ${planLabel(choice.plan)}`,
          newest: newestComputers,
          // Handed over as a function and not called here, so the prices are loaded again only
          // when `order` asks for it.
          requote: () => reload(quotesKey),
        },
      );
      // Clears the name alone; the chosen plan stays in the form. Without this a paid name would
      // wait in the form for the next purchase.
      choose({ aiName: '' });
    },
    {
      failure(cause) {
        // Set on every failure and not only on the one it looks for, so a later error of another
        // kind takes the "Top up" button away again.
        setShort(codeOf(cause) === 'INSUFFICIENT_BALANCE');
        return aiComputerErrorText(cause, t);
      },
      reloads: [computersKey],
      // `PersonalAi` gives this name to its list of paid orders and later asks that list by the
      // title of each card.
      done: () => onBought(aiName),
    },
  );
  // Only an explicit `false` blocks the purchase; a quote that says nothing about availability
  // passes. The result can be undefined as well as a boolean, so it is used only as a condition.
  const ready = quote && quote.available !== false && !busy && aiName !== '';

  // Handles the button and the Enter key alike. Without `preventDefault` the browser would submit
  // the form itself and load a page.
  function buy(event: FormEvent) {
    event.preventDefault();
    // Repeats the condition of the button, so no order depends on the button's state alone. It
    // also tells TypeScript that `quote` is there.
    if (ready) void run(quote.amount);
  }

  const title = (
    <span className="flex items-center gap-3">
      <img src="/kovalo/ezu/ezu-cheer.webp" alt="" width={48} height={48} />
      {t(`Create Weni · ${planLabel(choice.plan)}`, `创建 Weni · ${planLabel(choice.plan)}`)}
    </span>
  );
  return (
    <Modal title={title} size="lg" busy={busy} onClose={onClose}>
      <form onSubmit={buy} className="flex flex-col gap-5">
        <p className="-mt-1 text-sm text-kv-muted">
          {t(
            'Weni moves into a computer hosted just for you, remembers you and gets things done with you.',
            'Weni 会住进一台为你专属托管的电脑，记得你、陪你做事。',
          )}
        </p>
        <fieldset disabled={busy}>
          <legend className="mb-2 text-[13px] font-medium text-kv-body">
            {t('Choose a plan', '选择套餐')}
          </legend>
          <div role="radiogroup" aria-label={t('Plan', '套餐')} className="grid gap-3 sm:grid-cols-3">
            {drawEach(aiComputerPlans, ({ id, featured, server, quota }) => (
              <PlanOption
                key={id}
                group="computer-plan"
                label={planLabel(id)}
                badge={featured && <Badge tone="info">{t('Popular', '推荐')}</Badge>}
                price={`${priceText(quotes[id]?.amount)} / ${t('month', '月')}`}
                facts={[t(...server), t(...quota), setupTimeText(quotes[id], t)]}
                checked={id === choice.plan}
                onChoose={() => choose({ plan: id })}
              />
            ))}
          </div>
        </fieldset>
        <button type="button" disabled={busy} onClick={onCompare} className={link}>
          {t('See the full plan comparison', '查看完整套餐对比')}
        </button>
        <FieldLabel>
          {t('AI name', 'AI 名称')}
          <Input
            maxLength={100}
            value={choice.aiName}
            disabled={busy}
            onChange={(event) => choose({ aiName: event.target.value })}
          />
        </FieldLabel>
        <p className="rounded-2xl bg-kv-soft p-4 text-sm">
          {quote ? priceNote(quote, planLabel(choice.plan), t) : t('Loading price…', '正在获取价格…')}
        </p>
        {quote?.available === false && (
          <p className="text-sm text-kv-warn">
            {t('This plan is not open for purchase yet.', '这个套餐暂未开放购买。')}
          </p>
        )}
        {error && (
          <Notice>
            {error}{' '}
            {short && hasScreen('/wallet/deposit') && (
              <button type="button" onClick={() => navigate('/wallet/deposit')} className={link}>
                {t('Top up', '去充值')}
              </button>
            )}
          </Notice>
        )}
        <DialogActions className="mt-0">
          <Button variant="outline" disabled={busy} onClick={onClose}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" loading={busy} disabled={!ready}>
            {t('Confirm and pay', '确认支付并创建')}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}

/**
 * Says what is charged and when the computer will be usable. `plan` is the label for display and
 * not the plan's id. It needs a loaded quote; the caller shows its own text before that.
 */
function priceNote(quote: AiComputerQuote, plan: string, t: Text) {
  const price = priceText(quote.amount);
  // Manual setup is promised in hours, with a refund when it is late. Any other value falls
  // through to the automatic text, which speaks of minutes and refunds a failed setup.
  if (quote.provisioning === 'manual') {
    const hours = setupHours(quote);
    return t(
      `${price} will be charged from your wallet. ${plan} is set up by our team and is available within ${hours} hours of payment; if it is not ready in time, the full amount is refunded automatically. The 30-day period starts when your AI computer first becomes available. No free trial.`,
      `将从钱包扣除 ${price}。${plan} 由我们人工开通，付款后 ${hours} 小时内可用；超时未开通会自动全额退款。30 天有效期从 AI 电脑首次显示“可用”时开始计算。不提供免费试用。`,
    );
  }
  const minutes = setupMinutes(quote);
  return t(
    `${price} will be charged from your wallet. Setup is automatic and usually takes up to ${minutes} minutes. The 30-day period starts when your AI computer first becomes available. If setup fails, the full amount is refunded automatically. No free trial.`,
    `将从钱包扣除 ${price}。自动开通，通常 ${minutes} 分钟内可用。30 天有效期从 AI 电脑首次显示“可用”时开始计算；开通失败会自动全额退款。不提供免费试用。`,
  );
}
