/*
 * Shows which persona the assistant has and lets another be picked. The onboarding state supplies
 * the current key and the status; `usePersonaChange` supplies two separate actions, the change
 * itself and the repeated platform confirmation, each with its own error notice. While a persona
 * is pending, the picker is blocked.
 */
import { isPersonaV2Pending, type OnboardingState } from '../../chat/channel/onboarding';
import { useOpenChat } from '../../chat/view/openChat';
import { type Language, type Text, textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { InSight } from '../../core/ui/controls/InSight';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { Notice } from '../../core/ui/controls/Notice';
import { appliedKey, earlierKey, PERSONA_STYLES, personaStatusLine } from './personas';
import { usePersonaChange } from './usePersonaChange';

/** The persona that the assistant has, and the others to choose from. */
export function PersonaCard({ state }: { state: OnboardingState }) {
  // The texts follow the language of the channel, and the same language goes to the status line
  // and to the persona change.
  const { isOwner, language } = useOpenChat().channel;
  const t = textIn(language);
  // May be absent; the card then relies on the earlier key of the channel.
  const { silentSoul } = state;
  const isPending = isPersonaV2Pending(silentSoul);
  // Only the sublabel and the retry flag are taken here; the label is read in `cardLabel`, which
  // may prefer another one. The repair button needs both the flag and the owner.
  const { sublabel, retry } = personaStatusLine(silentSoul, earlierKey(state), language);
  const { change, confirmation } = usePersonaChange(state, language);
  // Either request holds the guard, since both can be started from this card.
  useLeaveGuard(change.isSending || confirmation.isSending);
  const needsRepair = silentSoul?.needsManualRepair;
  // The order matters: a failed status that also needs manual repair shows as a warning, and the
  // error tone is left for a failure without it.
  const tone = isPending || needsRepair ? 'warn' : silentSoul?.status === 'failed' ? 'error' : 'info';
  return (
    <>
      <div className="flex flex-wrap items-center gap-3">
        <Badge
          tone={tone}
          title={
            isOwner
              ? t('Click to switch persona', '点击切换人格')
              : t('Only the owner can switch persona', '仅空间主人可切换人格')
          }
        >
          {isPending ? '⏳' : '✦'} {t('Personality: ', '人格：')}
          {cardLabel(state, language)}
          {sublabel && `（${sublabel}）`}
        </Badge>
        {isOwner && retry && (
          <Button
            variant="outline"
            size="sm"
            title={
              confirmation.busy
                ? t('Repair in progress…', '修复中…')
                : t('Retry platform confirm', '重试平台确认')
            }
            disabled={confirmation.busy}
            onClick={confirmation.run}
          >
            {confirmation.busy
              ? t('⏳ Repairing', '⏳ 修复中')
              : t('Repair platform confirm', '修复平台确认')}
          </Button>
        )}
      </div>
      {confirmation.error && (
        <Notice className="mt-3">
          {t('Repair failed: ', '修复失败：')}
          {confirmation.error}
        </Notice>
      )}
      <PersonaPicker
        t={t}
        current={appliedKey(state) || earlierKey(state)}
        next={change.pending?.[0]}
        disabled={change.busy || isPending}
        // What the channel has already needs no change, as long as there was none.
        onPick={(key) => (silentSoul || key !== earlierKey(state)) && change.run(key)}
      />
      {change.error && (
        <InSight className="mt-4">
          <Notice>
            {t('Error: ', '错误：')}
            {change.error}
          </Notice>
        </InSight>
      )}
    </>
  );
}

/** In English the card shows a persona by its key. */
function cardLabel(state: OnboardingState, language: Language) {
  // The applied key wins, and the earlier one steps in when it is empty. The picker marks its
  // current persona by the same rule, so the two have to change together.
  const key = appliedKey(state) || earlierKey(state);
  // False in any language but Chinese and undefined for a key that is not in the list; both lead
  // to the label of the status line.
  const known = language === 'zh' && PERSONA_STYLES.find((style) => style.key === key);
  return known ? known.label[1] : personaStatusLine(state.silentSoul, earlierKey(state), language).label;
}

interface PersonaPickerProps {
  t: Text;
  /**
   * A key that is not among the styles leaves all buttons unpressed.
   */
  current: string;
  /**
   * The key of the change under way; undefined when there is none.
   */
  next: string | undefined;
  disabled: boolean;
  /**
   * Called only while the picker is not disabled. The card then drops the pick of the earlier
   * persona if there is no `silentSoul` yet; once there is one, picking the same persona again
   * does run a change.
   */
  onPick: (key: string) => void;
}

/**
 * Uses `aria-disabled` rather than `disabled`, so the buttons can still take the focus; the check
 * in `onClick` is therefore what really stops a pick. During a change the old persona stays
 * pressed while the new one reads as switching, and that text comes before the current mark if
 * both keys are the same.
 */
function PersonaPicker({ t, current, next, disabled, onPick }: PersonaPickerProps) {
  return (
    <section className="mt-6">
      <h4 className="font-semibold">{t('Choose persona', '选择人格')}</h4>
      <p className="mt-1 text-sm text-kv-muted">
        {t(
          'Choose how Weni talks with you. Changes take effect immediately on your next message.',
          '选择 Weni 的交流风格，切换后将立即在下一条对话生效。',
        )}
      </p>
      <div className="mt-4 grid gap-3 sm:grid-cols-2">
        {PERSONA_STYLES.map(({ key, label, description }) => (
          <button
            key={key}
            type="button"
            aria-pressed={key === current}
            aria-disabled={disabled}
            onClick={() => !disabled && onPick(key)}
            className="rounded-2xl border border-kv-line px-4 py-3 text-left hover:bg-kv-soft aria-disabled:cursor-not-allowed aria-disabled:opacity-60 aria-pressed:border-kv-ink aria-pressed:ring-1 aria-pressed:ring-kv-ink"
          >
            <span className="flex items-center justify-between gap-2 font-medium">
              {t(...label)}
              <span className="text-[13px] font-normal text-kv-muted">
                {key === next
                  ? t('⏳ switching…', '⏳ 切换中…')
                  : key === current && t('✓ current', '✓ 当前')}
              </span>
            </span>
            <span className="mt-0.5 block text-[13px] text-kv-muted">{t(...description)}</span>
          </button>
        ))}
      </div>
    </section>
  );
}
