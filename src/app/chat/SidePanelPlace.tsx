/*
 * Draws the side panel that useSidePanel picks for the space. The tab is the key into both tables:
 * panels gives the component, sidePanels gives the title and width. The same content then goes
 * into an aside or a Modal, and both close through the page state.
 */
import { X } from 'lucide-react';
import { useChatPage } from '../../chat/channel/chatPageContext';
import type { TeamGroup } from '../../chat/model/records';
import { useIsNarrow } from '../../chat/view/useIsNarrow';
import { IconButton } from '../../core/ui/controls/Button';
import { Part } from '../../core/ui/controls/Part';
import { Modal } from '../../core/ui/dialogs/Dialog';
import { panels } from './panels';
import { sidePanels } from './sidePanels';
import { useSidePanel } from './useSidePanel';

/** The panel beside the conversation, with its title and the way out: a column, or a sheet on narrow screens. */
export function SidePanelPlace({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  const { tab, liesOver } = useSidePanel(space);
  const isNarrow = useIsNarrow();
  const Panel = tab && panels.side[tab];
  // Covers no tab as well as a tab for which no panel is registered, so the lookup in sidePanels
  // below has a tab.
  if (!Panel) return null;
  // The key remounts the content when the tab changes, so no state passes from one panel to the
  // next.
  const panel = (
    <Part key={tab}>
      <Panel />
    </Part>
  );
  const { title: titleOf, width } = sidePanels[tab];
  const title = titleOf(space, isNarrow);
  // A panel that lies over is closed through panelOpen and leaves sidePanel as it was; otherwise
  // the choice itself is cleared.
  const close = () => page.show(liesOver ? { panelOpen: false } : { sidePanel: undefined });
  if (!isNarrow) {
    return (
      <aside
        aria-label={title}
        style={{ width }}
        className="kovalo-chat-right flex shrink-0 flex-col border-l border-kv-line bg-white max-xl:absolute max-xl:inset-y-0 max-xl:right-0 max-xl:z-20 max-xl:w-[min(360px,calc(100%-48px))]! max-xl:shadow-kv-window"
      >
        <div className="flex h-14 shrink-0 items-center justify-between gap-2 pr-2 pl-5">
          <h2 className="text-[15px]">{title}</h2>
          <IconButton label="Close" size={40} onClick={close}>
            <X aria-hidden="true" className="size-5" />
          </IconButton>
        </div>
        <div className="min-h-0 flex-1 overflow-y-auto overscroll-contain px-5 pb-5">{panel}</div>
      </aside>
    );
  }
  return (
    <Modal title={title} closeLabel="Close" onClose={close}>
      {panel}
    </Modal>
  );
}
