/*
 * Draws the notification page: the totals, a filter, the lists by day and a pager.
 * useNotifications supplies the rows of the open page and the unread count; the rows are filtered,
 * then grouped by day, then drawn. Three actions mark one as read, mark all as read and delete,
 * and each names notificationsKey for reloading, so the lists are fetched again rather than edited
 * in place. The filter works on the rows of the open page, not on those of other pages.
 */
import { CheckCheck } from 'lucide-react';
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { reason } from '../../core/api/errors';
import { reload } from '../../core/api/queries';
import { serverTime } from '../../core/api/serverClock';
import { notificationAPI } from '../../core/api/services';
import { destination } from '../../core/links';
import { useLanguage, useText } from '../../core/session/language';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Card } from '../../core/ui/controls/Card';
import { ChoiceButtons } from '../../core/ui/controls/ChoiceButtons';
import { EmptyState } from '../../core/ui/controls/EmptyState';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { PageMain } from '../../core/ui/controls/PageMain';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';
import { Pager } from '../../core/ui/lists/Pager';
import { useLastKnown } from '../../core/ui/lists/useLastKnown';
import { LoadFailure } from '../../core/ui/loading/LoadFailure';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { LoadingPage } from '../../core/ui/loading/LoadingPage';
import { NotificationRow } from './NotificationRow';
import {
  filterNotifications,
  groupByDay,
  type NotificationFilter,
  type NotificationRecord,
  notificationsKey,
  useNotifications,
} from './notifications';

/** A page that loads cancels what the old one is sending: the mark of a read notification goes first. */
const SENDING_MS = 300;

/** What the server has told the user, by day. */
export function Notifications() {
  const t = useText();
  const { language } = useLanguage();
  const navigate = useNavigate();
  const [filter, setFilter] = useState<NotificationFilter>('all');
  // shown is undefined until a page has loaded, which the heading and the empty state tell apart
  // from a page without rows.
  const { page, pages, total = 0, shown, unread, error, refetch, turns } = useNotifications();

  const reading = useAction(({ id }: NotificationRecord) => notificationAPI.markAsRead(id), {
    failure: '',
    reloads: [notificationsKey],
  });
  const readingAll = useAction(() => notificationAPI.markAllAsRead(), {
    failure: (error) => reason(error, t('Unable to mark them as read. Please retry.', '标记失败，请重试。')),
    report: notify,
    reloads: [notificationsKey],
  });
  // One action serves the whole list, so while a deletion runs the delete buttons of all rows are
  // disabled. The reload afterwards also brings in the row that moves up from the next page.
  const deletion = useAction(({ id }: NotificationRecord) => notificationAPI.deleteNotification(id), {
    failure: (error) => reason(error, t('Unable to delete this. Please retry.', '删除失败，请重试。')),
    report: notify,
    reloads: [notificationsKey],
  });

  // Marks an unread notification without waiting for the answer, then leaves, so a slow or failed
  // mark does not hold the user back. A target inside the app without a "#" goes through the
  // router, which keeps the page and its running request alive. Any other target loads a page: an
  // unread record waits 300 ms first, while a read one has nothing to send and goes after 0.
  function open(record: NotificationRecord) {
    const target = destination(record.actionUrl);
    if (!target) return;
    if (!record.isRead) void reading.run(record);
    // Only a page that loads goes to the place that is named after the "#".
    if (target.isInside && !target.address.includes('#')) navigate(target.address);
    else setTimeout(() => window.location.assign(target.address), record.isRead ? 0 : SENDING_MS);
  }

  // Later, only the list waits for its next page, or for another try.
  const hasOpened = useLastKnown(!turns.busy || undefined);
  // The value above is true when idle and undefined while busy, so once known it stays true and
  // later loads keep the page in place. This return stands after the hooks, as React needs the
  // same ones in each render.
  if (!hasOpened) return <LoadingPage>{t('Loading…', '正在加载…')}</LoadingPage>;

  // One reading serves both the day headings and the ages in the rows, so the two cannot disagree
  // within a drawing.
  const now = serverTime();
  // Filtering comes before grouping, so a day whose rows are all filtered out leaves no empty
  // heading behind.
  const days = groupByDay(filterNotifications(shown?.rows ?? [], filter), now, language);
  return (
    <PageMain className="flex max-w-3xl flex-col gap-5">
      <header>
        <h1>{t('Notifications', '通知')}</h1>
        <p className="min-h-6 text-kv-body">
          {shown && t(`${total} notifications · ${unread} unread`, `共 ${total} 条通知 · ${unread} 条未读`)}
        </p>
      </header>
      <div className="flex flex-wrap items-center justify-between gap-2">
        <ChoiceButtons
          label={t('Filter', '筛选')}
          options={[
            ['all', t('All', '全部')],
            ['unread', t(`Unread (${unread})`, `未读（${unread}）`)],
            ['read', t('Read', '已读')],
          ]}
          value={filter}
          onChange={(chosen) => {
            setFilter(chosen);
            // filter still holds the value of this drawing, as setFilter takes effect with the
            // next one. Choosing the current filter again therefore fetches nothing.
            if (chosen !== filter) void reload(notificationsKey);
          }}
        />
        {unread > 0 && (
          <Button
            variant="ghost"
            size="sm"
            loading={readingAll.busy}
            disabled={readingAll.busy}
            onClick={readingAll.run}
            className="-mx-3.5"
          >
            <CheckCheck aria-hidden="true" className="size-4" />
            {t('Mark all as read', '全部标为已读')}
          </Button>
        )}
      </div>
      {error && (
        <LoadFailure onRetry={refetch}>
          {t('Unable to load your notifications.', '暂时无法加载通知。')}
        </LoadFailure>
      )}
      <div
        aria-busy={turns.busy}
        className={mergeClasses('flex flex-col gap-5', turns.busy && 'opacity-60 transition-opacity')}
      >
        {days.length === 0 && (shown ? <NothingHere filter={filter} /> : !error && <LoadingLine />)}
        {drawEach(days, ({ label, rows }) => (
          <section key={rows[0]?.id} aria-label={label}>
            <h2 className="mb-2 text-sm font-medium tracking-normal text-kv-muted">{label}</h2>
            <Card as="ul" className="divide-y divide-kv-hair overflow-hidden p-0 sm:p-0">
              {drawEach(rows, (record) => (
                <NotificationRow
                  key={record.id}
                  record={record}
                  now={now}
                  onOpen={destination(record.actionUrl) && (() => open(record))}
                  onDelete={() => deletion.run(record)}
                  busy={deletion.busy}
                />
              ))}
            </Card>
          </section>
        ))}
      </div>
      {filter === 'all' && pages > 1 && (
        <Pager
          {...turns}
          toTop
          label={t('Pagination', '分页')}
          position={t(`Page ${page} of ${pages}`, `第 ${page} / ${pages} 页`)}
        />
      )}
    </PageMain>
  );
}

/**
 * Stands in for the list only once a page has loaded. Before that a loading line or the failure
 * takes its place, so a failed load is not mistaken for an empty list.
 */
function NothingHere({ filter }: { filter: NotificationFilter }) {
  const t = useText();
  const texts =
    filter === 'unread'
      ? {
          title: t('No unread notifications', '没有未读通知'),
          description: t('You are all caught up.', '所有通知都已读。'),
        }
      : {
          title: t('No notifications yet', '还没有通知'),
          description: t('We will let you know when something new arrives.', '有新消息时会通知你。'),
        };
  return (
    <Card>
      <EmptyState {...texts} />
    </Card>
  );
}
