import { usePageState } from '../../chat/channel/chatPageContext';
import type { TeamGroup } from '../../chat/model/records';
import { useMediaQuery } from '../../core/ui/controls/useMediaQuery';
import { sidePanelOf } from './sidePanels';

/** The side panel that is shown. Where it has no room beside the conversation, it waits until it is asked for. */
export function useSidePanel(space: TeamGroup) {
  const wanted = usePageState((state) => state.sidePanel);
  const isOpen = usePageState((state) => state.panelOpen);
  const liesOver = useMediaQuery('(width < 80rem)');
  return { tab: liesOver && !isOpen ? undefined : sidePanelOf(space, wanted), liesOver };
}
