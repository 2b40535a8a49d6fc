/*
 * Hands the chat page down the tree and lets components subscribe to parts of its store. Both
 * hooks throw outside a provider, as the context starts as null.
 */
import { createContext, useContext } from 'react';
import { useStore } from 'zustand';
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
