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
    const start = `\n${rest}\n`.indexOf(`\n${message.text}\n`);
    if (message.text && start < 0) continue;
    found.push(message);
    if (!message.text) continue;
    const above = rest.slice(0, Math.max(0, start - 1));
    const below = rest.slice(start + message.text.length + 1);
    rest = above && below ? `${above}\n${below}` : above || below.replace(/^\n+/, '');
  }
  return { found, rest };
}

/** Puts messages into the box: below those that came back before, and above what is being written. */
export function putBack({ text, returned }: Omit<Box, 'attachments'>, messages: readonly Outgoing[]) {
  if (!messages.length) return { text, returned };
  const { found, rest } = cutOut(text, returned);
  const texts = [...found, ...messages].map((message) => message.text);
  return {
    text: [...texts, rest].filter((part) => part.trim()).join('\n'),
    returned: [...returned, ...messages],
  };
}

/** What the next Enter sends: first what came back, each message under its own id, then what was written since. */
export function messagesIn({ text, attachments, returned }: Box): Outgoing[] {
  const { found, rest } = cutOut(text, returned);
  const changed = returned.filter((message) => !found.includes(message));
  const files = [...changed.flatMap((message) => message.files), ...attachments];
  const written = { id: newId('cm'), text: rest.trim() ? rest : '', files };
  return [...found, written].filter((message) => message.text || message.files.length);
}

/** Of a file the tab keeps what the media service calls it, which is all that a message needs. */
const withoutData = ({ file: { name, type, size }, previewUrl, ...item }: ComposerAttachment) => ({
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

export function fromTab(text: string): Omit<Box, 'text'> {
  const { files = [], messages = [] }: Kept = JSON.parse(text || '{}');
  return {
    attachments: files.map(asFile),
    returned: messages.map((message) => ({ ...message, files: message.files.map(asFile) })),
  };
}
