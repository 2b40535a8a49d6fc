/*
 * Loads the user's notifications page by page and turns the records into what the page shows:
 * filtered rows, groups by day and ages in words. useNotifications runs two queries whose keys
 * both begin with notificationsKey, so rows and unread count can be refreshed together through
 * that one key. The other exported functions work on what they are given, clock and language
 * included, and keep no state.
 */
import { useQuery } from '@tanstack/react-query';
import { logFailure } from '../../core/api/logFailure';
import { notificationAPI } from '../../core/api/services';
import { recordsIn, withoutNulls } from '../../core/records';
import { type Language, textIn } from '../../core/session/texts';
import { usePages } from '../../core/ui/lists/usePages';
import { elapsedSteps, formatDate } from '../../core/ui/texts/dates';

/** Something that the server has told the user. */
export interface NotificationRecord {
  id: number | string;
  type?: string;
  title?: string;
  message?: string;
  isRead?: boolean;
  createdAt?: string;
  /** Where it leads. */
  actionUrl?: string;
}

interface NotificationPage {
  notifications?: NotificationRecord[];
  total?: number;
  unreadCount?: number;
}

const PAGE_SIZE = 20;

/**
 * Pages count from 1, so page 3 skips (3 - 1) * 20 = 40 rows. The two counts fall back to 0 when
 * the answer lacks them.
 */
async function loadPage(page: number) {
  const { data } = await notificationAPI
    .getNotifications<NotificationPage | null>({ limit: PAGE_SIZE, offset: (page - 1) * PAGE_SIZE })
    .catch(logFailure('Loading the notifications failed:'));
  const { notifications, total = 0, unreadCount = 0 } = withoutNulls(data) ?? {};
  return { rows: recordsIn<NotificationRecord>(notifications), total, unreadCount };
}

async function loadUnreadCount() {
  const { data } = await notificationAPI
    .getUnreadCount<{ unreadCount?: number } | null>()
    .catch(logFailure('Loading the number of unread notifications failed:'));
  return data?.unreadCount ?? 0;
}

export const notificationsKey = ['notifications'];

/** The user's notifications, page by page, and how many of all are unread. */
export function useNotifications() {
  const pages = usePages({ queryKey: [...notificationsKey, 'page'], size: PAGE_SIZE, load: loadPage });
  // The page number is part of the key, so turning a page asks for the count again.
  const count = useQuery({ queryKey: [...notificationsKey, 'unread', pages.page], queryFn: loadUnreadCount });
  // The separate count wins once it has loaded. Until then, or when it fails, the count that came
  // with the page stands in, and 0 before either is there.
  return { ...pages, unread: (count.isSuccess ? count.data : pages.shown?.unreadCount) ?? 0 };
}

export type NotificationFilter = 'all' | 'unread' | 'read';

/**
 * A record without isRead counts as unread, in line with the dot that its row then shows.
 */
export const filterNotifications = (rows: readonly NotificationRecord[], filter: NotificationFilter) =>
  rows.filter(({ isRead = false }) => filter === 'all' || isRead === (filter === 'read'));

const dateOf = (createdAt: NotificationRecord['createdAt'], language: Language) =>
  formatDate(createdAt, language === 'zh');

interface Day {
  key: string;
  label: string;
  rows: NotificationRecord[];
}

/** Neighbours of one day stand together, in the order of the server. */
export function groupByDay(rows: readonly NotificationRecord[], now: number, language: Language) {
  const t = textIn(language);
  const days: Day[] = [];
  const labels = {
    [formatDate(now - 86_400_000, true)]: t('Yesterday', '昨天'),
    [formatDate(now, true)]: t('Today', '今天'),
  };
  for (const row of rows) {
    // The key is in the Chinese form whatever the language, such as 2026-03-05, so that it matches
    // the keys of labels above.
    const key = formatDate(row.createdAt, true);
    const last = days.at(-1);
    if (last?.key === key) last.rows.push(row);
    else days.push({ key, label: labels[key] ?? dateOf(row.createdAt, language), rows: [row] });
  }
  return days;
}

/** How old a notification is: "5 min ago", and from a week on its date. */
export function ageOf({ createdAt }: NotificationRecord, now: number, language: Language) {
  const t = textIn(language);
  // A time that cannot be read, such as "soon", yields no steps and takes the date branch, whose
  // text then comes out empty.
  const { unit, count } = elapsedSteps(createdAt, now) ?? { unit: 'date', count: 0 };
  const texts = {
    now: t('Just now', '刚刚'),
    minutes: t(`${count} min ago`, `${count} 分钟前`),
    hours: t(`${count} h ago`, `${count} 小时前`),
    days: t(`${count} d ago`, `${count} 天前`),
    date: dateOf(createdAt, language),
  };
  return texts[unit];
}
