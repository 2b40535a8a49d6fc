import { Modal } from '../../core/ui/Dialog';
import type { TeamGroup } from '../model/records';
import { useChatPage, usePageState } from './chatPageContext';
import { panels } from './panels';
import { sidePanelOf, sidePanels } from './sidePanels';

/** The panel beside the conversation: a column, or a sheet on narrow screens. */
export function SidePanelPlace({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  const tab = sidePanelOf(
    space,
    usePageState((state) => state.sidePanel),
  );
  const isSheetOpen = usePageState((state) => state.panelOpen);
  const Panel = tab && panels.side[tab];
  if (!Panel) return null;
  const { title, width } = sidePanels[tab];
  return (
    <>
      <aside
        aria-label={title}
        style={{ width }}
        className="kovalo-chat-right hidden shrink-0 overflow-y-auto border-l border-kv-line bg-white md:block md:max-xl:absolute md:max-xl:inset-y-0 md:max-xl:right-0 md:max-xl:z-20 md:max-xl:w-[min(360px,calc(100%-48px))]! md:max-xl:shadow-kv-window"
      >
        <Panel />
      </aside>
      {isSheetOpen && (
        <div className="md:hidden">
          <Modal title={title} onClose={() => page.show({ panelOpen: false })}>
            <Panel />
          </Modal>
        </div>
      )}
    </>
  );
}
