import { useOpenChat } from '../../chat/view/openChat';
import { HelpersPanel } from './HelpersPanel';

/** The helpers as a part of the open channel's settings. */
export function ChannelHelpers() {
  const { teamId, language } = useOpenChat().channel;
  return <HelpersPanel teamId={teamId} language={language} />;
}
