import { Brain, BriefcaseBusiness, ListTodo, type LucideIcon, UserPlus, Users } from 'lucide-react';
import type { ChatDialog, SidePanel } from '../../chat/model/pageNames';
import type { TeamGroup } from '../../chat/model/records';
import { isPrivateAgentTeam } from '../../chat/model/spaces';
import { featureFlags } from '../../core/features';

type SideButton = {
  /** A panel beside the conversation, or a dialog over it. */
  opens: { tab: SidePanel } | { dialog: ChatDialog };
  title: string;
  icon: LucideIcon;
  fits: (space: TeamGroup) => boolean;
};

const always = () => true;
export const isTaskSpace = (space: TeamGroup) => featureFlags.taskMarketplace && !!space.taskId;
const isHireSpace = (space: TeamGroup) => featureFlags.skillMarketplace && space.hireSource === 'hire';

/** The buttons in the header of a group. */
export const sideButtons: readonly SideButton[] = [
  { opens: { tab: 'members' }, title: 'Members', icon: Users, fits: always },
  { opens: { dialog: 'invite' }, title: 'Invite', icon: UserPlus, fits: always },
  { opens: { tab: 'memory' }, title: 'Memory', icon: Brain, fits: always },
  { opens: { tab: 'task' }, title: 'Task details', icon: ListTodo, fits: isTaskSpace },
  { opens: { tab: 'task' }, title: 'Skill hire details', icon: BriefcaseBusiness, fits: isHireSpace },
];

interface SidePanelPlan {
  /** The heading, in the column beside the conversation or in a sheet over it. */
  title: (space: TeamGroup, isSheet: boolean) => string;
  width: number;
}

export const sidePanels: Record<SidePanel, SidePanelPlan> = {
  members: { title: () => 'Members', width: 288 },
  memory: { title: (_, isSheet) => (isSheet ? 'Team Memory' : '📚 Team Memory'), width: 420 },
  task: { title: (space) => (isTaskSpace(space) ? '📋 Task Details' : '🔧 Skill Hire'), width: 384 },
};

/** The panel that stands beside this space: a private channel has none of a group's. */
export function sidePanelOf(space: TeamGroup, wanted: SidePanel | undefined): SidePanel | undefined {
  if (wanted === 'task') return isTaskSpace(space) || isHireSpace(space) ? wanted : undefined;
  return isPrivateAgentTeam(space) ? undefined : wanted;
}

/** A space made for a task or a hire opens with its details. */
export const opensDetails = (space: TeamGroup) =>
  isHireSpace(space) || (featureFlags.taskMarketplace && (space.teamSource === 'task' || !!space.taskId));
