import { useMemo } from 'react';
import { useStore } from 'zustand';
import { once } from '../src/chat/model/lists';
import type { TeamMessage } from '../src/chat/model/records';
import { MessageList as List } from '../src/chat/view/list/MessageList';
import type { RowSource } from '../src/chat/view/list/rowViews';
import { useOpenChat } from '../src/chat/view/openChat';

const rowsOf = once(({ id }: TeamMessage) => [{ kind: 'measured', key: `measured-${id}` }]);

/** A panel as busy as they come: a row after every tenth message, worked out anew whenever a message changes. */
const panel: RowSource = {
  useRows() {
    const messages = useStore(useOpenChat().conversation.store, (state) => state.messages);
    return useMemo(() => {
      const marked = messages.filter(({ id }) => Number(id) % 10 === 0);
      return { after: new Map(marked.map((message) => [message.id, rowsOf(message)])) };
    }, [messages]);
  },
  views: { measured: () => <p className="pt-3 pl-[42px] text-sm">Something that a panel adds</p> },
};

/** The message list as `measure:chat` sees it. */
export const MessageList: typeof List = ({ sources = [], ...rest }) => {
  const all = useMemo(() => [...sources, panel], [sources]);
  return <List {...rest} sources={all} />;
};
