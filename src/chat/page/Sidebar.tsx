/*
 * Draws the navigation column of the chat page, and the same content again as a modal drawer while
 * sidebarOpen is set. The content depends on the space: a private one gets the registered
 * assistant panel, and its owner a summary below, while other spaces get a plain portrait with a
 * name. Closing goes through the page's store, which then unmounts the drawer.
 */
import { ArrowLeft, X } from 'lucide-react';
import { textIn } from '../../core/session/language';
import { IconButton } from '../../core/ui/Button';
import { ScreenLink } from '../../core/ui/ScreenLink';
import { useFocusTrap } from '../../core/ui/useFocusTrap';
import type { TeamGroup } from '../model/records';
import { isPrivateAgentTeam, spaceDisplayName } from '../model/spaces';
import { useChatPage, usePageState } from './chatPageContext';
import { panels } from './panels';

/** The column beside the conversation; on narrow screens a drawer that the menu button opens. */
export function Sidebar({ space }: { space?: TeamGroup }) {
  // The column is hidden on narrow screens by CSS alone and stays mounted. With the drawer open
  // there are thus two copies of the content, each with its own component state.
  const isOpen = usePageState((state) => state.sidebarOpen);
  return (
    <>
      <aside className="kovalo-chat-sidebar hidden w-60 shrink-0 flex-col border-r border-kv-line bg-kv-soft md:flex lg:w-64 xl:w-[280px]">
        <SidebarContent space={space} />
      </aside>
      {isOpen && <Drawer space={space} />}
    </>
  );
}

/**
 * Mounted only while open, so the focus trap starts and ends with it. Escape, the veil and the
 * close button all use the same close function.
 */
function Drawer({ space }: { space: TeamGroup | undefined }) {
  const page = useChatPage();
  const t = textIn(usePageState((state) => state.language));
  // Only clears the flag in the store; the drawer goes away when Sidebar reads it again.
  const close = () => page.show({ sidebarOpen: false });
  const panel = useFocusTrap<HTMLDivElement>({ onEscape: close });
  return (
    <div className="fixed inset-0 z-40 md:hidden">
      <button
        type="button"
        tabIndex={-1}
        aria-label={t('Close', '关闭')}
        onClick={close}
        className="absolute inset-0 bg-kv-veil transition-opacity starting:opacity-0"
      />
      <div
        ref={panel}
        role="dialog"
        aria-modal="true"
        aria-label={t('My Weni', '我的 Weni')}
        tabIndex={-1}
        className="relative flex h-full w-72 flex-col bg-white shadow-kv-window outline-none transition-transform starting:-translate-x-full"
      >
        <SidebarContent space={space} onClose={close} />
      </div>
    </div>
  );
}

/**
 * Shared by the column and the drawer. Only the drawer passes onClose, and the close button is
 * drawn only when it is there, so the fixed column has none.
 */
function SidebarContent({ space, onClose }: { space: TeamGroup | undefined; onClose?: () => void }) {
  const t = textIn(usePageState((state) => state.language));
  // The check for a space comes first, so that no space at all counts as not private and the role
  // below is read only from a space that exists.
  const isPrivate = !!space && isPrivateAgentTeam(space);
  const Assistant = isPrivate ? panels.assistant : undefined;
  // A private space whose role isn't 'owner' keeps the assistant panel but gets no summary.
  const Summary = isPrivate && space.role === 'owner' ? panels.summary : undefined;
  return (
    <>
      <div className="flex h-14 shrink-0 items-center gap-1 px-3">
        <ScreenLink
          to="/my-weni"
          title={t('Back to My Weni', '返回我的 Weni')}
          aria-label={t('Back to My Weni', '返回我的 Weni')}
          className="flex size-10 items-center justify-center rounded-full text-kv-body hover:bg-kv-chip hover:text-kv-ink"
        >
          <ArrowLeft aria-hidden="true" className="size-5" />
        </ScreenLink>
        <h2 className="flex-1 px-1 text-[15px] font-semibold">{t('My Weni', '我的 Weni')}</h2>
        {onClose && (
          <IconButton label={t('Close', '关闭')} size={40} onClick={onClose}>
            <X aria-hidden="true" className="size-5" />
          </IconButton>
        )}
      </div>
      <div className="min-h-0 flex-1 overflow-y-auto px-4 pb-4">
        {Assistant ? <Assistant /> : <Portrait space={space} />}
      </div>
      {Summary && <Summary />}
    </>
  );
}

/**
 * Stands in when there is no space, when the space isn't private, or when no assistant panel is
 * registered. The picture is the same in each case; only the name below it changes.
 */
function Portrait({ space }: { space: TeamGroup | undefined }) {
  const t = textIn(usePageState((state) => state.language));
  return (
    <div className="flex flex-col items-center gap-4 pt-8 text-center">
      <img
        src="/kovalo/weni-default-portrait.png"
        alt="Weni"
        width={144}
        height={144}
        className="size-36 rounded-full object-cover"
      />
      <p className="max-w-full text-[17px] font-semibold tracking-tight wrap-anywhere">
        {space ? spaceDisplayName(space) : t('No space selected', '暂无空间')}
      </p>
    </div>
  );
}
