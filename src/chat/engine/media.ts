import { http } from '../../core/api/clients';
import { ApiError, codeOf, reason } from '../../core/api/errors';
import { path, segment } from '../../core/api/path';
import { validateMediaBatch } from '../model/media';
import { isRecord, type Raw, readAttachment, textOf } from '../model/readRecords';
import type { MediaAttachment } from '../model/records';

/** What the media service offers: files at all, and making speech into text. */
export type MediaCapability = { enabled: boolean; stt: boolean };

export const noMedia: MediaCapability = { enabled: false, stt: false };

/** Never fails: without an answer the chat offers no files. */
export async function getMediaCapability(): Promise<MediaCapability> {
  try {
    const { enabled, stt } = await http.get<unknown, Partial<MediaCapability>>('/media/capability');
    return { enabled: enabled === true, stt: stt === true };
  } catch (error) {
    console.warn('[getMediaCapability] capability check failed:', reason(error, 'unknown'));
    return noMedia;
  }
}

type Upload = {
  spaceId: string;
  kind: string | undefined;
  onPercent: (percent: number) => void;
  signal: AbortSignal;
};

/** Gives the file to the media service, and gets what the service calls it. */
export async function uploadMedia(
  file: File,
  { spaceId, kind, onPercent, signal }: Upload,
): Promise<MediaAttachment | undefined> {
  const fault = validateMediaBatch([{ kind, sizeBytes: file.size }]);
  if (fault) throw new ApiError({ body: { code: fault.code } });
  const tail = file.name.replace(/[^A-Za-z0-9._-]/g, '_').slice(-40);
  const random = Math.random().toString(36).slice(2, 8).padEnd(6, '0');
  const form = new FormData();
  form.append('file', file, `upload_${Date.now()}_${random}_${tail}`);
  const headers = {
    'X-Team-Id': spaceId,
    'X-Media-Kind': kind ?? '',
    'X-Original-Filename': encodeURIComponent(file.name),
  };
  const onProgress = (part: number) => onPercent(Math.min(100, Math.round(part * 100)));
  return readAttachment(await http.post('/media/upload', form, { headers, onProgress, signal }));
}

/** What the service knows of a file: its state, name, size, and the text found in it. */
export async function getMediaStatus(
  attachmentId: string,
  teamId: string,
  signal?: AbortSignal,
): Promise<MediaAttachment | undefined> {
  const options = { params: { teamId }, signal, timeout: 10_000 };
  const answer = await http.get<unknown>(path`/media/${attachmentId}`, options);
  // It comes as the record itself or as an envelope around it.
  const record = isRecord(answer.data) ? answer.data : answer;
  return readAttachment({ ...record, attachmentId });
}

/** The file itself; status 410 says that it has expired. */
export const fetchMediaContent = async (attachmentId: string, teamId: string, signal?: AbortSignal) =>
  http.bytes(path`/media/${attachmentId}/content`, { params: { teamId }, signal });

export const deleteMedia = (attachmentId: string, teamId: string) =>
  http.delete(path`/media/${attachmentId}`, { params: { teamId } });

/** Goes on with a file whose processing was paused. */
export const retryMedia = (attachmentId: string, teamId: string) =>
  http.post(path`/media/${attachmentId}/retry`, undefined, { params: { teamId } });

/** The code of a refused upload; without one, what else is known about the failure. */
export function mediaErrorCode(error: unknown): string {
  const detail: Raw = error instanceof ApiError && isRecord(error.body.detail) ? error.body.detail : {};
  return textOf(detail.code) || codeOf(error) || reason(error, 'upload_failed');
}

/**
 * The single file of an older message. Its address was written by whoever sent the message: each part of it becomes
 * one segment of the path, and nothing in it leads elsewhere.
 */
export async function loadLegacyAttachment(
  address: string,
  { teamId, messageId, signal }: { teamId: string; messageId: string; signal?: AbortSignal },
): Promise<Blob> {
  try {
    if (!address.startsWith('/uploads/')) {
      const file = address.split('/').map(segment).join('/');
      return await http.bytes(`/upload/${file}`, { params: { teamId }, signal });
    }
    if (!messageId) throw new Error('messageId required for legacy attachments');
    const params = { messageId, teamId };
    return await http.bytes(path`/team-chat/${teamId}/attachments/legacy`, { params, signal });
  } catch (error) {
    if (!signal?.aborted) console.error('[TeamChat] Attachment load failed:', error);
    throw error;
  }
}
