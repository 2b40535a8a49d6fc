/*
 * Draws one notification as a list item with its icon, title, badge, message, age and a delete
 * button. The record supplies the contents, while the parent supplies the clock and both
 * callbacks, so the row keeps no state and sends nothing itself. Whether onOpen is given decides
 * if the row reacts to clicks and if its title is a button.
 */
import { Trash2 } from 'lucide-react';
import { useLanguage, useText } from '../../core/session/language';
import { IconButton } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { mergeClasses } from '../../core/ui/controls/mergeClasses';
import { ageOf, type NotificationRecord } from './notifications';
import { typeOf } from './notificationTypes';

interface NotificationRowProps {
  record: NotificationRecord;
  /**
   * The moment in milliseconds that the age is measured from, handed in so that rows drawn
   * together can share it.
   */
  now: number;
  /** Nothing where the notification leads nowhere. */
  onOpen: (() => void) | undefined;
  onDelete: () => void;
  /** A notification is being deleted. */
  busy: boolean;
}

/**
 * The title button has no handler of its own: a click on it, or Enter or Space, which the browser
 * turns into a click, bubbles up to the list item and calls onOpen once. A second handler on the
 * button would make it run twice.
 */
export function NotificationRow({ record, now, onOpen, onDelete, busy }: NotificationRowProps) {
  const t = useText();
  const { language } = useLanguage();
  const { Icon, text, tone } = typeOf(record.type);
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the title is a button that does the same
    <li
      onClick={onOpen}
      className={mergeClasses('flex gap-3 p-4 sm:px-5', onOpen && 'group cursor-pointer hover:bg-kv-soft')}
    >
      <span className="relative flex size-10 shrink-0 items-center justify-center rounded-full bg-kv-chip text-kv-body">
        <Icon aria-hidden="true" className="size-5" />
        {!record.isRead && (
          <span
            role="img"
            aria-label={t('Unread', '未读')}
            className="absolute top-0 right-0 size-2.5 rounded-full bg-kv-accent ring-2 ring-white"
          />
        )}
      </span>
      <div className="min-w-0 flex-1">
        <div className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <h3
            className={mergeClasses(
              'text-[15px] tracking-normal wrap-anywhere',
              record.isRead ? 'font-medium' : 'font-bold',
            )}
          >
            {onOpen ? (
              <button
                type="button"
                className="text-left underline decoration-kv-line underline-offset-4 group-hover:decoration-current"
              >
                {record.title}
              </button>
            ) : (
              record.title
            )}
          </h3>
          <Badge tone={tone}>{t(...text)}</Badge>
        </div>
        <p className="mt-0.5 text-sm whitespace-pre-line wrap-anywhere text-kv-body">{record.message}</p>
        <p className="mt-1 text-[13px] text-kv-muted">{ageOf(record, now, language)}</p>
      </div>
      <IconButton
        label={t('Delete notification', '删除通知')}
        size={36}
        disabled={busy}
        onClick={(click) => {
          // Without this the click would bubble up to the list item and open the notification that
          // is being deleted.
          click.stopPropagation();
          onDelete();
        }}
      >
        <Trash2 aria-hidden="true" className="size-4" />
      </IconButton>
    </li>
  );
}
