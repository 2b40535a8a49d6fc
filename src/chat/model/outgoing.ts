import { newId } from '../../core/newId';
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

/** What the text box and the files beside it hold. The texts of `returned` stand in `text`. */
export type Box = { text: string; attachments: readonly ComposerAttachment[]; returned: readonly Outgoing[] };

/** Cuts messages out of a text, in which each has lines of its own unless somebody has changed it. */
export function cutOut(text: string, messages: readonly Outgoing[]) {
  const found: Outgoing[] = [];
  let rest = text;
  for (const message of messages) {
    const lines = message.text.trimEnd();
    const start = lines ? `\n${rest}\n`.indexOf(`\n${lines}\n`) : 0;
    if (start < 0) continue;
    found.push(message);
    if (lines) rest = rest.slice(0, start) + rest.slice(start + lines.length + 1);
  }
  return { found, rest };
}

/**
 * Puts messages into the box: above and below those that came back before, and all above what is being written. Whoever
 * goes on writing does so in a line of their own.
 */
export function putBack(
  { text, returned }: Omit<Box, 'attachments'>,
  above: readonly Outgoing[],
  below: readonly Outgoing[],
) {
  if (!above.length && !below.length) return { text, returned };
  const { found, rest } = cutOut(text, returned);
  const lines = [...above, ...found, ...below].flatMap((message) => message.text.trimEnd() || []);
  return { text: [...lines, rest.trim() && rest].join('\n'), returned: [...above, ...returned, ...below] };
}

const firstLine = (text: string) => text.trim().split('\n', 1).join().trim();

/** What the next Enter sends, in its order: each message that came back under its own id, and what was written since. */
export function messagesIn({ text, attachments, returned }: Box): Outgoing[] {
  const { found, rest } = cutOut(text, returned);
  const changed = returned.filter((message) => !found.includes(message));
  const added = [...changed.flatMap((message) => message.files), ...attachments];
  const typed = returned.length || !rest.trim() ? rest.trim() : rest;
  // Files that were added to what came back go with it.
  const old = added.length && !typed ? found.findLast((message) => message.text) : undefined;
  const written = { id: newId('cm'), text: old?.text ?? typed, files: [...(old?.files ?? []), ...added] };
  const lines = text.split('\n').map((line) => line.trim());
  const placeOf = (message: Outgoing) => (message.text ? lines.indexOf(firstLine(message.text)) : -1);
  return [...found.filter((message) => message !== old), written]
    .filter((message) => message.text || message.files.length)
    .sort((one, other) => placeOf(one) - placeOf(other));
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
      returned: messages.map((message) => ({ ...message, files: message.files.map(asFile) })),
    };
  } catch {
    return { attachments: [], returned: [] };
  }
}
