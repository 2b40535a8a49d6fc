/*
 * Connects the browser view to the open chat: it renders only for the computer's owner, and
 * closing it clears the page's dialog.
 */
import { AiBrowserView } from '../../capabilities/browser/AiBrowserView';
import { useChatPage } from '../../chat/channel/chatPageContext';
import { useOpenChat } from '../../chat/view/openChat';

/** Shows the browser of the assistant's computer. */
export function AiBrowser() {
  const page = useChatPage();
  const { teamId, isComputerOwner, language } = useOpenChat().channel;
  return (
    isComputerOwner && (
      <AiBrowserView teamId={teamId} language={language} onClose={() => page.show({ dialog: undefined })} />
    )
  );
}
