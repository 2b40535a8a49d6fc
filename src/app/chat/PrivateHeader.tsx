/*
 * Builds the bar above the private conversation from page state, live status and registered tools.
 * The menu button opens the sidebar drawer through page state, and SpaceSwitcher swaps the open
 * space. The tools come from panels, so this bar doesn't need to know them.
 */
import { Menu, Settings } from 'lucide-react';
import { useChatPage, usePageState } from '../../chat/channel/chatPageContext';
import { useSettingsLink } from '../../chat/channel/places';
import type { TeamGroup } from '../../chat/model/records';
import { withLiveFields } from '../../chat/model/spaces';
import { useChatText } from '../../chat/view/openChat';
import { drawEach } from '../../core/ui/controls/Boundary';
import { IconButton } from '../../core/ui/controls/Button';
import { Badge } from '../../core/ui/controls/Card';
import { panels } from './panels';
import { SpaceSwitcher } from './SpaceSwitcher';

/** Above the conversation with the assistant. */
export function PrivateHeader({ space }: { space: TeamGroup }) {
  const page = useChatPage();
  // This can come back empty, and the settings button is then left out.
  const openSettings = useSettingsLink('overview');
  const t = useChatText();
  // The live map may hold no entry for this space, so this can be undefined.
  const live = usePageState((state) => state.live.get(space.id));
  // Three outcomes: undefined draws no badge at all, true draws Online, false draws Offline. A
  // plain truth test would show an unknown status as Offline.
  const online = withLiveFields(space, live).agentOnline;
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
      {online !== undefined && (
        <Badge dot tone={online ? 'ok' : 'neutral'} className="shrink-0">
          {online ? t('Online', '在线') : t('Offline', '离线')}
        </Badge>
      )}
      <div className="flex-1" />
      {drawEach(panels.tools, (Tool) => (
        <Tool />
      ))}
      {openSettings && (
        <IconButton
          label={t('Private channel settings', '私人群设置')}
          size={40}
          onClick={() => openSettings()}
        >
          <Settings aria-hidden="true" className="size-5" />
        </IconButton>
      )}
    </header>
  );
}
