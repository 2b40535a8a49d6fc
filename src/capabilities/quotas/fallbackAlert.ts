/*
 * Decides whether the owner should be told that the Kovalo model stood in for their own, and words
 * that message. currentFallbackAlert picks the time and checks its age, then fallbackAlertText
 * finds the sentence for the reason and puts the time into it. The caller passes in the current
 * time, so the result follows its clock.
 */
import type { Text, TextPair } from '../../core/session/texts';
import type { ChatCustom } from '../records';

const day = 24 * 60 * 60_000;

/**
 * Each sentence holds {time} once in both languages; the replacement below fills only the first
 * one.
 */
const FALLBACK_ALERT_TEXTS = new Map<string, TextPair>([
  [
    'invalid_key',
    [
      'Your custom model key was rejected; the Kovalo model filled in at {time}. Please check the key.',
      '你的自定义模型 Key 被拒绝，{time} 临时改用了 Kovalo 模型。请检查 Key。',
    ],
  ],
  [
    'insufficient_balance',
    [
      'Your custom model account balance is insufficient; the Kovalo model filled in at {time}. Please check your balance.',
      '你的自定义模型账户余额不足，{time} 临时改用了 Kovalo 模型。请检查余额。',
    ],
  ],
  [
    'rate_limited',
    [
      'Your custom model hit a rate limit; the Kovalo model filled in at {time}.',
      '你的自定义模型触发限流，{time} 临时改用了 Kovalo 模型。',
    ],
  ],
  [
    'context_overflow',
    [
      'This conversation exceeded your custom model context limit; the Kovalo model filled in at {time}.',
      '当前对话超出自定义模型上下文长度，{time} 临时改用了 Kovalo 模型。',
    ],
  ],
  [
    'network_timeout',
    [
      'Could not reach your custom model in time; the Kovalo model filled in at {time}.',
      '自定义模型连接超时或无法访问，{time} 临时改用了 Kovalo 模型。',
    ],
  ],
  [
    'provider_error',
    [
      'Your custom model provider returned an error; the Kovalo model filled in at {time}.',
      '自定义模型供应商返回错误，{time} 临时改用了 Kovalo 模型。',
    ],
  ],
]);

/**
 * Also serves records that carry only lastFallbackAt, which comes without a reason.
 */
const unknownReason: TextPair = [
  'Your custom model did not complete the reply; the Kovalo model filled in at {time}.',
  '自定义模型这次未能完成回复，{time} 临时改用了 Kovalo 模型。',
];

const clock = { hour: '2-digit', minute: '2-digit' } as const;

/** Says why the Kovalo model stood in for the owner's own, with the time as the device writes it. */
function fallbackAlertText(reason: string | undefined, at: string, t: Text, now: number) {
  const date = new Date(at);
  // Compares calendar days in the device's time zone, not hours passed: a fallback at 23:50 seen
  // at 00:10 is written with its date.
  const isToday = date.toDateString() === new Date(now).toDateString();
  const time = isToday
    ? date.toLocaleTimeString(undefined, clock)
    : date.toLocaleString(undefined, { month: 'short', day: 'numeric', ...clock });
  return t(...(FALLBACK_ALERT_TEXTS.get(reason ?? '') ?? unknownReason)).replace('{time}', time);
}

/** The alert to show for the own chat model, for a day; nothing when all is well again. */
export function currentFallbackAlert({ fallbackAlert, lastFallbackAt }: ChatCustom, t: Text, now: number) {
  // An alert that is over also silences lastFallbackAt, which may still hold a recent time.
  if (fallbackAlert && !fallbackAlert.active) return undefined;
  // The older field counts only when there is no alert at all; an alert without a time shows
  // nothing.
  const at = fallbackAlert ? fallbackAlert.at : lastFallbackAt;
  // An unreadable time gives NaN, which fails the comparison, so no alert shows. Exactly 24 hours
  // is already too old.
  const isRecent = !!at && now - Date.parse(at) < day;
  return isRecent ? fallbackAlertText(fallbackAlert?.reason, at, t, now) : undefined;
}
