/*
 * Holds one chat page for the signed-in user and hands it down through a context. An effect opens
 * the page with its clients and socket, and the loading view stands until the state holds it.
 * Another user id, or leaving the screen, closes the page.
 */
import { useEffect, useState } from 'react';
import { ChatPageContext } from '../../chat/channel/chatPageContext';
import { type ChatPage, openChatPage } from '../../chat/engine/chatPage';
import { chatUserOf } from '../../chat/engine/chatUser';
import { fileClient, shellClient } from '../../core/api/clients';
import { openSocket } from '../../core/realtime/openSocket';
import { session, useSession } from '../../core/session/session';
import { userIdOf } from '../../core/session/user';
import { notify } from '../../core/ui/dialogs/notify';
import { ChatLayout } from './ChatLayout';
import { ChatLoading } from './ChatLoading';

/** The chat: the user's spaces, the open conversation and what stands around it. */
export function TeamChat() {
  // Selecting the id alone keeps the page and its socket when other details of the user change.
  const userId = useSession((state) => userIdOf(state.user));
  const [page, setPage] = useState<ChatPage>();

  // biome-ignore lint/correctness/useExhaustiveDependencies: another user gets a page of their own
  useEffect(() => {
    const { user } = session.getState();
    if (!user) return;
    const opened = openChatPage({
      api: shellClient,
      files: fileClient,
      socket: openSocket(),
      user: chatUserOf(user),
      tell: (text) => notify(text, 'error'),
    });
    setPage(opened);
    return () => {
      // Cleared first, so that nothing is drawn from a closed page.
      setPage(undefined);
      opened.close();
    };
  }, [userId]);

  if (!page) return <ChatLoading />;
  return (
    <ChatPageContext value={page}>
      <ChatLayout />
    </ChatPageContext>
  );
}
