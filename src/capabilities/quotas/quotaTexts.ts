/*
 * Turns quota records into short texts in the reader's language: when a window resets, how many
 * reset cards remain, what is left of a monthly quota, and one summary line. The functions only
 * read what they are given, and an empty text tells the caller that there is nothing to show.
 * Percentages for media come from quotaPercentUsed, so the bar and the summary judge a quota by
 * the same number.
 */
import { serverTime } from '../../core/api/serverClock';
import { listOf } from '../../core/records';
import { type Language, type Text, type TextPair, textIn } from '../../core/session/texts';
import { QUOTA_WARN_PERCENT } from '../../core/ui/controls/QuotaProgressBar';
import {
  type CapabilitiesSnapshot,
  type ChatWindowName,
  chatWindows,
  type MediaQuota,
  type ResetCards,
} from '../records';

export const CHAT_WINDOW_LABELS: Record<ChatWindowName, TextPair> = {
  five_hour: ['5 hours', '5 小时'],
  week: ['This week', '本周'],
};

const RESET_CARD_LABELS: Record<ChatWindowName, TextPair> = {
  five_hour: ['5-hour reset cards', '5 小时重置卡'],
  week: ['Weekly reset cards', '每周重置卡'],
};

/** The time of day of a reset, with the day before it when asked for: "Mar 5, 14:30". */
const formatResetClock = (date: Date, language: Language, withDay = false, timeZone?: string) =>
  date.toLocaleString(language === 'zh' ? 'zh-CN' : 'en-US', {
    ...(withDay && ({ month: language === 'zh' ? 'long' : 'short', day: 'numeric' } as const)),
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
    timeZone,
  });

/** When a used window is free again; nothing without a readable time. */
export function formatQuotaReset(
  resetsAt: string | undefined,
  language: Language = 'en',
  now = serverTime(),
  timeZone?: string,
) {
  const t = textIn(language);
  // An unreadable time parses to NaN, so it leaves by the same check as a missing one.
  const left = resetsAt ? Date.parse(resetsAt) - now : Number.NaN;
  if (!resetsAt || !Number.isFinite(left)) return '';
  if (left <= 0) return t('Resetting soon', '即将恢复');
  // Rounded up, so any time still ahead counts as at least one minute and the duration below can't
  // come out empty.
  const total = Math.ceil(left / 60_000);
  const days = Math.floor(total / 1440);
  // Minutes drop out once there is a full day. 125 minutes give 0 days, 2 hours and 5 minutes;
  // 2,970 give 2 days and 1 hour.
  const parts = [
    [days, 'day', '天'],
    [Math.floor(total / 60) % 24, 'hour', '小时'],
    [days > 0 ? 0 : total % 60, 'minute', '分钟'],
  ] as const;
  const duration = parts
    .filter(([count]) => count > 0)
    .map(([count, english, chinese]) => `${count} ${t(count === 1 ? english : `${english}s`, chinese)}`)
    .join(' ');
  // The date joins the clock only from a full day ahead. A reset 20 hours away shows just its
  // time, even if that falls on tomorrow.
  const clock = formatResetClock(new Date(resetsAt), language, days > 0, timeZone);
  return t(`Resets in about ${duration} (${clock})`, `约 ${duration}后恢复（${clock}）`);
}

/** How many reset cards of a window are left, and until when. */
export function resetCardText(
  window: ChatWindowName,
  count: number,
  groups: ResetCards[] | undefined,
  language: Language,
) {
  const t = textIn(language);
  const label = t(...RESET_CARD_LABELS[window]);
  const base = t(`${label}: ${count}`, `${label}：${count} 张`);
  // Keyed by the date as written, so groups that end on the same day add up to one entry. A Map
  // also keeps the order in which the groups came.
  const ends = new Map<string, number>();
  for (const group of listOf(groups) as (ResetCards | null)[]) {
    if (!group) continue;
    // Cards without an end share the empty key, which becomes "no expiry" below.
    const end = group.expiresAt ? cardEnd(new Date(group.expiresAt), language) : '';
    ends.set(end, (ends.get(end) ?? 0) + group.count);
  }
  // The count comes separately from the groups; when it is 0, leftover groups must not add dates.
  if (!count || ends.size === 0) return base;
  // Takes the first three as they came, without sorting by date.
  const phrases = [...ends].slice(0, 3).map(([end, cards]) => {
    const phrase = end ? t(`expire ${end}`, `${end}到期`) : t('no expiry', '长期有效');
    // With a single end the base text already gives the number, so it isn't repeated.
    return ends.size === 1 ? phrase : t(`${cards} ${phrase}`, `${phrase} ${cards} 张`);
  });
  return `${base} · ${phrases.join(t(', ', '，'))}${ends.size > 3 ? '…' : ''}`;
}

/**
 * Written in the device's time zone. The British form puts the day first: "5 Mar".
 */
const cardEnd = (date: Date, language: Language) =>
  language === 'zh'
    ? date.toLocaleDateString('zh-CN', { month: 'numeric', day: 'numeric' })
    : date.toLocaleDateString('en-GB', { month: 'short', day: 'numeric' });

/** How much of a month's quota is used, in whole per cents. */
export const quotaPercentUsed = ({ limit, remaining }: MediaQuota) =>
  limit > 0 ? Math.min(100, Math.round(((limit - remaining) * 100) / limit)) : 0;

/**
 * Seconds are absent because quotaLeftText turns them into minutes before it looks here.
 */
const unitWords = new Map<string, TextPair>([
  ['image', ['images', '张']],
  ['video', ['videos', '条']],
  ['track', ['tracks', '首']],
  ['request', ['searches', '次']],
]);

export function quotaLeftText({ remaining, limit, unit }: MediaQuota, t: Text) {
  if (unit === 'second') {
    // What is left is rounded down so as not to promise too much: 90 of 3600 seconds read as 1 of
    // 60 minutes, and 59 seconds as 0.
    const [left, all] = [Math.floor(remaining / 60), Math.round(limit / 60)];
    return t(`${left} of ${all} min left`, `剩 ${left} / ${all} 分钟`);
  }
  const word = t(...(unitWords.get(unit) ?? ['', '']));
  return t(`${remaining} of ${limit} ${word} left`, `剩 ${remaining} / ${limit} ${word}`);
}

/** The one thing worth knowing of all quotas, if there is any. */
export function capabilitySummaryText({ chat, chatCustom, capabilities }: CapabilitiesSnapshot, t: Text) {
  // The checks run in order of importance and the first match wins. Only a key with status "ok"
  // counts, so a pending or failed one lets the usage show.
  if (chatCustom.custom?.status === 'ok') return t('AI chat: custom model', 'AI 对话：自定义模型');
  // The fuller window speaks for both: 12 and 80 percent give 80. A window without a record counts
  // as 0.
  const used = Math.max(0, ...chatWindows.map((name) => chat.windows?.[name]?.percent ?? 0));
  if (used >= QUOTA_WARN_PERCENT) return t(`AI usage ${used}%`, `AI 额度已用 ${used}%`);
  const image = capabilities.find(({ capability }) => capability === 'image');
  if (image?.mode === 'custom') return t('Image: custom model', '生图：自定义模型');
  const { quota } = image ?? {};
  // Only the platform's own quota is judged. With 40 of 200 images left, 80 percent is used and
  // the text ends in 40/200.
  const isNearlyUsed = image?.mode === 'platform' && quota && quotaPercentUsed(quota) >= QUOTA_WARN_PERCENT;
  return isNearlyUsed ? `${t('Image', '生图')} ${quota.remaining}/${quota.limit}` : '';
}
