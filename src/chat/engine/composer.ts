import { createStore } from 'zustand/vanilla';
import { CLOSED, type ComposerMenu, insertText, menuFor, type TextChange } from '../model/composerInput';
import { filterIfChanged } from '../model/lists';
import type { ComposerAttachment } from '../model/media';

export type ComposerState = {
  text: string;
  menu: ComposerMenu;
  /** The text box takes the focus and puts the caret there. Each wish is an object of its own. */
  focus?: { caret: number };
  attachments: readonly ComposerAttachment[];
  /** Speech is being recorded: the text box is out of sight and keeps its text. */
  voiceMode: boolean;
  transcribing: boolean;
  /** What came of the last dictation, for a moment. */
  notice: string;
  /** The text is back because it could not be sent; until it changes, the user is told so. */
  isReturned: boolean;
};

export type Composer = ReturnType<typeof createComposer>;

/** What was left in the composer of a space, and whether it came back there because it could not be sent. */
export type Left = { text: string; files?: readonly ComposerAttachment[]; isReturned?: boolean };

/** What is being written in one space. It begins with what was left there. */
export function createComposer({
  text,
  files = [],
  isReturned = false,
  isPrivate,
}: Left & { isPrivate: boolean }) {
  const store = createStore<ComposerState>(() => ({
    text,
    menu: CLOSED,
    attachments: files.map(withPreview),
    voiceMode: false,
    transcribing: false,
    notice: '',
    isReturned,
  }));
  let noticeTimer: ReturnType<typeof setTimeout> | undefined;

  /** Changes the latest list; the previews of files that leave it are released. */
  function changeAttachments(
    change: (items: readonly ComposerAttachment[]) => readonly ComposerAttachment[],
  ) {
    const before = store.getState().attachments;
    const attachments = change(before);
    const previews = new Set(attachments.map((item) => item.previewUrl));
    for (const { previewUrl } of before) {
      if (previewUrl && !previews.has(previewUrl)) URL.revokeObjectURL(previewUrl);
    }
    store.setState({ attachments });
  }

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
    /** A message could not be sent. Its text is back already, and here come the files that have gone meanwhile. */
    takeBack(files: readonly ComposerAttachment[]) {
      changeAttachments((items) => {
        const gone = files.filter(({ localId }) => !items.some((item) => item.localId === localId));
        return [...gone.map(withPreview), ...items];
      });
      store.setState({ isReturned: true });
    },
    /** The user goes on writing at the end of the text. */
    focus: () => store.setState(({ text }) => ({ focus: { caret: text.length } })),
    highlight: (index: number) =>
      store.setState(({ menu }) => (menu.kind === 'closed' ? {} : { menu: { ...menu, index } })),
    closeMenu: () => store.setState({ menu: CLOSED }),
    changeAttachments,
    /** Lets go of the files that have these names at the media service. */
    removeFiles: (attachmentIds: readonly (string | undefined)[]) =>
      changeAttachments((items) =>
        filterIfChanged(items, (item) => !attachmentIds.includes(item.observerAttachmentId)),
      ),
    setVoiceMode: (voiceMode: boolean) => store.setState({ voiceMode }),
    setTranscribing: (transcribing: boolean) => store.setState({ transcribing }),
    showNotice,
    close() {
      clearTimeout(noticeTimer);
      changeAttachments(() => []);
    },
  };
}

/** A picture in the composer is seen small. */
export const withPreview = (item: ComposerAttachment): ComposerAttachment =>
  item.kind === 'image' ? { ...item, previewUrl: URL.createObjectURL(item.file) } : item;
