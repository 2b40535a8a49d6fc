/*
 * Draws the chat part of the quota panel as one list item: the owner's own model where that is
 * allowed, then a block for each limiting window. ChatQuotaRow picks the windows and passes the
 * shared busy flag and language down. UsageWindow turns one window's record into a text line, a
 * bar and the button for a reset card. Nothing is changed here; a click goes up through onUseCard.
 */
import { textIn } from '../../core/session/texts';
import { Button } from '../../core/ui/controls/Button';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { EzuSystemImage } from '../../core/ui/controls/pictures';
import { QUOTA_WARN_PERCENT, QuotaProgressBar } from '../../core/ui/controls/QuotaProgressBar';
import { useNow } from '../../core/ui/texts/useNow';
import { type ChatQuota, type ChatWindowName, chatWindows } from '../records';
import { type CustomChatModelProps, CustomChatModelRow } from './CustomChatModelRow';
import { CHAT_WINDOW_LABELS, formatQuotaReset, resetCardText } from './quotaTexts';

interface ChatQuotaRowProps extends CustomChatModelProps {
  chat: ChatQuota;
  /**
   * Gets the number of cards before the use. The button that calls it needs at least one card,
   * some usage in the window and no other work under way.
   */
  onUseCard: (window: ChatWindowName, cardsLeft: number) => void;
}

/** The windows that limit chatting, with their reset cards, and the owner's own model. */
export function ChatQuotaRow({ chat, onUseCard, ...custom }: ChatQuotaRowProps) {
  // These stay in custom as well, so spreading it below gives CustomChatModelRow its full set of
  // props.
  const { chatCustom, language, busy } = custom;
  const { enforced, windows = {} } = chat;
  // Filtering chatWindows rather than the record's keys keeps the 5-hour window ahead of the week
  // and drops windows that the record lacks. Without enforced no window shows, whatever the record
  // holds.
  const shown = enforced ? chatWindows.filter((name) => windows[name]) : [];
  return (
    <li data-reset-cards className="flex flex-col gap-4 py-5">
      <div className="flex items-center gap-3">
        {shown.some((name) => windows[name]?.exhausted) && (
          <EzuSystemImage mood="question" className="mx-0 size-14" />
        )}
        <h3>{textIn(language)('AI usage', 'AI 对话额度')}</h3>
      </div>
      {chatCustom.allowed && <CustomChatModelRow {...custom} />}
      {shown.map((name) => (
        <UsageWindow
          key={name}
          name={name}
          chat={chat}
          language={language}
          busy={busy}
          onUseCard={onUseCard}
        />
      ))}
    </li>
  );
}

interface UsageWindowProps extends Pick<ChatQuotaRowProps, 'chat' | 'language' | 'busy' | 'onUseCard'> {
  name: ChatWindowName;
}

function UsageWindow({ name, chat, language, busy, onUseCard }: UsageWindowProps) {
  const t = textIn(language);
  // Ticks by the minute, the smallest step that formatQuotaReset writes.
  const now = useNow(60_000);
  // A field that is absent reads as an unused window, so the bar and the text have a number to
  // show.
  const { percent = 0, exhausted = false, resetsAt } = chat.windows?.[name] ?? {};
  const cards = chat.resetCards?.[name] ?? 0;
  const label = t(...CHAT_WINDOW_LABELS[name]);
  // Stays true for a window that is used up at a high percentage, so the text below checks
  // exhausted first and shows just one of the two remarks.
  const isNearlyUsed = percent >= QUOTA_WARN_PERCENT;
  // An unused window has no reset worth telling. Both false and the empty text for an unreadable
  // time leave out the separator as well.
  const reset = percent > 0 && formatQuotaReset(resetsAt, language, now);
  return (
    <div className="flex flex-col gap-2">
      <p
        className={mergeClasses('text-kv-muted', isNearlyUsed && 'text-kv-warn', exhausted && 'text-kv-err')}
      >
        {t(`${label}: ${percent}% used`, `${label}：已用 ${percent}%`)}
        {reset && ` · ${reset}`}
        {exhausted && ` ${t('(used up; chat paused)', '（已用完，暂停对话）')}`}
        {!exhausted && isNearlyUsed && ` ${t('(almost used up)', '（即将用完）')}`}
      </p>
      <QuotaProgressBar percent={percent} exhausted={exhausted} label={label} className="h-1.5" />
      <div className="flex flex-wrap items-center justify-between gap-x-6 gap-y-2">
        <p className="text-[13px] text-kv-muted">
          {resetCardText(name, cards, chat.resetCardExpiry?.[name], language)}
        </p>
        {cards > 0 && (
          <Button
            variant="outline"
            size="sm"
            disabled={busy || percent === 0}
            title={percent === 0 ? t('Nothing used yet', '额度未使用，暂不需要') : undefined}
            onClick={() => onUseCard(name, cards)}
          >
            {t(`Use a reset card (${cards} left)`, `使用重置卡（剩 ${cards} 张）`)}
          </Button>
        )}
      </div>
    </div>
  );
}
