import { createContext, useContext } from 'react';
import { useStore } from 'zustand';
import { useUiLanguage } from '../../core/session/language';
import { type Language, textIn } from '../../core/session/texts';
import type { ChatPage } from '../engine/chatPage';
import type { ChatPageState } from '../engine/pageState';

export const ChatPageContext = createContext<ChatPage | null>(null);

export function useChatPage(): ChatPage {
  const page = useContext(ChatPageContext);
  if (!page) throw new Error('The chat page is not open here.');
  return page;
}

export const usePageState = <T>(select: (state: ChatPageState) => T): T =>
  useStore(useChatPage().store, select);

/** The record of the open space, as the list of spaces has it. */
export const useSpaceRecord = () =>
  usePageState(({ spaces, conversation }) => spaces.find(({ id }) => id === conversation?.spaceId));

/** The language of the open space; without one, the user's own. */
export function useChatPageLanguage(): Language {
  const own = useUiLanguage();
  return usePageState(({ conversation, language }) => (conversation ? language : own));
}

export const useChatPageText = () => textIn(useChatPageLanguage());
