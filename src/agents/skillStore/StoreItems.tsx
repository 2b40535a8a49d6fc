/*
 * Draws a list of store items, each with its badges, summary and one action. The action follows
 * from the item itself, the installed record and the check now running: an Installed badge, an
 * idle Installing button, or the button that calls `onPrepare`. Nothing is kept here, so a row
 * changes as soon as the shared record does.
 */
import { useChatText, useOpenChat } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { Button } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import {
  type InstalledSkillsState,
  originKey,
  pendingInstalls,
  registryFacts,
  type SkillOrigin,
  type SkillStoreItem,
} from './skills';

export interface StoreShelf {
  /**
   * Undefined until the record has been read; until then only the item's own `installed` flag can
   * mark it as installed.
   */
  installed: InstalledSkillsState | undefined;
  /** What is being looked through; no other can be, meanwhile. */
  preparing: SkillOrigin | undefined;
  /**
   * Starts the check, not the install, which is confirmed afterwards in `SkillCheck`.
   */
  onPrepare: (item: SkillStoreItem) => void;
}

/** Skills that can be looked through and then installed. */
export function StoreItems({ items, ...shelf }: StoreShelf & { items: readonly SkillStoreItem[] }) {
  return (
    <ul className="divide-y divide-kv-hair">
      {drawEach(items, (item) => (
        <StoreItem key={`${item.source} ${originKey(item)}`} item={item} {...shelf} />
      ))}
    </ul>
  );
}

function StoreItem({ item, ...shelf }: StoreShelf & { item: SkillStoreItem }) {
  const t = useChatText();
  const { language } = useOpenChat().channel;
  // With no Chinese summary the other one serves for both languages, and with neither the line is
  // empty.
  const { name, summary = '', summaryZh, source, official, reviewed, suspicious } = item;
  return (
    <li className="flex flex-wrap items-center justify-between gap-x-4 gap-y-2.5 py-3.5">
      <div className="min-w-0 flex-[1_1_16rem]">
        <p className="flex flex-wrap items-center gap-x-2 gap-y-1 font-medium">
          <span className="wrap-anywhere">{name}</span>
          {official && <Badge tone="info">{t('Official', '官方')}</Badge>}
          {reviewed && <Badge tone="ok">{t('Kovalo reviewed', 'Kovalo 已审核')}</Badge>}
          {suspicious && <Badge tone="warn">{t('Flagged by ClawHub', 'ClawHub 标记可疑')}</Badge>}
        </p>
        <p className="mt-1 max-w-[75ch] break-words text-kv-body">{t(summary, summaryZh || summary)}</p>
        {source === 'clawhub' && (
          <p className="mt-1 text-[13px] wrap-anywhere text-kv-muted">{registryFacts(item, language, t)}</p>
        )}
      </div>
      <ItemAction item={item} {...shelf} />
    </li>
  );
}

function ItemAction({ item, installed, preparing, onPrepare }: StoreShelf & { item: SkillStoreItem }) {
  const t = useChatText();
  // Compares the slug alone, so the source of the item plays no part in whether it counts as
  // installed or installing.
  const isThis = ({ slug }: { slug: string }) => slug === item.slug;
  // Tested before the pending installs, so a skill that is in the list reads Installed even while
  // an operation on it is running.
  if (item.installed || installed?.skills.some(isThis))
    return <Badge tone="ok">{t('Installed', '已安装')}</Badge>;
  // The buttons keep the keyboard while nothing can be done with them.
  if (pendingInstalls(installed).some(isThis)) {
    return (
      <Button variant="outline" size="sm" aria-disabled>
        {t('Installing…', '安装中…')}
      </Button>
    );
  }
  // An item that can't be installed is truly `disabled`. During a check the buttons are only
  // `aria-disabled` and still receive clicks, hence the test of `preparing` in the handler.
  // Origins are compared by `originKey`, since `preparing` may be another object than the item.
  return (
    <Button
      variant="outline"
      size="sm"
      loading={!!preparing && originKey(preparing) === originKey(item)}
      disabled={!item.installable}
      aria-disabled={!!preparing}
      onClick={() => !preparing && onPrepare(item)}
    >
      {item.installable ? t('Check & install', '检查并安装') : t('Not available', '不可安装')}
    </Button>
  );
}
