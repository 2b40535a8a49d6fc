/*
 * Places the chosen side panel next to the conversation. The tab wanted in the page state passes
 * through sidePanelOf, which can refuse it for this space, and the result picks both the component
 * and its title and width.
 */
import { Modal } from '../../core/ui/Dialog';
import type { TeamGroup } from '../model/records';
import { useIsNarrow } from '../view/useIsNarrow';
import { useChatPage, usePageState } from './chatPageContext';
import { panels } from './panels';
import { sidePanelOf, sidePanels } from './sidePanels';

/** The panel beside the conversation: a column, or a sheet on narrow screens. */
export function SidePanelPlace({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  // A private channel that still has 'members' wanted gets undefined here, and so no panel.
  const tab = sidePanelOf(
    space,
    usePageState((state) => state.sidePanel),
  );
  const isSheetOpen = usePageState((state) => state.panelOpen);
  const isNarrow = useIsNarrow();
  const Panel = tab && panels.side[tab];
  if (!Panel) return null;
  const { title, width } = sidePanels[tab];
  // The column ignores panelOpen; that flag counts for the sheet alone. Below the xl width the
  // column floats over the conversation, and its important width class beats the inline width.
  if (!isNarrow) {
    return (
      <aside
        aria-label={title}
        style={{ width }}
        className="kovalo-chat-right shrink-0 overflow-y-auto border-l border-kv-line bg-white max-xl:absolute max-xl:inset-y-0 max-xl:right-0 max-xl:z-20 max-xl:w-[min(360px,calc(100%-48px))]! max-xl:shadow-kv-window"
      >
        <Panel />
      </aside>
    );
  }
  return (
    isSheetOpen && (
      <Modal title={title} onClose={() => page.show({ panelOpen: false })}>
        <Panel />
      </Modal>
    )
  );
}
