import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { serverIdOf } from '../model/messages';
import type { MediaAttachment, TeamMessage } from '../model/records';
import type { Engine } from './engine';
import { readBatch } from './reads';

/**
 * Takes a message away as soon as the server has done so. After a failure it is shown as the server has it now, which
 * may be just as the user wanted it.
 */
async function takeAway(
  { api, spaceId, host }: Engine,
  message: TeamMessage,
  wanted: 'recalled' | 'hidden',
  request: Promise<unknown>,
) {
  const show = (type: 'recalled' | 'hidden') =>
    host.engineOf(spaceId)?.dispatch({ type, messageId: message.id });
  try {
    await request;
    show(wanted);
  } catch (error) {
    const params = { before: serverIdOf(message) + 1, limit: 1 };
    const known = await readBatch({ api, spaceId }, params, 8000).catch(() => [message]);
    const stored = known.find(({ id }) => id === message.id);
    if (!stored) return show('hidden');
    if (stored.senderType !== message.senderType) show('recalled');
    if (stored.senderType === message.senderType || wanted === 'hidden') throw error;
  }
}

/** Takes an own message back for everybody. */
export function recallMessage(engine: Engine, message: TeamMessage) {
  const request = engine.api.delete(path`/team-chat/${engine.spaceId}/messages/${message.id}`);
  return takeAway(engine, message, 'recalled', request);
}

/** Deletes a message from the user's own view. */
export function hideMessage(engine: Engine, message: TeamMessage) {
  const address = path`/team-chat/${engine.spaceId}/messages/${message.id}/hide`;
  const request = engine.api.act(address, {}, { timeout: 15_000 });
  return takeAway(engine, message, 'hidden', request.catch(logFailure('[B9-46] hide failed:')));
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
