import { createContext, useContext } from 'react';
import { type Text, textIn } from '../../core/session/texts';
import type { Connection } from '../engine/connection';
import type { Conversation } from '../engine/openConversation';
import type { ChannelContext } from '../model/channelContext';
import type { ChatUser } from '../model/records';

/** What everything in an open space works with. A new object draws all of it again: make it with `useMemo`. */
export type OpenChat = {
  conversation: Conversation;
  connection: Connection;
  channel: ChannelContext;
  user: ChatUser;
};

export const OpenChatContext = createContext<OpenChat | null>(null);

export function useOpenChat(): OpenChat {
  const chat = useContext(OpenChatContext);
  if (!chat) throw new Error('No space is open here.');
  return chat;
}

/** The texts of the open space, in its language. */
export const useChatText = (): Text => textIn(useOpenChat().channel.language);
