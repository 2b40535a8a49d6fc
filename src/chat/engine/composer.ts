import { createStore } from 'zustand/vanilla';
import { CLOSED, type ComposerMenu, insertText, menuFor, type TextChange } from '../model/composerInput';
import { filterIfChanged, mapIfChanged } from '../model/lists';
import type { ComposerAttachment } from '../model/media';
import {
  type Box,
  type Outgoing,
  placeToWrite,
  putBack,
  renamed,
  rewrite,
  takeOut,
  unchanged,
  wentOut,
} from '../model/outgoing';

type ComposerState = Box & {
  menu: ComposerMenu;
  /** The text box takes the focus and puts the caret there. Each wish is an object of its own. */
  focus?: { caret: number };
  /** Messages on their way, in the order in which they go. */
  sending: readonly Outgoing[];
  /** Messages that go out one by one as soon as the assistant is free. */
  queue: readonly Outgoing[];
  /** A message could not be sent: what is queued waits until one gets through. */
  queueRests: boolean;
  /** Speech is being recorded: the text box is out of sight and keeps its text. */
  voiceMode: boolean;
  /** An input method is putting a word together, which breaks when the text changes. */
  isComposing: boolean;
  /** What came of the last dictation, for a moment. */
  notice: string;
  /** Something is back because it could not be sent; until the text changes, the user is told so. */
  isReturned: boolean;
  /** The platform has said why, and would say so again. */
  isRefused: boolean;
};

export type Composer = ReturnType<typeof createComposer>;

const isEmpty = ({ text, attachments, returned }: Box) =>
  !text.trim() && !attachments.length && returned.every(({ files }) => !files.length);

/** Whoever has corrected a word there is in it still. Chinese and Japanese put no blanks between their words. */
function endOfWord(text: string, at: number) {
  if (!/[\p{L}\p{N}]$/u.test(text.slice(0, at))) return at;
  const [rest = ''] = /^((?!\p{sc=Han}|\p{sc=Hira}|\p{sc=Kana})[\p{L}\p{N}])+/u.exec(text.slice(at)) ?? [];
  return at + rest.length;
}

/** A word that somebody has left half done may break. */
const LONGEST_PAUSE_MS = 4000;

/**
 * What somebody writes in one space, and what they have sent there and the server may not have. It lasts as long as they
 * are signed in, whatever is open.
 */
