/*
 * Draws one window of the chat quota as a ring with its percentage inside and its label below, all
 * of it one button. The raw percentage is first brought to a whole number from 0 to 100, and the
 * arc, the text, the colour and the tooltip all follow from that number. Whether the window is
 * exhausted is told separately and outranks the warning colour.
 */
import { formatQuotaReset } from '../capabilities/quotas/quotaTexts';
import type { ChatWindow, ChatWindowName } from '../capabilities/records';
import { useSettingsLink } from '../chat/channel/places';
import { useChatText, useOpenChat } from '../chat/view/openChat';
import type { TextPair } from '../core/session/texts';
import { mergeClasses } from '../core/ui/controls/mergeClasses';
import { QUOTA_WARN_PERCENT } from '../core/ui/controls/QuotaProgressBar';
import { useNow } from '../core/ui/texts/useNow';

/**
 * English first, then Chinese, as the pair is spread into `t`.
 */
const labels: Record<ChatWindowName, TextPair> = {
  five_hour: ['5 hours', '5 小时'],
  week: ['Weekly', '每周'],
};

const RADIUS = 19;
/**
 * The arc is one dash of this length, about 119.4, pushed back by the unused share: at 25 percent
 * the offset is about 89.5, which leaves about 29.8 visible.
 */
const AROUND = 2 * Math.PI * RADIUS;

/** How much of a chat quota is used; a press opens the quotas in the settings. */
export function QuotaRing({ name, window }: { name: ChatWindowName; window: ChatWindow }) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  const openQuota = useSettingsLink('quota');
  const now = useNow(60_000);
  // A missing or NaN value counts as 0 and 130 becomes 100. Rounding comes first, so 99.6 already
  // reads 100%, even where `exhausted` is not set.
  const percent = Math.min(100, Math.max(0, Math.round(window.percent || 0)));
  const label = t(...labels[name]);
  // An untouched window names no reset, and its tooltip is the label alone.
  const reset = percent > 0 && formatQuotaReset(window.resetsAt, language, now);
  const tone = percent >= QUOTA_WARN_PERCENT ? 'stroke-kv-quota-low' : 'stroke-kv-quota';
  return (
    <button
      type="button"
      title={reset ? `${label} · ${reset}` : label}
      aria-label={`${label}: ${percent}%`}
      disabled={!openQuota}
      onClick={() => openQuota?.('reset-cards')}
      className="flex flex-col items-center gap-1 rounded-2xl p-1 text-[13px] text-kv-muted enabled:hover:text-kv-ink disabled:cursor-default"
    >
      <span className="relative flex size-12 items-center justify-center">
        <svg
          viewBox="0 0 48 48"
          aria-hidden="true"
          className="absolute inset-0 -rotate-90"
          fill="none"
          strokeWidth="4"
        >
          <circle cx="24" cy="24" r={RADIUS} className="stroke-kv-quota-track" />
          {percent > 0 && (
            <circle
              cx="24"
              cy="24"
              r={RADIUS}
              className={window.exhausted ? 'stroke-kv-quota-out' : tone}
              strokeLinecap="round"
              strokeDasharray={AROUND}
              strokeDashoffset={AROUND * (1 - percent / 100)}
            />
          )}
        </svg>
        <span
          className={mergeClasses(
            'text-xs font-semibold text-kv-ink tabular-nums',
            percent === 100 && 'text-[10px] tracking-tighter',
            window.exhausted && 'text-kv-err',
          )}
        >
          {percent}%
        </span>
      </span>
      {label}
    </button>
  );
}
