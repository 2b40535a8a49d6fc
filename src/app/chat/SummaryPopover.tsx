/*
 * Builds a popover of shortcuts for the open channel. Each link hook yields a function or nothing,
 * and entry turns that into a button or leaves it out, so what the channel offers decides the
 * length of the list. Choosing an entry closes the popover and then follows the link. Token usage
 * and memory sync come in from the caller, while pending approvals are read here.
 */
import type { SpaceUsage } from '../../accounts/spaces/spaces';
import { approvalCardId } from '../../assistant/approvals/approvals';
import { usePrivateApprovals } from '../../assistant/approvals/usePrivateApprovals';
import { usePlanLink } from '../../assistant/usePlanLink';
import { useChatPage } from '../../chat/channel/chatPageContext';
import { useDialogLink, useSettingsLink } from '../../chat/channel/places';
import { levelText } from '../../chat/model/spaces';
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { Button } from '../../core/ui/controls/Button';
import { QuotaProgressBar } from '../../core/ui/controls/QuotaProgressBar';
import { smoothly } from '../../core/ui/focus/smoothly';
import { useFocusTrap } from '../../core/ui/focus/useFocusTrap';
import type { useMemoryResync } from '../../memory/useMemoryResync';

interface SummaryPopoverProps {
  /** Of the month's tokens; an AI computer has none. */
  usage: SpaceUsage | undefined;
  /**
   * The caller owns the sync, so it isn't tied to how long this popover stays open.
   */
  sync: ReturnType<typeof useMemoryResync>;
  onClose: () => void;
}

/** What the channel has, each with the way to change it. What this channel doesn't have is left out. */
export function SummaryPopover({ usage, sync, onClose }: SummaryPopoverProps) {
  const t = useChatText();
  const { kind, level, personaLabel } = useOpenChat().channel;
  // The returned ref has to sit on the section, which takes tabIndex -1 so that it can hold the
  // focus itself.
  const panel = useFocusTrap<HTMLDivElement>({ onEscape: onClose });
  // Four entries below depend on this: browser, helpers, scheduling and accounts. On another kind
  // of channel the condition passes false to entry, even if the link exists.
  const isComputer = kind === 'computer';
  const approvals = useApprovalsLink();
  const plan = usePlanLink();
  const persona = useSettingsLink('persona');
  const browser = useDialogLink('ai-browser');
  const goals = useSettingsLink('goals');
  const helpers = useSettingsLink('helpers');
  const schedule = useSettingsLink('schedule');
  const accounts = useSettingsLink('accounts');
  const devices = useSettingsLink('devices');
  const general = useSettingsLink('general');

  // A missing or false go is returned as it is, and React draws nothing for it.
  const entry = (label: string, go: (() => void) | false | undefined) =>
    go && (
      <button
        type="button"
        onClick={() => {
          // Closing comes first, so that go has the last word on what is shown.
          onClose();
          go();
        }}
        className={entryClasses}
      >
        {label}
      </button>
    );
  return (
    <section
      ref={panel}
      aria-label={t('Current channel summary', '当前群摘要')}
      tabIndex={-1}
      className="absolute inset-x-3 bottom-full z-20 mb-2 max-h-[70dvh] animate-kv-rise overflow-y-auto overscroll-contain rounded-2xl border border-kv-line bg-white p-1.5 shadow-kv-float outline-none"
    >
      {usage && <TokensLeft usage={usage} onClose={onClose} />}
      {approvals &&
        entry(t(`${approvals.count} approvals waiting`, `待你批准 ${approvals.count} 项`), approvals.go)}
      {entry(`${t('Plan: ', '套餐级别：')}${levelText(level, t)}`, plan)}
      {entry(`${t('Persona: ', '人格：')}${personaLabel || t('Not set', '未设置')}`, persona)}
      {entry(t('View AI browser', '查看 AI 浏览器'), isComputer && browser)}
      {entry(t('Goals', '目标'), goals)}
      {entry(t('Helpers', '小弟'), isComputer && helpers)}
      {entry(t('Scheduling', '定时'), isComputer && schedule)}
      {entry(t('Connections & accounts', '连接与授权'), isComputer && accounts)}
      {entry(t('Multi-device sync', '多设备联动'), devices)}
      <button type="button" disabled={sync.busy} onClick={sync.run} className={entryClasses}>
        {sync.busy ? t('Syncing…', '正在同步…') : t('Sync memory', '同步记忆')}
      </button>
      {entry(t('General & language', '常规和语言'), general)}
    </section>
  );
}

/**
 * Shared with the sync button, which is the one that needs the disabled styles.
 */
const entryClasses =
  'block min-h-10 w-full rounded-xl px-3 py-2 text-left outline-offset-[-2px]! hover:bg-kv-soft disabled:cursor-not-allowed disabled:opacity-50';

/** Leads to the first request that waits for the owner. */
function useApprovalsLink() {
  const page = useChatPage();
  const { kind } = useOpenChat().channel;
  const { pending } = usePrivateApprovals();
  // Undefined when nothing is pending, which the next line relies on.
  const [first] = pending;
  // Stands after all the hooks, so their order holds whether or not there is a link.
  if (kind !== 'computer' || !first) return undefined;
  return {
    count: pending.length,
    go() {
      page.show({ sidebarOpen: false });
      // Waits for the next frame, so the page can redraw without the sidebar before the card is
      // scrolled to the middle. A card that isn't in the document is passed over quietly.
      requestAnimationFrame(() =>
        document
          .getElementById(approvalCardId(first))
          ?.scrollIntoView({ behavior: smoothly(), block: 'center' }),
      );
    },
  };
}

/** The month's tokens, with the way to more when none are left. */
function TokensLeft({ usage, onClose }: { usage: SpaceUsage; onClose: () => void }) {
  const t = useChatText();
  // May be missing, in which case an exhausted quota shows no button.
  const topUp = useDialogLink('top-up');
  const { used, effective, remaining, percent } = usage;
  // Below zero counts as well: 0 and -20 are both exhausted, 1 is not.
  const isExhausted = remaining <= 0;
  return (
    <div className="px-3 pt-2 pb-3">
      <p className="mb-2">
        {t('Memory tokens: ', '记忆 Token：')}
        <span className="whitespace-nowrap">
          {used.toLocaleString('en-US')} / {effective.toLocaleString('en-US')}
        </span>
      </p>
      <QuotaProgressBar
        percent={percent}
        exhausted={isExhausted}
        label={t('Memory tokens used', '已用记忆 Token')}
      />
      {isExhausted && topUp && (
        <Button
          size="sm"
          className="mt-3"
          onClick={() => {
            onClose();
            topUp();
          }}
        >
          {t('Top up', '充值')}
        </Button>
      )}
    </div>
  );
}
