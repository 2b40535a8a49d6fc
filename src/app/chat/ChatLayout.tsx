/*
 * Lays out the chat page: a loading screen first, then either the open space or a sidebar with a
 * notice that there is none. An open space builds the values that its parts share, namely the
 * conversation with its channel, the unfolded items and the places that can be linked to, and
 * provides them to sidebar, column, side panel and dialogs. It is keyed by the id of the space, so
 * a change of space discards all local state and runs the effects again.
 */
import { useEffect, useMemo } from 'react';
import { useChatPage, usePageState } from '../../chat/channel/chatPageContext';
import { type Places, PlacesContext } from '../../chat/channel/places';
import type { Conversation } from '../../chat/engine/openConversation';
import type { ChatDialog } from '../../chat/model/pageNames';
import type { TeamGroup } from '../../chat/model/records';
import { ImageGalleryProvider } from '../../chat/view/media/ImageGalleryProvider';
import { type OpenChat, OpenChatContext } from '../../chat/view/openChat';
import { UnfoldedContext } from '../../core/ui/controls/useUnfolded';
import { ChatColumn } from './ChatColumn';
import { ChatLoading } from './ChatLoading';
import { Moderation } from './Moderation';
import { NoSpace } from './NoSpace';
import { PageDialogs } from './PageDialogs';
import { panels } from './panels';
import { Sidebar } from './Sidebar';
import { SidePanelPlace } from './SidePanelPlace';
import { sectionsFor } from './settingsSections';
import { opensDetails } from './sidePanels';
import { useChannel } from './useChannel';
import { useOpenSpace } from './useOpenSpace';

export function ChatLayout() {
  const { space, conversation } = useOpenSpace();
  // Asked before the space is looked at, so that the notice of having no space does not appear
  // while the page is still loading.
  const isLoading = usePageState((state) => state.phase === 'loading');
  if (isLoading) return <ChatLoading />;
  return (
    <div className="kovalo-chat-layout relative flex h-full overflow-hidden bg-white">
      {space && conversation ? (
        <OpenSpace key={space.id} space={space} conversation={conversation} />
      ) : (
        <>
          <Sidebar />
          <NoSpace />
        </>
      )}
      <Moderation />
    </div>
  );
}

/** Everything that belongs to one space. It is made anew for each. */
function OpenSpace({ space, conversation }: { space: TeamGroup; conversation: Conversation }) {
  const page = useChatPage();
  const channel = useChannel(space, page.user);
  // The value keeps its identity until a part of it changes; a new object on each drawing would
  // redraw everything that reads this context.
  const chat = useMemo<OpenChat>(() => {
    const { connection, user } = page;
    return { conversation, connection, channel, user };
  }, [page, conversation, channel]);
  const places = useMemo((): Places => {
    // Only the owner of a private channel has settings to link to. For others the set is empty, so
    // links into the settings find no target.
    const hasSettings = channel.isPrivate && channel.isOwner;
    const settings = hasSettings ? sectionsFor(channel.kind).map(({ id }) => id) : [];
    // The keys of the registry decide which dialogs exist, so one that is not registered is not
    // offered as a link.
    const dialogs = Object.keys(panels.dialogs) as ChatDialog[];
    return { settings: new Set(settings), dialogs: new Set(dialogs) };
  }, [channel.isPrivate, channel.isOwner, channel.kind]);
  // The page lies above this component and outlives it, so the language is passed up after
  // drawing, and again when it changes.
  useEffect(() => page.setLanguage(channel.language), [page, channel.language]);
  const showsDetails = opensDetails(space);
  useEffect(() => {
    // Runs when the space is opened and whenever the answer turns true later. Turning false closes
    // nothing, and a panel chosen by hand stays until then.
    if (showsDetails) page.show({ sidePanel: 'task' });
  }, [page, showsDetails]);

  return (
    <OpenChatContext value={chat}>
      <UnfoldedContext value={page.unfolded}>
        <PlacesContext value={places}>
          <ImageGalleryProvider>
            <Sidebar space={space} />
            <ChatColumn space={space} />
            <SidePanelPlace space={space} />
            <PageDialogs space={space} />
          </ImageGalleryProvider>
        </PlacesContext>
      </UnfoldedContext>
    </OpenChatContext>
  );
}
