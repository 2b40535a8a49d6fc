import { changeBetween } from '../../core/changeBetween';
import { newId } from '../../core/newId';
import { mapIfChanged } from './lists';
import type { ComposerAttachment } from './media';

/**
 * A message that somebody has sent, and that the server may not have. It keeps its id wherever it waits: on its way, in
 * the queue, in the text box, in the tab. What somebody has changed is another message.
 */
export type Outgoing = {
  /** Its `clientMessageId`. */
  id: string;
  text: string;
  files: readonly ComposerAttachment[];
  /** The newest message that was known when it first went out; without it, it never has. */
  sentAfter?: number;
};

export const wentOut = ({ sentAfter }: Outgoing) => sentAfter !== undefined;

/**
 * A message that came back. Its lines begin at this letter of the text box, unless somebody has changed them: what reads
 * the same elsewhere is something else.
 */
export type Returned = Outgoing & { at: number };

/** The text box, and what has its place in it. */
type Written = {
  text: string;
  /** From top to bottom. */
  returned: readonly Returned[];
  /** Where the words will stand that are being made from speech. */
  speechAt?: number | undefined;
};

/** What the text box and the files beside it hold. */
export type Box = Written & { attachments: readonly ComposerAttachment[] };

const endOf = ({ at, text }: Returned) => at + text.trimEnd().length + 1;

const isWhole = (text: string, message: Returned) =>
  message.text !== '' && `\n${text}\n`.startsWith(`\n${message.text.trimEnd()}\n`, message.at);

/** The messages that came back and are as they were. Of one that was deleted, the next has taken the place. */
export const unchanged = ({ text, returned }: Written) =>
  returned.filter((message, index) => isWhole(text, message) && returned[index + 1]?.at !== message.at);

/** Another text for the box, in which everything keeps its place. */
export function rewrite({ text: before, returned, speechAt }: Written, text: string, caret?: number) {
  const { start, end, move } = changeBetween(before, text, caret);
  return {
    text,
    returned: mapIfChanged(returned, (message) => {
      const at = move(message.at);
      return at === message.at ? message : { ...message, at };
    }),
    // What is typed from now on stands behind it, also in place of what was there.
    speechAt: speechAt && (speechAt > end ? move(speechAt) : Math.min(speechAt, start)),
  };
}

/** Below what came back, and above what is being written. */
export const placeToWrite = (written: Written) => Math.max(0, ...unchanged(written).map(endOf));

/** Puts messages into the box. Whoever goes on writing does so in a line of their own. */
export function putBack(written: Written, messages: readonly Outgoing[], place = placeToWrite(written)) {
  let [box, at] = [written, place];
  for (const message of messages) {
    const lines = message.text.trimEnd();
    const above = box.text.slice(0, at).padEnd(at, '\n') + (lines && `${lines}\n`);
    const { returned, ...rest } = rewrite(box, above + box.text.slice(at), above.length);
    const index = returned.findLastIndex((one) => one.at <= at) + 1;
    box = { ...rest, returned: returned.toSpliced(index, 0, { ...message, at }) };
    at = above.length;
  }
  return box;
}

/** What somebody has changed is another message. */
export const renamed = ({ sentAfter: _, ...message }: Returned): Returned => ({
  ...message,
  id: newId('cm'),
});

/** Takes messages out of the box. What somebody has made of one meanwhile stays. */
export function takeOut(written: Written, isSettled: (message: Outgoing) => boolean) {
  const settled = unchanged(written).filter(isSettled);
  const { returned, ...rest } = settled.reduceRight<Written>(
    (box, message) =>
      rewrite(box, box.text.slice(0, message.at) + box.text.slice(endOf(message)), message.at),
    written,
  );
  const isGone = ({ id, text, files }: Outgoing) =>
    !text || !files.length || settled.some((message) => message.id === id);
  return {
    ...rest,
    returned: returned.flatMap((message) => {
      if (!isSettled(message)) return message;
      return isGone(message) ? [] : renamed(message);
    }),
  };
}

/** What the next Enter sends, in its order: each message that came back under its own id, and what was written since. */
export function messagesIn({ text, attachments, returned }: Box): Outgoing[] {
  const old = unchanged({ text, returned });
  // Files that were added go with the last words, even if these came back.
  if (attachments.length && !text.slice(placeToWrite({ text, returned })).trim()) old.pop();
  const messages: Outgoing[] = [];
  let [end, files]: [number, ComposerAttachment[]] = [0, []];
  function addWritten(until?: number) {
    const typed = text.slice(end, until);
    const words = returned.length || !typed.trim() ? typed.trim() : typed;
    if (words || files.length) messages.push({ id: newId('cm'), text: words, files });
    files = [];
  }
  for (const message of returned) {
    if (!message.text) messages.push(message);
    else if (!old.includes(message)) files.push(...message.files);
    else {
      addWritten(message.at);
      messages.push(message);
      end = endOf(message);
    }
  }
  files.push(...attachments);
  addWritten();
  return messages;
}

/** Of a file the tab keeps what the media service calls it, which is all that a message needs. */
const withoutData = ({ file: { name, type, size }, ...item }: ComposerAttachment) => ({
  ...item,
  observerSizeBytes: item.observerSizeBytes ?? size,
  ...{ name, type },
});

type KeptFile = ReturnType<typeof withoutData>;

const asFile = ({ name, type, ...item }: KeptFile): ComposerAttachment => ({
  ...item,
  file: new File([], name, { type }),
});

/** What stands beside the text, for the tab. A file that is still on its way to the media service is lost. */
export function toTab({ attachments, returned }: Omit<Box, 'text'>): string {
  const files = attachments.filter(({ status }) => status === 'done').map(withoutData);
  const messages = returned.map((message) => ({ ...message, files: message.files.map(withoutData) }));
  return files.length || messages.length ? JSON.stringify({ files, messages }) : '';
}

type Kept = { files?: KeptFile[]; messages?: (Omit<Outgoing, 'files'> & { files: KeptFile[] })[] };

/** What another version of the program has kept may look different; then the text is all that is left. */
export function fromTab(text: string): Omit<Box, 'text'> {
  try {
    const { files = [], messages = [] }: Kept = JSON.parse(text || '{}');
    return {
      attachments: files.map(asFile),
      returned: messages.map((message) => ({ at: 0, ...message, files: message.files.map(asFile) })),
    };
  } catch {
    return { attachments: [], returned: [] };
  }
}
