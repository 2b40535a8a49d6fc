import { Brain, BriefcaseBusiness, ListTodo, type LucideIcon, UserPlus, Users } from 'lucide-react';
import { featureFlags } from '../../core/features';
import type { SidePanel } from '../engine/pageState';
import type { TeamGroup } from '../model/records';
import { isPrivateAgentTeam } from '../model/spaces';

type SideButton = { tab: SidePanel; title: string; icon: LucideIcon; fits: (space: TeamGroup) => boolean };

const always = () => true;
const isTaskSpace = (space: TeamGroup) => featureFlags.taskMarketplace && !!space.taskId;
const isHireSpace = (space: TeamGroup) => featureFlags.skillMarketplace && space.hireSource === 'hire';

/** The buttons in the header of a group. */
export const sideButtons: readonly SideButton[] = [
  { tab: 'members', title: 'Members', icon: Users, fits: always },
  { tab: 'invite', title: 'Invite', icon: UserPlus, fits: always },
  { tab: 'memory', title: 'Memory', icon: Brain, fits: always },
  { tab: 'task', title: 'Task details', icon: ListTodo, fits: isTaskSpace },
  { tab: 'task', title: 'Skill hire details', icon: BriefcaseBusiness, fits: isHireSpace },
];

export const sidePanels: Record<SidePanel, { title: string; width: number }> = {
  members: { title: 'Members', width: 288 },
  invite: { title: 'Invite', width: 320 },
  memory: { title: 'Team Memory', width: 420 },
  task: { title: 'Details', width: 384 },
};

/** The panel that stands beside this space: a private channel has none of a group's. */
export function sidePanelOf(space: TeamGroup, wanted: SidePanel | undefined): SidePanel | undefined {
  if (wanted === 'task') return isTaskSpace(space) || isHireSpace(space) ? wanted : undefined;
  return isPrivateAgentTeam(space) ? undefined : wanted;
}

/** A space made for a task or a hire opens with its details. */
export const opensDetails = (space: TeamGroup) =>
  isHireSpace(space) || (featureFlags.taskMarketplace && (space.teamSource === 'task' || !!space.taskId));
