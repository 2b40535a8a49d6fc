/*
 * Shows the upgrade dialog once the channel's computer is known, and nothing before that. Closing
 * it clears the page's dialog, and a changed plan loads the computers again. It has to be drawn
 * inside the open chat's context.
 */
import { reloadComputers } from '../../accounts/computers/computers';
import { PlanUpgradeDialog } from '../../accounts/computers/PlanUpgradeDialog';
import { useChatPage } from '../channel/chatPageContext';
import { useChannelComputer } from '../channel/useChannelComputer';
import { useOpenChat } from '../view/openChat';

/** Moves the assistant's computer to a larger plan. */
export function ComputerPlan() {
  const page = useChatPage();
  const { teamId, isComputerOwner, language } = useOpenChat().channel;
  const computer = useChannelComputer(teamId, isComputerOwner);
  return (
    computer && (
      <PlanUpgradeDialog
        item={computer}
        language={language}
        onClose={() => page.show({ dialog: undefined })}
        onChanged={reloadComputers}
      />
    )
  );
}
