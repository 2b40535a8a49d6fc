import { ApiError, codeOf, detailOf, reason } from '../../core/api/errors';
import { path, segment } from '../../core/api/path';
import { isRecord, type Raw, textOf } from '../../core/records';
import { validateMediaBatch } from '../model/media';
import { readAttachment } from '../model/readRecords';
import type { MediaAttachment } from '../model/records';
import type { Api } from './api';

/** What the media service offers: files at all, and making speech into text. */
export type MediaCapability = { enabled: boolean; stt: boolean };

export const noMedia: MediaCapability = { enabled: false, stt: false };

type Upload = {
  kind: string | undefined;
  onPercent: (percent: number) => void;
  signal: AbortSignal;
};

export type Media = ReturnType<typeof createMedia>;

/** The files of one space. `files` is the way to the server that takes as long as a file takes. */
export function createMedia(files: Api, teamId: string) {
  const params = { teamId };
  return {
    /** Never fails: without an answer the chat offers no files. */
    async getMediaCapability(): Promise<MediaCapability> {
      try {
        const { enabled, stt } = await files.get<unknown, Partial<MediaCapability>>('/media/capability');
        return { enabled: enabled === true, stt: stt === true };
      } catch (error) {
        console.warn('[getMediaCapability] capability check failed:', detailOf(error));
        return noMedia;
      }
    },

    /** Gives the file to the media service, and gets what the service calls it. */
    async uploadMedia(file: File, { kind, onPercent, signal }: Upload): Promise<MediaAttachment | undefined> {
      const fault = validateMediaBatch([{ kind, sizeBytes: file.size }]);
      if (fault) throw new ApiError({ body: { code: fault.code } });
      const tail = file.name.replace(/[^A-Za-z0-9._-]/g, '_').slice(-40);
      const random = Math.random().toString(36).slice(2, 8).padEnd(6, '0');
      const form = new FormData();
      form.append('file', file, `upload_${Date.now()}_${random}_${tail}`);
      const headers = {
        'X-Team-Id': teamId,
        'X-Media-Kind': kind ?? '',
        'X-Original-Filename': encodeURIComponent(file.name),
      };
      const onProgress = (part: number) => onPercent(Math.min(100, Math.round(part * 100)));
      return readAttachment(await files.act('/media/upload', form, { headers, onProgress, signal }));
    },

    /** What the service knows of a file: its state, name, size, and the text found in it. */
    async getMediaStatus(attachmentId: string, signal?: AbortSignal): Promise<MediaAttachment | undefined> {
      const answer = await files.get<unknown>(path`/media/${attachmentId}`, {
        params,
        signal,
        timeout: 10_000,
      });
      // It comes as the record itself or as an envelope around it.
      const record = isRecord(answer.data) ? answer.data : answer;
      return readAttachment({ ...record, attachmentId });
    },

    /** The file itself; status 410 says that it has expired. */
    fetchMediaContent: async (attachmentId: string, signal?: AbortSignal) =>
      files.bytes(path`/media/${attachmentId}/content`, { params, signal }),

    deleteMedia: (attachmentId: string) => files.delete(path`/media/${attachmentId}`, { params }),

    /** Goes on with a file whose processing was paused. */
    retryMedia: (attachmentId: string) =>
      files.act(path`/media/${attachmentId}/retry`, undefined, { params }),

    /**
     * The single file of an older message. Its address was written by whoever sent the message: each part of it
     * becomes one segment of the path, and nothing in it leads elsewhere.
     */
    async loadLegacyAttachment(address: string, messageId: string, signal?: AbortSignal): Promise<Blob> {
      try {
        if (!address.startsWith('/uploads/')) {
          const file = address.split('/').map(segment).join('/');
          return await files.bytes(`/upload/${file}`, { params, signal });
        }
        if (!messageId) throw new Error('messageId required for legacy attachments');
        const options = { params: { messageId, teamId }, signal };
        return await files.bytes(path`/team-chat/${teamId}/attachments/legacy`, options);
      } catch (error) {
        if (!signal?.aborted) console.error('[TeamChat] Attachment load failed:', error);
        throw error;
      }
    },
  };
}

/** The code of a refused upload; without one, what else is known about the failure. */
export function mediaErrorCode(error: unknown): string {
  const detail: Raw = error instanceof ApiError && isRecord(error.body.detail) ? error.body.detail : {};
  return textOf(detail.code) || codeOf(error) || reason(error, 'upload_failed');
}
