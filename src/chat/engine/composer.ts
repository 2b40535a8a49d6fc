import { createStore } from 'zustand/vanilla';
import { CLOSED, type ComposerMenu, insertText, menuFor, type TextChange } from '../model/composerInput';
import { filterIfChanged } from '../model/lists';
import type { ComposerAttachment } from '../model/media';

type ComposerState = {
  text: string;
  menu: ComposerMenu;
  /** The text box takes the focus and puts the caret there. Each wish is an object of its own. */
  focus?: { caret: number };
  /** The files of the next message. */
  attachments: readonly ComposerAttachment[];
  /** Those of messages that are on their way. */
  sentFiles: readonly ComposerAttachment[];
  /** Speech is being recorded: the text box is out of sight and keeps its text. */
  voiceMode: boolean;
  transcribing: boolean;
  /** What came of the last dictation, for a moment. */
  notice: string;
  /** The text is back because it could not be sent; until it changes, the user is told so. */
  isReturned: boolean;
  /** The platform has said why, and would say so again. */
  isRefused: boolean;
};

type Files = Pick<ComposerState, 'attachments' | 'sentFiles'>;

export type Composer = ReturnType<typeof createComposer>;

/** What was left in the composer of a space, and whether it came back there because it could not be sent. */
export type Left = {
  text: string;
  files?: readonly ComposerAttachment[];
  isReturned?: boolean;
  isRefused?: boolean;
};

/** What is being written in one space. It begins with what was left there. */
export function createComposer({
  text,
  files = [],
  isReturned = false,
  isRefused = false,
  isPrivate,
}: Left & { isPrivate: boolean }) {
  const store = createStore<ComposerState>(() => ({
    text,
    menu: CLOSED,
    attachments: files.map(withPreview),
    sentFiles: [],
    voiceMode: false,
    transcribing: false,
    notice: '',
    isReturned,
    isRefused,
  }));
  let noticeTimer: ReturnType<typeof setTimeout> | undefined;

  /** Changes the latest lists; the previews of files that leave them are released. */
  function changeFiles(change: (files: Files) => Partial<Files>) {
    const previews = () => {
      const { attachments, sentFiles } = store.getState();
      return [...sentFiles, ...attachments].flatMap(({ previewUrl }) => previewUrl ?? []);
    };
    const before = previews();
    store.setState(change);
    const left = new Set(previews());
    for (const preview of before) if (!left.has(preview)) URL.revokeObjectURL(preview);
  }

  const changeAttachments = (change: (items: Files['attachments']) => Files['attachments']) =>
    changeFiles(({ attachments }) => ({ attachments: change(attachments) }));

  const changeText = (change: Pick<ComposerState, 'text' | 'menu' | 'focus'>) =>
    store.setState({ ...change, isReturned: false });

  function showNotice(notice: string, ms: number) {
    clearTimeout(noticeTimer);
    store.setState({ notice });
    if (notice) noticeTimer = setTimeout(() => store.setState({ notice: '' }), ms);
  }

  return {
    store,
    /** The user typed. */
    type: (text: string, caret: number) =>
      changeText({ text, menu: menuFor(text.slice(0, caret), isPrivate, store.getState().menu) }),
    /** The one way for everybody else to put a text into the box. It leaves the focus where it is. */
    insert: (added: string, where: 'replace' | 'before' | 'after') =>
      changeText({ text: insertText(store.getState().text, added, where), menu: CLOSED }),
    /** The user has chosen something for the text, and goes on writing behind it. */
    write: ({ text, caret, menu }: TextChange) => changeText({ text, menu, focus: { caret } }),
    /** Empties the box, and gives what it held. */
    takeText() {
      const { text } = store.getState();
      changeText({ text: '', menu: CLOSED });
      return text;
    },
    /** The files go with a message. They stay in sight until it has arrived. */
    takeFiles() {
      const { attachments, sentFiles } = store.getState();
      store.setState({ attachments: [], sentFiles: [...sentFiles, ...attachments] });
      return attachments;
    },
    /** A message could not be sent. Its text is back already, and here come its files. */
    takeBack(files: readonly ComposerAttachment[], isRefused = false) {
      const returned = new Set(files.map(({ localId }) => localId));
      changeFiles(({ attachments, sentFiles }) => ({
        attachments: [...files.map(withPreview), ...attachments],
        sentFiles: sentFiles.filter(({ localId }) => !returned.has(localId)),
      }));
      store.setState({ isReturned: true, isRefused });
    },
    /** The user goes on writing at the end of the text. */
    focus: () => store.setState(({ text }) => ({ focus: { caret: text.length } })),
    highlight: (index: number) =>
      store.setState(({ menu }) => (menu.kind === 'closed' ? {} : { menu: { ...menu, index } })),
    closeMenu: () => store.setState({ menu: CLOSED }),
    changeAttachments,
    /** Lets go of the files that have these names at the media service. */
    removeFiles(attachmentIds: readonly (string | undefined)[]) {
      const stays = (item: ComposerAttachment) => !attachmentIds.includes(item.observerAttachmentId);
      changeFiles(({ attachments, sentFiles }) => ({
        attachments: filterIfChanged(attachments, stays),
        sentFiles: filterIfChanged(sentFiles, stays),
      }));
    },
    setVoiceMode: (voiceMode: boolean) => store.setState({ voiceMode }),
    setTranscribing: (transcribing: boolean) => store.setState({ transcribing }),
    showNotice,
    close() {
      clearTimeout(noticeTimer);
      changeFiles(() => ({ attachments: [], sentFiles: [] }));
    },
  };
}

/** A picture in the composer is seen small. */
export const withPreview = (item: ComposerAttachment): ComposerAttachment =>
  item.kind === 'image' ? { ...item, previewUrl: URL.createObjectURL(item.file) } : item;
