/*
 * Offers a button that names the current approval mode and opens a menu to choose between
 * automatic and manual. The mode is read from the space's settings through useVmSwitch, which also
 * carries out the change, and useModeNews announces a switch to the rest of the page and listens
 * for switches made elsewhere. The menu keeps only its open state to itself; what is ticked
 * follows from the settings.
 */
import { Check, ChevronDown, ShieldCheck, UserCheck } from 'lucide-react';
import { useState } from 'react';
import { useChatText } from '../../chat/view/openChat';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { useMenu } from '../../core/ui/controls/useMenu';
import { notify } from '../../core/ui/dialogs/notify';
import { useVmSwitch } from '../settings/useVmSwitch';
import { autoApproval, manualApproval, useModeNews } from './guardianMode';

/** Beside the text box: who decides what the assistant asks for. */
export function ApprovalModeMenu() {
  const t = useChatText();
  const [isOpen, setOpen] = useState(false);
  const { root, menu } = useMenu(isOpen, () => setOpen(false));
  const failure = t('Failed to switch approval mode.', '切换审批模式失败，请重试。');
  // The same failure text serves the hook and the notification in choose, so both say the same
  // thing.
  const { settings, change, busy, error } = useVmSwitch('guardianAutoApprovalEnabled', {
    failure,
    onSwitched: useModeNews(),
  });
  // Undefined while there are no settings, or when they carry no mode. The menu then renders
  // nothing rather than guess a mode. The check for a boolean keeps false, which means manual,
  // apart from unknown. It must stay below the hooks, which have to run on every render.
  const isAuto = settings?.guardianAutoApprovalEnabled;
  if (typeof isAuto !== 'boolean') return null;

  const mode = t(...(isAuto ? autoApproval : manualApproval));
  const name = t(`Approval mode: ${mode}`, `审批模式：${mode}`);
  const Icon = isAuto ? ShieldCheck : UserCheck;
  // Exactly one entry is chosen, because isAuto is a boolean by now. The pause note needs an
  // explicit false: an undefined guardianAutoApprovalAvailable does not count as paused.
  const entries = [
    {
      isChosen: isAuto,
      title: t(...autoApproval),
      text: t(
        'Routine actions auto-approved; payments, emails & uploads still ask.',
        '常规操作自动放行；付款、发邮件、上传等高风险仍需确认。',
      ),
      note: settings?.guardianAutoApprovalAvailable === false && t('Paused by platform', '平台暂已熔断'),
    },
    {
      isChosen: !isAuto,
      title: t(...manualApproval),
      text: t('Ask you to confirm every gated tool action.', '所有需审批的操作都弹出卡片由你手动确认。'),
    },
  ];

  // With only two entries, the one not chosen is always the opposite of the current mode, hence
  // change(!isAuto). In manual mode, picking "Auto approval" calls change(true), while picking
  // "Manual approval" only closes the menu. A falsy result from change is treated as a failure and
  // brings up the notification.
  async function choose(isChosen: boolean) {
    setOpen(false);
    // The trigger comes before the menu in the markup, so the first button inside root is the
    // trigger even while the menu is still drawn. Focus moves before change is called, since the
    // trigger is disabled while busy and a disabled button cannot take focus.
    root.current?.querySelector('button')?.focus();
    // A finger finds no tooltip.
    if (!isChosen && !(await change(!isAuto))) notify(failure, 'error');
  }
  return (
    // On a narrow page the menu hangs on the box around the text, since it is wider than what is left of its button.
    <div ref={root} className="min-w-0 @xl:relative">
      <button
        type="button"
        aria-label={name}
        title={error || name}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        disabled={busy}
        onClick={() => setOpen(!isOpen)}
        className="flex min-h-9 w-full items-center gap-1.5 rounded-full px-2 text-[13px] font-medium text-kv-body hover:bg-kv-soft hover:text-kv-ink disabled:cursor-not-allowed disabled:opacity-50"
      >
        <Icon aria-hidden="true" className="size-4 shrink-0" />
        <span className="truncate">{mode}</span>
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses(
            'size-3.5 shrink-0 text-kv-muted transition-transform',
            isOpen && 'rotate-180',
          )}
        />
      </button>
      {isOpen && (
        <div
          {...menu}
          role="menu"
          aria-label={t('Approval mode', '审批模式')}
          className="absolute right-2 bottom-13 z-20 w-80 max-w-[calc(100%-1rem)] @xl:right-0 @xl:bottom-full @xl:mb-2 @xl:max-w-none animate-kv-rise rounded-2xl border border-kv-line bg-white p-1.5 shadow-kv-float"
        >
          <p className="px-3 pt-2 pb-1 text-xs font-medium text-kv-muted">{t('Approval mode', '审批模式')}</p>
          {entries.map(({ isChosen, title, text, note }) => (
            <button
              key={title}
              type="button"
              role="menuitemradio"
              aria-checked={isChosen}
              onClick={() => choose(isChosen)}
              className="flex w-full items-start gap-3 rounded-xl px-3 py-2 text-left text-sm outline-offset-[-2px]! hover:bg-kv-soft"
            >
              <span className="min-w-0 flex-1">
                <span className="block font-medium">{title}</span>
                <span className="block text-[13px] text-kv-muted">{text}</span>
                {note && <span className="block text-[13px] text-kv-warn">{note}</span>}
              </span>
              <Check aria-hidden="true" className={mergeClasses('mt-0.5 size-4', !isChosen && 'invisible')} />
            </button>
          ))}
        </div>
      )}
    </div>
  );
}
