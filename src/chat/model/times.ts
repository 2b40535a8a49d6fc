import type { Language } from '../../core/session/texts';
import { once } from './lists';

/** When a record was made, in milliseconds; not a number when it doesn't say so. */
export const timeOf = once((record: { createdAt?: string | null }) => Date.parse(record.createdAt ?? ''));

// Dates are put together here: the browser's own formats take a phone 60 ms when the first one is used.
const months = 'Jan Feb Mar Apr May Jun Jul Aug Sep Oct Nov Dec'.split(' ');

/** How long ago, in English for everybody; the day from the second day on. */
export function relativeTime(time: string, now: number): string {
  const date = new Date(time);
  const seconds = (now - date.getTime()) / 1000;
  if (Number.isNaN(seconds)) return '';
  if (seconds < 60) return 'Just now';
  if (seconds < 3600) return `${Math.floor(seconds / 60)} min ago`;
  if (seconds < 86_400) return `${Math.floor(seconds / 3600)} hr ago`;
  return [date.getMonth() + 1, date.getDate(), date.getFullYear()].join('/');
}

/** "45s", "3m 20s", "2h 5m". */
export function formatDuration(value: number | undefined): string {
  const seconds = Math.floor(value ?? 0);
  if (!(seconds > 0)) return '0s';
  if (seconds < 60) return `${seconds}s`;
  const [whole, unit, rest, restUnit] =
    seconds < 3600
      ? [Math.floor(seconds / 60), 'm', seconds % 60, 's']
      : [Math.floor(seconds / 3600), 'h', Math.floor(seconds / 60) % 60, 'm'];
  return rest ? `${whole}${unit} ${rest}${restUnit}` : `${whole}${unit}`;
}

/** The hour for today, else the day. */
export function sidebarTime(time: string, language: Language, now: number): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return '';
  if (date.toDateString() === new Date(now).toDateString()) {
    return [date.getHours(), date.getMinutes()].map((part) => String(part).padStart(2, '0')).join(':');
  }
  if (language === 'zh') return `${date.getMonth() + 1}/${date.getDate()}`;
  return `${months[date.getMonth()]} ${date.getDate()}`;
}
