/*
 * Offers the plan upgrade for the computer behind the open channel. Nothing is drawn until that
 * computer is known, closing clears the dialog from the page state, and a changed plan makes the
 * list of computers load again.
 */
import { reloadComputers } from '../../accounts/computers/computers';
import { PlanUpgradeDialog } from '../../accounts/computers/PlanUpgradeDialog';
import { useChannelComputer } from '../../assistant/useChannelComputer';
import { useChatPage } from '../../chat/channel/chatPageContext';
import { useOpenChat } from '../../chat/view/openChat';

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
