import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import { serverIdOf } from '../model/messages';
import type { MediaAttachment, TeamMessage } from '../model/records';
import type { Engine } from './engine';
import { readBatch } from './reads';

/**
 * Waits for a request that takes a message away. Nobody but this user does that, so after a failure the server's list
 * tells whether it has gone, now or with an earlier press whose answer got lost.
 */
async function unlessGone(
  { api, spaceId }: Engine,
  message: TeamMessage,
  request: Promise<unknown>,
  isGone: (stored: TeamMessage | undefined) => boolean,
) {
  try {
    await request;
  } catch (error) {
    const params = { before: serverIdOf(message) + 1, limit: 1 };
    // The answer counts also when the user has left the space meanwhile.
    const { signal } = new AbortController();
    const known = await readBatch({ api, spaceId, signal }, params, 8000).catch(() => undefined);
    if (!known || !isGone(known.find(({ id }) => id === message.id))) throw error;
  }
}

/** Takes an own message back for everybody. */
export async function recallMessage(engine: Engine, message: TeamMessage) {
  const { api, spaceId, host } = engine;
  const { id } = message;
  const request = api.delete(path`/team-chat/${spaceId}/messages/${id}`);
  try {
    await unlessGone(engine, message, request, (stored) => stored?.senderType !== message.senderType);
    host.engineOf(spaceId)?.dispatch({ type: 'recalled', messageId: id });
  } catch (error) {
    host.tell(`Recall failed:${reason(error, 'no answer')}`);
  }
}

/** Deletes a message from the user's own view. */
export async function hideMessage(engine: Engine, message: TeamMessage) {
  const { api, spaceId, host } = engine;
  const { id } = message;
  const agreed = await host.ask(
    'Delete this message from your view?\n\nThis action cannot be undone. Other team members will still see the message.',
  );
  if (!agreed) return;
  const request = api.post(path`/team-chat/${spaceId}/messages/${id}/hide`, {}, { timeout: 15_000 });
  try {
    await unlessGone(engine, message, request, (stored) => !stored);
    host.engineOf(spaceId)?.dispatch({ type: 'hidden', messageId: id });
  } catch (error) {
    console.error('[B9-46] hide failed:', error);
    host.tell(`Hide failed: ${reason(error, 'no answer')}`);
  }
}

/** A message as text, with what was said and written in its files. */
export async function messageAsText(engine: Engine, message: TeamMessage): Promise<string> {
  const lines = [message.content, message.attachmentName && `[attachment] ${message.attachmentName}`];
  for (const file of message.mediaAttachments ?? []) {
    lines.push(file.fileName && `[file] ${file.fileName}`, await textInFile(engine, file));
  }
  return lines.filter(Boolean).join('\n') || '(empty message)';
}

async function textInFile({ media }: Engine, { kind, attachmentId }: MediaAttachment) {
  if (kind !== 'audio' && kind !== 'image') return '';
  try {
    const file = await media.getMediaStatus(attachmentId);
    const text = (kind === 'audio' ? file?.transcript : file?.textContent)?.trim();
    return text && `[${kind === 'audio' ? 'transcript' : 'ocr'}] ${text}`;
  } catch (error) {
    console.warn('[B9-46] attachment metadata fetch failed for copy:', error);
    return '';
  }
}
