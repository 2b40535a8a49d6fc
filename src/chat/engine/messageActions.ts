import { reason } from '../../core/api/errors';
import { path } from '../../core/api/path';
import type { MediaAttachment, TeamMessage } from '../model/records';
import type { Engine } from './engine';

/** Takes an own message back for everybody. */
export async function recallMessage({ api, spaceId, host }: Engine, { id }: TeamMessage) {
  try {
    await api.delete(path`/team-chat/${spaceId}/messages/${id}`);
    host.engineOf(spaceId)?.dispatch({ type: 'recalled', messageId: id });
  } catch (error) {
    host.tell(`Recall failed:${reason(error, 'no answer')}`);
  }
}

/** Deletes a message from the user's own view. */
export async function hideMessage({ api, spaceId, host }: Engine, { id }: TeamMessage) {
  const agreed = await host.ask(
    'Delete this message from your view?\n\nThis action cannot be undone. Other team members will still see the message.',
  );
  if (!agreed) return;
  try {
    await api.post(path`/team-chat/${spaceId}/messages/${id}/hide`, {}, { timeout: 15_000 });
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
