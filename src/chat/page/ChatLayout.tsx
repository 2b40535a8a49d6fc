/*
 * Chooses what the chat page shows: a loading view, an open space, or the sidebar with a notice
 * when there is none. For an open space it joins the conversation, the channel and parts of the
 * page's state into one context, from which the views below read.
 */
import { useEffect, useMemo } from 'react';
import type { Conversation } from '../engine/openConversation';
import type { TeamGroup } from '../model/records';
import { type OpenChat, OpenChatContext } from '../view/openChat';
import { ChatColumn } from './ChatColumn';
import { ChatLoading } from './ChatLoading';
import { useChatPage, usePageState } from './chatPageContext';
import { Moderation } from './Moderation';
import { NoSpace } from './NoSpace';
import { PageDialogs } from './PageDialogs';
import { Sidebar } from './Sidebar';
import { SidePanelPlace } from './SidePanelPlace';
import { opensDetails } from './sidePanels';
import { useChannel } from './useChannel';
import { useOpenSpace } from './useOpenSpace';

export function ChatLayout() {
  const { space, conversation } = useOpenSpace();
  const isLoading = usePageState((state) => state.phase === 'loading');
  // Stands after both hooks, because React needs the same hooks in the same order on every render.
  if (isLoading) return <ChatLoading />;
  return (
    <div className="kovalo-chat-layout relative flex h-full bg-white">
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
  // Kept while its parts are the same: a new object would draw every reader of the context again.
  const chat = useMemo<OpenChat>(() => {
    const { connection, user, unfolded } = page;
    return { conversation, connection, channel, user, unfolded };
  }, [page, conversation, channel]);
  useEffect(() => page.setLanguage(channel.language), [page, channel.language]);
  // The effect depends on this yes or no and not on the space, so a new space object with the same
  // answer doesn't open the panel again.
  const showsDetails = opensDetails(space);
  useEffect(() => {
    if (showsDetails) page.show({ sidePanel: 'task' });
  }, [page, showsDetails]);

  return (
    <OpenChatContext value={chat}>
      <Sidebar space={space} />
      <ChatColumn space={space} />
      <SidePanelPlace space={space} />
      <PageDialogs />
    </OpenChatContext>
  );
}
