import { useDialogLink } from '../chat/channel/places';
import { useOpenChat } from '../chat/view/openChat';
import { useChannelComputer } from './useChannelComputer';

/**
 * Opens the plans of the open channel. An AI computer has plans of its own, once the computer is known; until the
 * channel's kind is, nobody can say which.
 */
export function usePlanLink() {
  const { teamId, kind, isComputerOwner } = useOpenChat().channel;
  const computer = useChannelComputer(teamId, isComputerOwner);
  const computerPlan = useDialogLink('computer-plan');
  const memoryPlan = useDialogLink('memory-plan');
  if (kind === 'computer') return computer && computerPlan;
  return kind && memoryPlan;
}
