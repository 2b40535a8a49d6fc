import { createStore } from 'zustand/vanilla';
import { onAppResume } from '../../core/realtime/events';
import { type Language, textIn } from '../../core/session/texts';
import type { ChatUser, TeamGroup } from '../model/records';
import { spaceDisplayName } from '../model/spaces';
import { type Api, apiOf } from './api';
import { createConnection, type LiveSocket } from './connection';
import type { ConversationHost } from './engine';
import { rereadMessages } from './history';
import { openConversation } from './openConversation';
import { type ChannelKeyIssue, type ChatPageState, newPage, nothingOpen, type PageView } from './pageState';
import { createSpaceList } from './spaceList';
import { unsentOf } from './unsent';

export type ChatPage = ReturnType<typeof openChatPage>;

type PageOptions = {
  api: Api;
  /** The way to the server for files. */
  files: Api;
  socket: LiveSocket;
  user: ChatUser;
  tell: (text: string) => void;
};

let latestList: ReturnType<typeof createSpaceList>;

/** The chat page without its looks: the user's spaces, the one that is open, and what stands around it. */
export function openChatPage({ socket, user, tell, ...ways }: PageOptions) {
  const [api, files] = [apiOf(user.userId, ways.api), apiOf(user.userId, ways.files)];
  const store = createStore<ChatPageState>(() => newPage);
  const connection = createConnection(socket, user.userId);
  const list = createSpaceList({ api, connection, user, store });
  latestList = list;
  /** That of this page and, when the user has left it since, that of the page where they are now. */
  const lists = () => [...new Set([list, latestList])];
  const unsent = unsentOf(user.userId);

  const openIn = (spaceId: string) => (unsent.open?.spaceId === spaceId ? unsent.open : undefined);

  const host: ConversationHost = {
    engineOf: openIn,
    texts: () => textIn(store.getState().language),
    tell,
    moderate: (notice, suspended) =>
      store.setState({ moderation: { notice, suspended: suspended || !!notice.autoSuspended } }),
  };

  let stopWatching = () => {};
  let hasNews = false;
  function closeSpace() {
    const { conversation } = store.getState();
    if (!conversation) return;
    stopWatching();
    // What arrived while the space was open has been read.
    if (hasNews) list.markRead(conversation.spaceId);
    conversation.close();
    store.setState({ conversation: undefined, ...nothingOpen });
    unsent.open = undefined;
  }

  const stops = [
    connection.on('moderation:warning', undefined, (notice) => host.moderate(notice, false)),
    connection.on('account:suspended', undefined, (notice) => host.moderate(notice, true)),
    onAppResume(() => store.getState().spaces.length || void list.load()),
  ];
  void list.load();

  return {
    store,
    connection,
    user,
    unfolded: new Map<string, boolean>(),

    /** Opens a space of the list; the one that is open stays as it is. */
    openSpace(spaceId: string) {
      const space = store.getState().spaces.find(({ id }) => id === spaceId);
      if (!space || openIn(spaceId)) return;
      const isFirst = !store.getState().conversation;
      const hasRefused = store.getState().conversation?.composer.store.getState().isRefused;
      closeSpace();
      // The user may be no member there any more. Read before, the list would have taken their text away.
      if (hasRefused) void list.load();
      connection.join([spaceId]);
      const writing = unsent.in(space, files);
      const conversation = openConversation(space, { api, connection, user, host, writing });
      unsent.open = conversation.engine;
      store.setState({ conversation });
      list.markRead(spaceId);
      hasNews = false;
      stopWatching = conversation.store.subscribe(({ messages }, before) => {
        if (messages.at(-1)?.id === before.messages.at(-1)?.id) return;
        hasNews ||= before.phase === 'ready';
        // The first messages of the page are no newer than its list.
        if (hasNews || !isFirst) list.scheduleRefresh();
      });
    },
    togglePin: list.togglePin,
    /** Tells whether they could be read. */
    reloadSpaces: async () => (await Promise.all(lists().map((one) => one.load()))).every(Boolean),
    changeSpace: (spaceId: string, changes: Partial<TeamGroup>) =>
      lists().forEach((one) => void one.change(spaceId, changes)),
    /** Empties the chat of a space as soon as the server has. Without an answer it shows what the server still holds. */
    async clearChat(spaceId: string, request: Promise<unknown>) {
      try {
        await request;
        openIn(spaceId)?.dispatch({ type: 'cleared' });
      } finally {
        const engine = openIn(spaceId);
        if (engine) void rereadMessages(engine);
      }
    },
    /** Opens and closes what stands around the conversation. */
    show: (view: Partial<PageView>) => store.setState(view),
    openSettings(category: string, focus?: string) {
      store.setState({ settings: { category, ...(focus && { focus }) }, sidebarOpen: false });
      if (category !== 'connection') store.setState({ issuedKey: undefined });
    },
    /** A key that was issued for a space; it shows only there, and the old one is dead already. */
    showKey(spaceId: string, issuedKey: ChannelKeyIssue) {
      const { conversation, spaces, language } = store.getState();
      if (conversation?.spaceId === spaceId) {
        store.setState({ issuedKey, settings: { category: 'connection' } });
        return;
      }
      const space = spaces.find(({ id }) => id === spaceId);
      const name = space ? spaceDisplayName(space) : '';
      tell(
        textIn(language)(
          `${name} has a new key, which was not shown because you had left. Regenerate it to get one to copy.`,
          `“${name}”已有新密钥，但因你已离开而未能显示。请重新生成一个以便复制。`,
        ),
      );
    },
    setLanguage: (language: Language) => store.setState({ language }),
    dismissModeration: () => store.setState({ moderation: undefined }),

    close() {
      closeSpace();
      for (const stop of stops) stop();
      list.stop();
      connection.close();
    },
  };
}
