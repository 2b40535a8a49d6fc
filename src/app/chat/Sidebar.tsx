/*
 * Lays out the sidebar once, in SidebarContent, and places it in a fixed column or in a Drawer.
 * The column is always there on wide screens; the drawer follows sidebarOpen in the page state,
 * which the menu buttons of the headers set. What fills it depends on the space: a private one
 * brings the registered assistant and summary panels, the others a portrait, and without a space
 * the list to choose from follows.
 */
import { ArrowLeft, X } from 'lucide-react';
import { useChatPage, useChatPageText, usePageState } from '../../chat/channel/chatPageContext';
import type { TeamGroup } from '../../chat/model/records';
import { isPrivateAgentTeam, spaceDisplayName } from '../../chat/model/spaces';
import { useIsNarrow } from '../../chat/view/useIsNarrow';
import { Boundary } from '../../core/ui/controls/Boundary';
import { IconButton } from '../../core/ui/controls/Button';
import { ScreenLink } from '../../core/ui/controls/ScreenLink';
import { Drawer } from '../../core/ui/dialogs/Drawer';
import { panels } from './panels';
import { SpaceList } from './SpaceList';

/** The column beside the conversation; on narrow screens a drawer that the menu button opens. */
export function Sidebar({ space }: { space?: TeamGroup }) {
  const page = useChatPage();
  const isOpen = usePageState((state) => state.sidebarOpen);
  const t = useChatPageText();
  // Only the drawer uses this; the wide column ignores sidebarOpen.
  const close = () => page.show({ sidebarOpen: false });
  // The hook runs on each render although it stands in a condition. Keep it ahead of any return,
  // or the order of hooks would change.
  if (!useIsNarrow()) {
    return (
      <aside className="kovalo-chat-sidebar flex w-60 shrink-0 flex-col border-r border-kv-line bg-kv-soft lg:w-64 xl:w-[280px]">
        <SidebarContent space={space} />
      </aside>
    );
  }
  return (
    isOpen && (
      <Drawer label={t('My Weni', '我的 Weni')} onClose={close} className="w-72">
        <SidebarContent space={space} onClose={close} />
      </Drawer>
    )
  );
}

/**
 * Only the drawer passes onClose, so the close button is missing from the fixed column.
 */
function SidebarContent({ space, onClose }: { space: TeamGroup | undefined; onClose?: () => void }) {
  const t = useChatPageText();
  // False without a space as well, which lets the lines below read the role without another check.
  const isPrivate = !!space && isPrivateAgentTeam(space);
  const Assistant = isPrivate ? panels.assistant : undefined;
  // The summary is for the owner alone. Another member of the same private space still gets the
  // assistant panel.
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
        <Boundary fallback={<Portrait space={space} />}>
          {Assistant ? <Assistant /> : <Portrait space={space} />}
        </Boundary>
        {!space && <SpaceList className="-mx-2 mt-6" />}
      </div>
      <Boundary>{Summary && <Summary />}</Boundary>
    </>
  );
}

/**
 * Serves both as the content for spaces without an assistant panel and as the fallback of the
 * Boundary around that panel.
 */
function Portrait({ space }: { space: TeamGroup | undefined }) {
  const t = useChatPageText();
  return (
    <div className="flex flex-col items-center gap-4 pt-8 text-center">
      <img
        src="/kovalo/weni-default-portrait.png"
        alt="Weni"
        width={144}
        height={144}
        className="size-36 rounded-full bg-kv-ai-bg object-cover"
      />
      <p className="max-w-full text-[17px] font-semibold tracking-tight wrap-anywhere">
        {space ? spaceDisplayName(space) : t('No space selected', '暂无空间')}
      </p>
    </div>
  );
}
