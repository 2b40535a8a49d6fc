import { channelSettingsKey } from '../../chat/channel/channelSettings';
import { useChatPage } from '../../chat/channel/chatPageContext';
import type { ChannelKeyIssue } from '../../chat/engine/pageState';
import { useOpenChat } from '../../chat/view/openChat';
import { detailOf } from '../../core/api/errors';
import { useLeaveGuard } from '../../core/ui/controls/leaveGuards';
import { useAction } from '../../core/ui/controls/useAction';
import { notify } from '../../core/ui/dialogs/notify';

/**
 * An action that gives the channel a new key. The key shows once, in its own space, and `onKey` makes room for it; the
 * settings are read again in any case, since the server may have changed the key before its answer was lost.
 */
export function useKeyIssue(
  issue: (teamId: string) => Promise<ChannelKeyIssue>,
  failure: string,
  onKey?: () => void,
) {
  const page = useChatPage();
  const { teamId } = useOpenChat().channel;
  const action = useAction(
    async () => {
      page.showKey(teamId, await issue(teamId));
      onKey?.();
    },
    {
      failure: (error) => `${failure}: ${detailOf(error)}`,
      report: notify,
      reloads: [channelSettingsKey(teamId)],
    },
  );
  useLeaveGuard(action.isSending);
  return action;
}
