/*
 * Draws the bar over a private conversation: the drawer button on small screens, the space
 * switcher, the online pill, the registered tools and the owner's settings button. Its buttons
 * change nothing themselves but call the page object, and the page's store then makes the drawer
 * or the settings appear elsewhere. It needs both the chat page and an open chat above it, since
 * texts and ownership come from the open chat's channel.
 */
import { Menu, Settings } from 'lucide-react';
import { textIn } from '../../core/session/language';
import { IconButton } from '../../core/ui/Button';
import type { TeamGroup } from '../model/records';
import { withLiveFields } from '../model/spaces';
import { useOpenChat } from '../view/openChat';
import { useChatPage, usePageState } from './chatPageContext';
import { OnlinePill } from './OnlineMark';
import { panels } from './panels';
import { SpaceSwitcher } from './SpaceSwitcher';

/** Above the conversation with the assistant. */
export function PrivateHeader({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  const { isOwner, language } = useOpenChat().channel;
  const t = textIn(language);
  // Picks this space's entry alone, so news about other spaces doesn't redraw the header. It may
  // be undefined; withLiveFields takes it together with the space.
  const live = usePageState((state) => state.live.get(space.id));
  return (
    <header className="flex min-h-14 shrink-0 items-center gap-2 border-b border-kv-line px-2 md:px-4">
      <IconButton
        label={t('AI profile & quota', 'AI 形象与能力')}
        size={40}
        onClick={() => page.show({ sidebarOpen: true })}
        className="md:hidden"
      >
        <Menu aria-hidden="true" className="size-5" />
      </IconButton>
      <SpaceSwitcher space={space} />
      <OnlinePill online={withLiveFields(space, live).agentOnline} t={t} />
      <div className="flex-1" />
      {panels.tools.map((Tool, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the table of panels never changes
        <Tool key={index} />
      ))}
      {isOwner && panels.settings && (
        <IconButton
          label={t('Private channel settings', '私人群设置')}
          size={40}
          onClick={() => page.openSettings('overview')}
        >
          <Settings aria-hidden="true" className="size-5" />
        </IconButton>
      )}
    </header>
  );
}
