import type { Language } from '../../session/texts';

export type DateValue = Date | string | number | null | undefined;

const isDay = (value: DateValue) => typeof value === 'string' && /^\d{4}-\d\d-\d\d$/.test(value);

/** The date, if there is a readable one. A day without a time is that day wherever the reader is. */
export function readDate(value: DateValue) {
  const date = new Date(isDay(value) ? `${value}T00:00` : (value ?? Number.NaN));
  return Number.isNaN(date.getTime()) ? undefined : date;
}

/**
 * A day that somebody typed as one, such as a deadline. A server may send its midnight in UTC, which in America is the
 * day before.
 */
export const typedDay = (value: string | null | undefined) =>
  value?.replace(/T00:00(:00(\.0+)?)?(Z|\+00:00)$/, '');

const two = (part: number) => String(part).padStart(2, '0');

/** The local day: "Mar 5, 2026", or "2026-03-05" when numeric. An unreadable date gives the empty text. */
export function formatDate(value: DateValue, numeric = false) {
  const date = readDate(value);
  if (!date) return '';
  if (numeric) return `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
  return date.toLocaleDateString('en-US', { year: 'numeric', month: 'short', day: 'numeric' });
}

const localeOf = (language: Language) => (language === 'zh' ? 'zh-CN' : 'en-US');

/** Day and time as the language writes them; without one, as the browser does. */
export const formatDateTime = (value: DateValue, language?: Language) =>
  readDate(value)?.toLocaleString(language && localeOf(language)) ?? '';

/** The day alone in numbers, as the language writes it: "1/31/2025", "2025/1/31". Without one, as the browser does. */
export const formatDay = (value: DateValue, language?: Language) =>
  readDate(value)?.toLocaleDateString(language && localeOf(language)) ?? '';

/** To the minute, and the same for everybody: "2025/01/31 14:05". */
export function formatMinute(value: DateValue) {
  const date = readDate(value);
  if (!date) return '';
  return `${formatDate(date, true).replaceAll('-', '/')} ${two(date.getHours())}:${two(date.getMinutes())}`;
}

/** The parts that are asked for, as the language writes them: `{ month: 'short', day: 'numeric' }`. */
export const formatParts = (value: DateValue, language: Language, parts: Intl.DateTimeFormatOptions) =>
  readDate(value)?.toLocaleString(localeOf(language), parts) ?? '';

/** Hour and minute as the language writes them. */
export const formatTimeOfDay = (value: DateValue, language: Language) =>
  readDate(value)?.toLocaleTimeString(localeOf(language), { hour: '2-digit', minute: '2-digit' }) ?? '';

/** The time of day to the second, as the device writes it. */
export const formatClockTime = (value: DateValue) =>
  readDate(value)?.toLocaleTimeString([], { hour: '2-digit', minute: '2-digit', second: '2-digit' }) ?? '';

/** Made once, since a long list writes thousands of times, and not before it is needed: that takes a phone 25 ms. */
const momentFormats: { [language in Language]?: Intl.DateTimeFormat } = {};
const momentFormat = (language: Language) =>
  new Intl.DateTimeFormat(language === 'zh' ? 'zh-CN' : 'en-GB', { dateStyle: 'medium', timeStyle: 'short' });

/** Day and time to the minute: "5 Mar 2026, 14:30". An unreadable date gives the empty text. */
export function formatMoment(value: DateValue, language: Language) {
  const date = readDate(value);
  if (!date) return '';
  momentFormats[language] ??= momentFormat(language);
  return momentFormats[language].format(date);
}

const MINUTE = 60_000;

/** How long ago something was, in whole steps. From a week on the date says more; a time ahead counts as now. */
export function elapsedSteps(value: DateValue, now: number) {
  const date = readDate(value);
  if (!date) return undefined;
  const minutes = Math.floor((now - date.getTime()) / MINUTE);
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  if (minutes < 1) return { unit: 'now', count: 0 } as const;
  if (hours < 1) return { unit: 'minutes', count: minutes } as const;
  if (days < 1) return { unit: 'hours', count: hours } as const;
  return days < 7 ? ({ unit: 'days', count: days } as const) : ({ unit: 'date', count: days } as const);
}
