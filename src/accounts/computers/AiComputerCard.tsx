/*
 * Draws one AI computer as a card, with a badge, the notices that fit its condition and the
 * buttons that its condition allows. The card keeps only whether the upgrade dialog is open;
 * everything else comes from the `computer` it is given. Deletions and payments run through
 * `deletion` and `subscriptions`, which the list shares among its cards. After an upgrade the list
 * is loaded again, and the card changes when the new data reaches it.
 */
import { useState } from 'react';
import { chatAddress } from '../../core/session/chatAddress';
import { useText, useUiLanguage } from '../../core/session/language';
import type { TextPair } from '../../core/session/texts';
import { Button, buttonClasses } from '../../core/ui/controls/Button';
import { Badge, type BadgeTone, Card } from '../../core/ui/controls/Card';
import { Notice } from '../../core/ui/controls/Notice';
import { EzuSystemImage } from '../../core/ui/controls/pictures';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { useArrival } from '../../core/ui/focus/useArrival';
import { formatDateTime } from '../../core/ui/texts/dates';
import { planLabel } from '../plans';
import { isBeingSetUp, type PersonalAiComputer, reloadComputers, titleOf } from './computers';
import { PlanUpgradeDialog } from './PlanUpgradeDialog';
import { ProvisioningSteps } from './ProvisioningSteps';
import { SubscriptionSettings } from './SubscriptionSettings';
import { DowngradeButton, PendingPlan, RenewButton, Validity } from './subscription';
import type { Deletion } from './useDeletion';
import type { Subscriptions } from './useSubscriptions';

interface AiComputerCardProps {
  computer: PersonalAiComputer;
  /**
   * The same object serves every card in the list. Its `busy` therefore locks the delete button on
   * all of them, while `isDeleting` and `hasFailed` are asked about one computer.
   */
  deletion: Deletion;
  subscriptions: Subscriptions;
  /** The user was led here. */
  arrival: object | undefined;
}

/**
 * Tone first, then the English and the Chinese label, so that the rest of the tuple can be spread
 * into `t`. It also stands in for display states that the table below doesn't have.
 */
const settingUp: [tone: BadgeTone, ...label: TextPair] = ['info', 'Provisioning', '开通中'];

/**
 * Keyed by `displayState`. The type promises an entry for any string, so the compiler won't point
 * out a missing one; whoever reads the table has to provide the fallback.
 */
const badges: Record<string, typeof settingUp> = {
  provisioning: settingUp,
  starting: ['info', 'Starting', '启动中'],
  available: ['ok', 'Available', '可用'],
  paused: ['warn', 'Paused', '暂停'],
  failed: ['error', 'Setup failed', '开通失败'],
  deleted: ['neutral', 'Deleted', '已删除'],
};

/**
 * Two fields describe the condition and they aren't interchangeable: `displayState` picks the
 * badge, the texts and the chat link, while `state` decides whether an upgrade is offered and
 * feeds the setup steps. The blocks are independent of each other, so a card can show a resize
 * notice and a pending plan together.
 */