export function createComposer(isPrivate: boolean, left: Box = { text: '', attachments: [], returned: [] }) {
  const store = createStore<ComposerState>(() => ({
    ...left,
    menu: CLOSED,
    sending: [],
    queue: [],
    queueRests: false,
    voiceMode: false,
    isComposing: false,
    notice: '',
    isReturned: unchanged(left).some(wentOut),
    isRefused: false,
  }));
  let noticeTimer: ReturnType<typeof setTimeout> | undefined;
  let wordTimer: ReturnType<typeof setTimeout> | undefined;

  /** The user changes what the box holds. Emptied, it has nothing left that came back, and the queue goes on. */
  const changeBox = ({ text, ...change }: Partial<ComposerState>, caret?: number) =>
    store.setState((before) => {
      const changed = { ...before, ...change, isReturned: false };
      const state = { ...changed, ...rewrite(changed, text ?? before.text, caret) };
      return isEmpty(state) ? { ...state, returned: [], queueRests: false } : state;
    });

  function showNotice(notice: string, ms: number) {
    clearTimeout(noticeTimer);
    store.setState({ notice });
    if (notice) noticeTimer = setTimeout(() => store.setState({ notice: '' }), ms);
  }

  const unqueued = ({ queue }: ComposerState, message: Outgoing) =>
    filterIfChanged(queue, ({ id }) => id !== message.id);

  return {
    store,
    /** The user typed. */
    type(text: string, caret: number, isComposing = false) {
      clearTimeout(wordTimer);
      if (isComposing) wordTimer = setTimeout(() => store.setState({ isComposing: false }), LONGEST_PAUSE_MS);
      const menu = menuFor(text.slice(0, caret), isPrivate, store.getState().menu);
      changeBox({ text, menu, isComposing }, caret);
    },
    /** Whoever changes the text by themselves waits for the end of a word that is being put together. */
    async wordEnd() {
      while (store.getState().isComposing) {
        await new Promise<void>((resolve) => {
          const stop = store.subscribe(() => resolve(stop()));
        });
      }
    },
    /** The one way for everybody else to put a text into the box. It leaves the focus where it is. */
    insert: (added: string, where: 'replace' | 'before') =>
      changeBox({ text: insertText(store.getState().text, added, where), menu: CLOSED }),
    /** The user has chosen something for the text, and goes on writing behind it. */
    write: ({ text, caret, menu }: TextChange) => changeBox({ text, menu, focus: { caret } }, caret),
    /** The user goes on writing at the end of the text. */
    focus: () => store.setState(({ text }) => ({ focus: { caret: text.length } })),
    highlight: (index: number) =>
      store.setState(({ menu }) => (menu.kind === 'closed' ? {} : { menu: { ...menu, index } })),
    closeMenu: () => store.setState({ menu: CLOSED }),
    changeAttachments: (change: (items: ComposerState['attachments']) => ComposerState['attachments']) =>
      store.setState(({ attachments }) => ({ attachments: change(attachments) })),
    removeFile(localId: string) {
      const stays = (item: ComposerAttachment) => item.localId !== localId;
      const { attachments, returned } = store.getState();
      changeBox({
        attachments: filterIfChanged(attachments, stays),
        returned: mapIfChanged(returned, (message) =>
          message.files.every(stays) ? message : renamed({ ...message, files: message.files.filter(stays) }),
        ),
      });
    },

    /** What the box held leaves it: some of it goes out now, the rest waits in the queue. */
    submit: (now: readonly Outgoing[], later: readonly Outgoing[]) =>
      store.setState((state) => ({
        ...rewrite(state, ''),
        ...{ menu: CLOSED, attachments: [], returned: [], isReturned: false, queueRests: false },
        // What goes out goes with the word that was being put together.
        isComposing: false,
        ...{ sending: [...state.sending, ...now], queue: [...state.queue, ...later] },
      })),
    /** The turn of a queued message has come. */
    start: (message: Outgoing) =>
      store.setState((state) => ({ queue: unqueued(state, message), sending: [...state.sending, message] })),
    /** A queued message goes first, and doesn't rest. */
    hurry: (message: Outgoing) =>
      store.setState((state) => ({ queue: [message, ...unqueued(state, message)], queueRests: false })),
    unqueue: (message: Outgoing) => store.setState((state) => ({ queue: unqueued(state, message) })),
    /** A queued message comes back into the box. One that never went out is a text and files like any other there. */
    edit: (message: Outgoing) =>
      store.setState(
        (state): Partial<ComposerState> => ({
          ...{ queue: unqueued(state, message), menu: CLOSED, isReturned: false },
          ...(wentOut(message)
            ? putBack(state, [message])
            : {
                ...rewrite(state, insertText(state.text, message.text, 'before')),
                attachments: [...message.files, ...state.attachments],
              }),
        }),
      ),
    /** A message goes out, and from now on the server may have it. */
    markSent: (sent: Outgoing) =>
      store.setState(({ sending }) => ({
        sending: mapIfChanged(sending, (message) => (message.id === sent.id ? sent : message)),
      })),
    /** What is on its way could not be sent, and comes back. */
    takeBack: (isRefused: boolean) =>
      store.setState((state) => ({
        ...putBack(state, state.sending, 0),
        ...{ sending: [], menu: CLOSED, queueRests: true, isReturned: true, isRefused },
      })),
    /** The server has these messages. What the user has made of one meanwhile stays. */
    settle(ids: readonly string[]) {
      const isOpen = ({ id }: Outgoing) => !ids.includes(id);
      store.setState((state) => {
        const box = takeOut(state, (message) => !isOpen(message));
        return {
          ...box,
          sending: filterIfChanged(state.sending, isOpen),
          queue: filterIfChanged(state.queue, isOpen),
          queueRests: false,
          isReturned: state.isReturned && box.returned.length > 0,
        };
      });
    },

    setVoiceMode: (voiceMode: boolean) => store.setState({ voiceMode }),
    /** Speech is being made into text, which belongs behind what has been written so far. */
    setTranscribing: (isTranscribing: boolean) =>
      store.setState(({ text }) => ({ speechAt: isTranscribing ? text.length : undefined })),
    /** What was said stands before what was typed since. */
    say(said: string) {
      const state = store.getState();
      const { text } = state;
      const place = endOfWord(text, Math.max(state.speechAt ?? 0, placeToWrite(state)));
      const [head, since] = [text.slice(0, place), text.slice(place)];
      const before = head + (/\S$/.test(head) ? ' ' : '') + said + (/^[\p{L}\p{N}]/u.test(since) ? ' ' : '');
      changeBox({ text: before + since, menu: CLOSED }, before.length);
    },
    showNotice,
    /** The space is left, and its queue with it: what waited there stands in the box. */
    leave() {
      showNotice('', 0);
      store.setState((state) => ({ ...putBack(state, state.queue), queue: [], menu: CLOSED }));
    },
    /** Forgets everything. */
    close() {
      clearTimeout(noticeTimer);
      clearTimeout(wordTimer);
      store.setState({ isComposing: false, text: '', attachments: [], sending: [], queue: [], returned: [] });
    },
  };
}
