import { type DateValue, elapsedSteps, formatParts, readDate } from '../core/ui/texts/dates';

/** How long ago a conversation was written in, as its row says it. */
export function timeLabel(value: DateValue, now: number) {
  const elapsed = elapsedSteps(value, now);
  if (!elapsed) return '';
  if (elapsed.unit === 'now') return 'Just now';
  if (elapsed.unit !== 'date') return `${elapsed.count}${elapsed.unit}`;
  return formatParts(value, 'zh', { year: 'numeric', month: 'numeric', day: 'numeric' });
}

/** The day that stands above the first message of it. */
export function dayLabel(value: DateValue, now: number) {
  const day = readDate(value)?.toDateString();
  const today = new Date(now);
  if (day === today.toDateString()) return 'Today';
  today.setDate(today.getDate() - 1);
  if (day === today.toDateString()) return 'Yesterday';
  return formatParts(value, 'zh', { month: 'short', day: 'numeric' });
}

/** The beginning of a message that is being answered. */
export const excerpt = (content: string | undefined, length: number) =>
  content ? [...content].slice(0, length).join('') : '[Image/File]';

const blocks = [
  ['You have blocked', 'You have blocked this user (to chat, please unblock first)'],
  ['The other party refused', 'The other party refused to receive your messages'],
] as const;

/** What stands above the text box after the server refused a message because one of the two has blocked the other. */
export function blockNotice(refusal: string) {
  if (!/reject|block/.test(refusal)) return '';
  return blocks.find(([phrase]) => refusal.includes(phrase))?.[1] ?? refusal;
}