export function AiComputerCard({ computer, deletion, subscriptions, arrival }: AiComputerCardProps) {
  const t = useText();
  const language = useUiLanguage();
  const [upgrading, setUpgrading] = useState(false);
  const { teamId, plan, displayState, state } = computer;
  // The card has a `tabIndex` of -1, so code can move the focus to it while the Tab key passes it
  // by.
  const place = useArrival<HTMLDivElement>(arrival);
  const name = titleOf(computer);
  // For example, `paused` gives the tone `warn` and the label pair for "Paused"; a state without
  // an entry is shown as "Provisioning".
  const [tone, ...label] = badges[displayState] ?? settingUp;
  return (
    <Card
      as="article"
      ref={place}
      tabIndex={-1}
      aria-label={name}
      className="flex min-w-0 scroll-mt-20 flex-col gap-4 text-sm"
    >
      <div>
        <div className="flex items-start justify-between gap-3">
          <h3 className="min-w-0 break-words">{name}</h3>
          <Badge dot tone={tone} className="shrink-0">
            {t(...label)}
          </Badge>
        </div>
        <p className="mt-0.5 text-kv-muted">{planLabel(plan)}</p>
      </div>
      {computer.resizeState === 'queued' && (
        <Notice role="status" tone="info">
          {t(
            'Max is active. Your AI computer will be upgraded to a high-performance server within 24 hours; it restarts for a few minutes then.',
            'Max 已生效。你的 AI 电脑将在 24 小时内升级为高性能服务器，扩容时会重启几分钟。',
          )}
        </Notice>
      )}
      {computer.resizeState === 'in_progress' && (
        <Notice role="status" tone="warning">
          {t(
            'Upgrading your AI computer now. It will be back in a few minutes.',
            '正在为你的 AI 电脑扩容，几分钟后恢复。',
          )}
        </Notice>
      )}
      <PendingPlan computer={computer} subscriptions={subscriptions} />
      {isBeingSetUp(computer) && <Preparing computer={computer} />}
      {displayState === 'failed' && (
        <>
          <p>
            {t(
              'Setup did not finish. The full amount has been refunded to your wallet. This space is deleted automatically within 24 hours.',
              '开通没有完成，费用已全额退回钱包。这个空间会在 24 小时内自动删除。',
            )}
          </p>
          <DeleteButton computer={computer} deletion={deletion} />
        </>
      )}
      {displayState === 'paused' && (
        <Notice role="status" tone="warning">
          {pauseText(computer)}
        </Notice>
      )}
      {displayState === 'deleted' && (
        <p>
          {t(
            'The computer was deleted. Chat history and Kovalo memory are kept.',
            '电脑已删除。聊天记录和 Kovalo 记忆会保留。',
          )}
        </p>
      )}
      <Validity computer={computer} />
      <div className="flex flex-wrap gap-2 empty:hidden">
        {displayState === 'available' && (
          <ScreenLink to={chatAddress(teamId)} className={buttonClasses('primary', 'sm')}>
            {t('Open chat', '进入聊天')}
          </ScreenLink>
        )}
        <RenewButton computer={computer} subscriptions={subscriptions} />
        {state === 'active' && plan !== 'max' && (
          <Button variant="outline" size="sm" onClick={() => setUpgrading(true)}>
            {t('Upgrade plan', '升级套餐')}
          </Button>
        )}
        <DowngradeButton computer={computer} subscriptions={subscriptions} />
      </div>
      {upgrading && (
        <PlanUpgradeDialog
          item={computer}
          language={language}
          onChanged={async () => {
            subscriptions.reportError('', computer);
            // Awaited, so that `onPaid` runs after the reload has settled and not while the card
            // still shows the old plan.
            await reloadComputers();
            subscriptions.onPaid();
          }}
          onClose={() => {
            // The dialog exists only while this is true, so closing discards its state and the
            // next opening starts afresh. The reload below runs after every closing, paid or not,
            // and nothing waits for it.
            setUpgrading(false);
            // A payment whose answer got lost shows here.
            void reloadComputers();
          }}
        />
      )}
      <SubscriptionSettings computer={computer} subscriptions={subscriptions} />
      {displayState !== 'failed' && (
        <div className="border-t border-kv-hair pt-4">
          <DeleteButton computer={computer} deletion={deletion} />
        </div>
      )}
    </Card>
  );

  // Picks the text by the first case that fits. A pause by support comes first because renewing
  // isn't what the user is asked to do there: with `suspendReason` of `admin`, a `deleteAfter`
  // date is ignored. Being declared inside the component, it uses the component's `t` and
  // `language`.
  function pauseText({ suspendReason, deleteAfter }: PersonalAiComputer) {
    if (suspendReason === 'admin') {
      return t('Paused by Kovalo support. Please contact us.', '已由 Kovalo 客服暂停，请联系我们。');
    }
    // Without a date the long text would have a gap in "Renew before …", so a shorter one takes
    // its place.
    if (!deleteAfter) return t('Paused. Renew to bring it back.', '已暂停，续费后恢复。');
    const date = formatDateTime(deleteAfter, language);
    return t(
      `The period has ended, so it is paused and shut down. Renew before ${date} to bring it back; after that the computer is deleted. Chat history and Kovalo memory are kept.`,
      `已到期，已暂停并关机。在 ${date} 前续费即可恢复，之后电脑会被删除。聊天记录和 Kovalo 记忆会保留。`,
    );
  }
}

/**
 * Drawn only while `isBeingSetUp` holds. The polite live region lets a screen reader announce
 * progress without interrupting. The promise of a date is made only for a manual setup, and the
 * step list is shown for either kind.
 */
function Preparing({ computer: { provisioning, readyBy, state } }: { computer: PersonalAiComputer }) {
  const t = useText();
  // Formatted whatever the kind of setup is; the check of `date` below leaves the sentence out
  // when there is no text for it.
  const date = formatDateTime(readyBy, useUiLanguage());
  return (
    <div aria-live="polite" className="flex flex-col gap-4 rounded-2xl bg-kv-accent-bg p-4">
      <div className="flex items-center gap-3">
        <EzuSystemImage mood="focused" className="mx-0 size-14 shrink-0" />
        <p className="font-medium">
          {t('Weni is preparing your dedicated AI computer', 'Weni 正在为你准备专属 AI 电脑')}
        </p>
      </div>
      {provisioning === 'manual' && date && (
        <p>
          {t(
            `Our team is setting up your computer. It will be available by ${date}; if not, the full amount is refunded automatically.`,
            `我们正在人工为你开通电脑，最晚 ${date} 前可用；超时未开通会自动全额退款。`,
          )}
        </p>
      )}
      <ProvisioningSteps state={state} />
    </div>
  );
}

/**
 * Stands in one of two places on a card: right under the refund text when the setup failed,
 * otherwise below the line at the bottom. The two conditions exclude each other, so a card has one
 * such button. The error stays next to the button of the computer it belongs to, even though the
 * deletion object is shared.
 */
function DeleteButton({ computer, deletion }: { computer: PersonalAiComputer; deletion: Deletion }) {
  const t = useText();
  return (
    <div>
      <Button
        variant="ghost"
        size="sm"
        disabled={deletion.busy}
        onClick={() => deletion.run(computer)}
        className="-ml-3.5 hover:text-kv-err"
      >
        {deletion.isDeleting(computer) ? t('Deleting…', '正在删除…') : t('Delete space', '删除空间')}
      </Button>
      {deletion.hasFailed(computer) && (
        <p role="alert" className="mt-2 text-kv-err">
          {t('Could not delete this space. Please retry.', '删除空间失败，请重试。')}
        </p>
      )}
    </div>
  );
}
