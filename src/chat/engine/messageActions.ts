import { reason } from '../../core/api/errors';
import { logFailure } from '../../core/api/logFailure';
import { path } from '../../core/api/path';
import { serverIdOf } from '../model/messages';
import type { MediaAttachment, TeamMessage } from '../model/records';
import type { Engine } from './engine';
import { readBatch } from './reads';

/** Takes a message away as soon as the server has done so. After a failure it is shown as the server has it now. */
async function takeAway(
  { api, spaceId, host }: Engine,
  message: TeamMessage,
  type: 'recalled' | 'hidden',
  request: Promise<unknown>,
  failure: string,
) {
  const show = (type: 'recalled' | 'hidden') =>
    host.engineOf(spaceId)?.dispatch({ type, messageId: message.id });
  try {
    await request;
    show(type);
  } catch (error) {
    host.tell(failure + reason(error, 'no answer'));
    const params = { before: serverIdOf(message) + 1, limit: 1 };
    // The answer counts also when the user has left the space meanwhile.
    const { signal } = new AbortController();
    const known = await readBatch({ api, spaceId, signal }, params, 8000).catch(() => undefined);
    const stored = known?.find(({ id }) => id === message.id);
    if (known && !stored) show('hidden');
    if (stored && stored.senderType !== message.senderType) show('recalled');
  }
}

/** Takes an own message back for everybody. */
export function recallMessage(engine: Engine, message: TeamMessage) {
  const request = engine.api.delete(path`/team-chat/${engine.spaceId}/messages/${message.id}`);
  return takeAway(engine, message, 'recalled', request, 'Recall failed:');
}

/** Deletes a message from the user's own view. */
export async function hideMessage(engine: Engine, message: TeamMessage) {
  const { api, spaceId, host } = engine;
  const agreed = await host.ask(
    'Delete this message from your view?\n\nThis action cannot be undone. Other team members will still see the message.',
  );
  if (!agreed) return;
  const address = path`/team-chat/${spaceId}/messages/${message.id}/hide`;
  const request = api.act(address, {}, { timeout: 15_000 }).catch(logFailure('[B9-46] hide failed:'));
  await takeAway(engine, message, 'hidden', request, 'Hide failed: ');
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
