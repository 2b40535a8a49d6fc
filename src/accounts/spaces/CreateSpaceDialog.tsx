/*
 * Lets the user name a new space, pick a plan, see the quoted price and order it. The name, the
 * tier and the mark of an earlier attempt live in a waiting form, while prices come from a
 * separate query. A submit passes the quoted amount of the chosen tier to `orderSpace`; success
 * forgets the form and reports the name and id to the parent. A failure keeps the form, so the
 * same space can be sent again.
 */
import type { FormEvent } from 'react';
import { pricingPage } from '../../config';
import { codeOf } from '../../core/api/errors';
import type { Amount } from '../../core/api/orders';
import { useText } from '../../core/session/language';
import type { Text } from '../../core/session/texts';
import { useWaitingForm } from '../../core/session/useWaitingForm';
import { Button } from '../../core/ui/controls/Button';
import { FieldLabel, Input } from '../../core/ui/controls/fields';
import { Notice } from '../../core/ui/controls/Notice';
import { useAction } from '../../core/ui/controls/useAction';
import { DialogActions, Modal } from '../../core/ui/dialogs/Dialog';
import { PlanOption } from '../PlanOption';
import { planLabel, priceText } from '../plans';
import { orderSpace, type SpaceTier, spaceTiers, useSpaceQuotes } from './spaceOrder';
import { type SpaceId, spacesKey } from './spaces';

interface CreateSpaceDialogProps {
  onClose: () => void;
  /** The space with this name is paid for; its id may be missing. */
  onCreated: (aiName: string, teamId: SpaceId | undefined) => void;
}

/**
 * Two known codes get their own advice. Everything else falls to the default, which speaks of an
 * unconfirmed creation because the outcome may be unknown.
 */
function failureText(error: unknown, t: Text) {
  switch (codeOf(error)) {
    case 'QUOTE_CHANGED':
      return t('The price changed. Review it before creating your space.', '价格已更新，请确认后重新创建。');
    case 'INSUFFICIENT_BALANCE':
      return t(
        'Your USD wallet balance is insufficient. Please top up first.',
        '美元钱包余额不足，请先充值。',
      );
    default:
      return t(
        'Creation was not confirmed. Retry safely; the same request will not be charged twice.',
        '创建未确认，请点击重试。重复请求不会重复收费。',
      );
  }
}

