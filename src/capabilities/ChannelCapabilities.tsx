import { useOpenChat } from '../chat/view/openChat';
import { PacCapabilityPanel } from './PacCapabilityPanel';

/** The panel as a part of the open channel's settings: its quotas, or the owner's accounts. */
export function ChannelCapabilities({ category, focus }: { category: string; focus: string | undefined }) {
  const { teamId, language } = useOpenChat().channel;
  return (
    <PacCapabilityPanel
      key={category}
      teamId={teamId}
      language={language}
      embedded
      view={category === 'accounts' ? 'connections' : 'capabilities'}
      focusReset={focus !== undefined}
      focusAccount={focus}
    />
  );
}
