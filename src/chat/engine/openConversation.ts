import { createStore } from 'zustand/vanilla';
import { insertMention, type KeyPress, keyAction, pickSlashCommand } from '../model/composerInput';
import { conversationReducer, newConversation } from '../model/conversation';
import type { ConversationChange, ConversationState } from '../model/conversationState';
import { once } from '../model/lists';
import { type Outgoing, wentOut } from '../model/outgoing';
import type { ChatUser, TeamGroup, TeamMember, TeamMessage } from '../model/records';
import { findActiveOwnRun } from '../model/runs';
import type { SlashItem } from '../model/slashCommands';
import { isPrivateAgentTeam } from '../model/spaces';
import type { Api } from './api';
import { followConnection } from './catchUp';
import type { Connection } from './connection';
import { dictate } from './dictation';
import type { ConversationHost, Engine } from './engine';
import { createFiles } from './files';
import { followHistory, loadOlder } from './history';
import { followLiveEvents } from './liveEvents';
import { hideMessage, messageAsText, recallMessage } from './messageActions';
import { activeRun, drainQueue, sendQueuedNow } from './queue';
import { createRecorder } from './recorder';
import { cancelRun, followRuns } from './runFollower';
import { settleArrived, showSending } from './sender';
import { createSounds } from './sounds';
import { submit } from './submit';
import type { Writing } from './unsent';
import { markHeard } from './voicePlayed';
import { followVoiceReplies } from './voiceReplies';

export type Conversation = ReturnType<typeof openConversation>;

type ConversationOptions = {
  api: Api;
  connection: Connection;
  user: ChatUser;
  host: ConversationHost;
  /** What the user writes here; it was there before, and stays. */
  writing: Writing;
};

/** Everything about one open space: its state, what keeps it current, and what the user can do in it. */
export function openConversation(
  space: TeamGroup,
  { api, connection, user, host, writing }: ConversationOptions,
) {
  const spaceId = space.id;
  const isPrivate = isPrivateAgentTeam(space);
  const store = createStore<ConversationState>(() => newConversation(spaceId));
  const { composer, media, attachments } = writing;
  const ending = new AbortController();
  const dispatch = (change: ConversationChange) =>
    store.setState((state) => conversationReducer(state, { spaceId, ...change }), true);
  const files = createFiles(media, ending.signal);
  const sounds = createSounds({
    load: files.attachment,
    onStart: (attachmentId) => markHeard(engine, attachmentId),
  });
  const engine: Engine = {
    spaceId,
    isPrivate,
    user,
    api,
    media,
    sounds,
    connection,
    store,
    composer,
    dispatch,
    host,
    signal: ending.signal,
  };
  // What was on its way when the space was left still is.
  showSending(engine, composer.store.getState().sending);
  const stops = [
    followLiveEvents,
    followConnection,
    followRuns,
    followVoiceReplies,
    settleArrived,
    drainQueue,
    followHistory,
  ].map((follow) => follow(engine));
  const recorder = createRecorder({
    onStart: () => composer.setVoiceMode(true),
    onEnd: (recording) => void dictate(engine, recording),
  });

  // Asked with every letter that is typed, so each list is searched once.
  const hasActiveRun = once((messages: readonly TeamMessage[]) => !!findActiveOwnRun(messages, user.userId));
  const isRunning = ({ messages }: ConversationState) => hasActiveRun(messages);

  return {
    spaceId,
    store,
    composer,
    attachments,
    /** The media service, as far as it concerns this space. */
    media,
    /** The files that its messages show. */
    files,
    sounds,
    /** How far each video has been watched, in seconds. */
    watched: new Map<string, number>(),
    /** Takes speech, which becomes text in the box. */
    recorder,
    /** For the page alone; components call the commands below. */
    engine,
    /** For `useStore`: the assistant is at work for this user, so the composer queues. */
    isRunning,

    send: () => submit(engine),
    editQueued(message: Outgoing) {
      composer.edit(message);
      composer.focus();
    },
    removeQueued(message: Outgoing) {
      composer.unqueue(message);
      if (!wentOut(message)) attachments.clearAway(message.files);
    },
    sendNow: (message: Outgoing) => sendQueuedNow(engine, message),
    /** Stops what the assistant is doing for this user. */
    cancelRun() {
      const run = activeRun(engine);
      if (run) void cancelRun(engine, run.eventId);
    },
    loadOlder: () => loadOlder(engine),
    recall: (message: TeamMessage) => recallMessage(engine, message),
    hide: (message: TeamMessage) => hideMessage(engine, message),
    asText: (message: TeamMessage) => messageAsText(engine, message),
    dictate: (recording: File | undefined) => dictate(engine, recording),

    pick(item: SlashItem, caret: number) {
      const { text, menu } = composer.store.getState();
      composer.write(pickSlashCommand(text, caret, menu, item));
    },
    mention(member: TeamMember, caret: number) {
      composer.write(insertMention(composer.store.getState().text, caret, member));
    },

    /**
     * Handles a key of the text box. `entries` are those of the open list, `pick` takes one of them. True: the key
     * is done with, and the browser does nothing more about it.
     */
    press<Entry>(
      key: KeyPress,
      isTouch: boolean,
      entries: readonly Entry[],
      pick: (entry: Entry) => void,
    ): boolean {
      const { menu } = composer.store.getState();
      const situation = { menu, entries: entries.length, isRunning: isRunning(store.getState()), isTouch };
      const action = keyAction(key, situation);
      if (action.type === 'highlight') composer.highlight(action.index);
      if (action.type === 'close') composer.closeMenu();
      if (action.type === 'send') submit(engine);
      const entry = action.type === 'pick' ? entries[action.index] : undefined;
      if (entry) pick(entry);
      return action.type !== 'none';
    },

    close() {
      ending.abort();
      for (const stop of stops) stop();
      recorder.cancel();
      sounds.close();
      composer.leave();
    },
  };
}