/** Sells a private space for the user's own assistant. Only its buttons close it. */
export function CreateSpaceDialog({ onClose, onCreated }: CreateSpaceDialogProps) {
  const t = useText();
  const quotes = useSpaceQuotes();
  // `tried` is the space as it was sent before.
  const { form, change, forget } = useWaitingForm('new space', {
    aiName: '',
    tier: 'free' as SpaceTier,
    tried: '',
  });
  const { tier, tried } = form;
  // Trimmed once here, so the order, the comparison with `tried` and the parent all use the same
  // name.
  const aiName = form.aiName.trim();
  // Tier and name together identify an attempt, for example "free Kevin". Changing either one
  // makes it differ from `tried`, and the button reads "Create" again instead of "Retry".
  const wanted = `${tier} ${aiName}`;
  // A query can keep old data after a failed refresh. Dropping it on an error keeps an outdated
  // price from being shown or ordered.
  const prices = quotes.isError ? undefined : quotes.data;
  const quote = prices?.[tier];

  const { run, busy, error, clearError } = useAction(
    async (amount: Amount) => {
      // Takes the amount of the quote on screen, so the order carries the price the user saw.
      const created = await orderSpace({ aiName, tier }, amount, {
        // The two callbacks set and clear the mark of an attempt. It is kept in the waiting form,
        // next to the name and tier it belongs to.
        prepare: async () => change({ tried: wanted }),
        ended: () => change({ tried: '' }),
      });
      // Reached only when the order succeeds; after a rejection the name, tier and mark remain for
      // a retry.
      forget();
      return created;
    },
    {
      failure: (cause) => failureText(cause, t),
      reloads: [spacesKey],
      // The input is disabled while the order runs, so `aiName` is still the name that was sent.
      // The id may be undefined, and the parent has to cope with that.
      done: (created) => onCreated(aiName, created?.teamId),
    },
  );
  // A failed order takes precedence over a failed price query. The latter is hidden during a new
  // fetch, when the box above shows only that the price is loading.
  const message =
    error ||
    (quotes.isError &&
      !quotes.isFetching &&
      t('Pricing is temporarily unavailable. Please retry shortly.', '暂时无法获取价格，请稍后重试。'));
  // Tests that a quote exists, not its amount, so a free first month with an amount of 0 can be
  // ordered. A name of blanks satisfies `required` but is empty once trimmed, and so is held back
  // here.
  const ready = quote && !busy && aiName !== '';

  function submit(event: FormEvent) {
    event.preventDefault();
    // Checked again here, so that a submit without a quote or during a running order does nothing.
    if (ready) void run(quote.amount);
  }

  function choose(next: SpaceTier) {
    // Only the tier changes; `quote` follows on the next render, as `prices` holds the quotes of
    // all tiers.
    change({ tier: next });
    // The old message was about the previous choice and would otherwise stand beside the new one.
    clearError();
    // Choosing a plan is also how failed prices are fetched again; the dialog has no separate
    // button for it.
    if (quotes.isError) void quotes.refetch();
  }

  return (
    <Modal
      title={t('Create AI space', '创建 AI 空间')}
      size="lg"
      dismiss="buttons"
      busy={busy}
      onClose={onClose}
    >
      <form onSubmit={submit} className="flex flex-col gap-5">
        <p className="-mt-2 text-sm text-kv-muted">
          {t(
            'Name your AI. Connect your plugin inside the space after creation.',
            '给你的 AI 起个名字，创建后可在空间内连接插件。',
          )}
        </p>
        <FieldLabel>
          {t('AI name', 'AI 名称')}
          <Input
            autoFocus
            required
            maxLength={100}
            placeholder="Kevin"
            value={form.aiName}
            disabled={busy}
            onChange={(event) => change({ aiName: event.target.value })}
          />
        </FieldLabel>
        <fieldset disabled={busy}>
          <legend className="mb-2 text-[13px] font-medium text-kv-body">
            {t('Choose a plan', '选择套餐')}
          </legend>
          <div className="grid gap-3 sm:grid-cols-3">
            {spaceTiers.map((details) => (
              <PlanOption
                key={details.tier}
                group="space-tier"
                label={planLabel(details.tier)}
                price={`${priceText(details.price)} / ${t('month', '月')}`}
                facts={[
                  t(`${details.lookbackDays}-day memory lookback`, `${details.lookbackDays} 天记忆回溯`),
                  documentsText(details.documents, t),
                ]}
                note={
                  details.tier === 'free' &&
                  prices?.free.trialAvailable && (
                    <span className="font-medium text-kv-ok">
                      {t('First Basic space: first month free', '本账户首个 Basic 空间首月免费')}
                    </span>
                  )
                }
                checked={details.tier === tier}
                onChoose={() => choose(details.tier)}
              />
            ))}
          </div>
        </fieldset>
        <a
          href={pricingPage}
          target="_blank"
          rel="noreferrer"
          className="kovalo-reach self-start text-sm font-medium underline underline-offset-4"
        >
          {t('Full plan details', '查看完整套餐详情')}
        </a>
        <div className="rounded-2xl bg-kv-soft p-4 text-sm">
          {quote ? (
            <>
              <strong className="text-base">
                {quote.trialAvailable ? t('First month free', '首月免费') : t('Due now', '本次扣款')}
                {`: ${priceText(quote.amount)}`}
              </strong>
              <p className="mt-1 text-[13px] text-kv-muted">
                {t(
                  'Valid for 30 days from creation. Tokens reset each calendar month. The first-month trial applies only to eligible new accounts choosing Basic for their first space.',
                  '从创建起生效 30 天。Token 按自然月重置。首月免费仅限符合条件的新账户首个空间选择 Basic。',
                )}
              </p>
            </>
          ) : (
            t('Loading price…', '正在获取价格…')
          )}
        </div>
        {message && <Notice>{message}</Notice>}
        <DialogActions className="mt-0">
          <Button variant="secondary" disabled={busy} onClick={onClose}>
            {t('Cancel', '取消')}
          </Button>
          <Button type="submit" loading={busy} disabled={!ready}>
            {busy ? t('Creating…', '正在创建…') : tried === wanted ? t('Retry', '重试') : t('Create', '创建')}
          </Button>
        </DialogActions>
      </form>
    </Modal>
  );
}

function documentsText(count: number, t: Text) {
  // Zero gets a phrase of its own instead of "0 knowledge documents"; 1 stays singular, and 2 or
  // more take the "s".
  if (count === 0) return t('Basic analysis allowance', '基础分析额度');
  return t(`${count} knowledge document${count > 1 ? 's' : ''}`, `${count} 个知识文档`);
}
