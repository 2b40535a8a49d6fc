import { usePageState } from '../../chat/channel/chatPageContext';
import type { TeamGroup } from '../../chat/model/records';
import { useOpenChat } from '../../chat/view/openChat';
import { Boundary } from '../../core/ui/controls/Boundary';
import { ChannelSettings } from './ChannelSettings';
import { panels } from './panels';

/** What is open over the page, if anything: the settings, and a dialog above them. */
export function PageDialogs({ space }: { space: TeamGroup }) {
  const dialog = usePageState((state) => state.dialog);
  const { isPrivate, isOwner } = useOpenChat().channel;
  const Dialog = dialog && panels.dialogs[dialog];
  return (
    <>
      {isPrivate && isOwner && <ChannelSettings space={space} />}
      <Boundary key={dialog}>{Dialog && <Dialog />}</Boundary>
    </>
  );
}
