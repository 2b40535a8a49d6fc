/*
 * Chooses between two panels that are loaded by dynamic import when needed, and hands the chosen
 * one the id of the open space and a way to close itself.
 */
import { useChatPage, useSpaceRecord } from '../../chat/channel/chatPageContext';
import { LoadingLine } from '../../core/ui/loading/LoadingLine';
import { onDemand } from '../../core/ui/loading/onDemand';
import { isTaskSpace } from './sidePanels';

const substitutes = { loading: () => <LoadingLine>Loading...</LoadingLine> };
const TaskTeamPanel = onDemand(
  () => import('../../market/tasks/TaskTeamPanel'),
  'TaskTeamPanel',
  substitutes,
);
const SkillHirePanel = onDemand(
  () => import('../../market/skills/SkillHirePanel'),
  'SkillHirePanel',
  substitutes,
);

/** What the space is about, where the platform made it for a task or for a hire. */
export function SpaceDetails() {
  const page = useChatPage();
  const space = useSpaceRecord();
  if (!space) return null;
  // There is no third case: whatever isn't a task space is treated as a hire.
  const Panel = isTaskSpace(space) ? TaskTeamPanel : SkillHirePanel;
  return <Panel teamId={space.id} onClose={() => page.show({ sidePanel: undefined, panelOpen: false })} />;
}
