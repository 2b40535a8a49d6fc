/*
 * Decides what kind a file is, whether a batch of files may go with one message, and which text
 * explains a media error. The composer's items pass through the same batch check as any other
 * files, and its snapshot combines that result with the state of each upload. Faults are plain
 * codes with an optional kind; they become English or Chinese text only at the end, so the checks
 * know nothing of language. The size limits serve the check, the error text and the test for a
 * known kind.
 */
import type { Text } from '../../core/session/texts';
import type { MediaKind } from './records';

const MIB = 1024 * 1024;

export const MAX_MESSAGE_ATTACHMENTS = 5;
export const MAX_TOTAL_ATTACHMENT_BYTES = 60 * MIB;

/**
 * The largest size of a single file by kind. Its keys are also what counts as a known kind at run
 * time, so a new kind has to be entered here to be accepted.
 */
export const MEDIA_SIZE_LIMITS: Readonly<Record<MediaKind, number>> = {
  image: 10 * MIB,
  document: 15 * MIB,
  audio: 10 * MIB,
  web: 5 * MIB,
  archive: 25 * MIB,
  video: 25 * MIB,
};

export const MEDIA_KIND_ICONS: Readonly<Record<MediaKind, string>> = {
  document: '📄',
  image: '🖼️',
  audio: '🎙️',
  video: '🎬',
  archive: '🗜️',
  web: '🌐',
};

/**
 * Only own keys count, so a text such as "toString", which every object inherits, isn't taken for
 * a kind.
 */
const isMediaKind = (kind: unknown): kind is MediaKind =>
  typeof kind === 'string' && Object.hasOwn(MEDIA_SIZE_LIMITS, kind);

const EXTENSIONS: Readonly<Record<MediaKind, string>> = {
  image: 'jpg jpeg png webp gif',
  audio: 'ogg mp3 wav m4a',
  video: 'webm mp4 mov mkv avi',
  document: 'pdf doc docx xls xlsx csv ppt pptx txt md',
  web: 'html htm',
  archive: 'zip rar 7z',
};

/** The type decides for sounds, films and pictures, the name's ending for everything else. */
export function mediaKindOf(file: { name: string; type: string }): MediaKind | undefined {
  const type = file.type.toLowerCase();
  // Only the part after the last dot counts: "Report.PDF" gives "pdf", "a.tar.gz" gives "gz",
  // which no list holds. A name without a dot gives an empty ending and so no kind.
  const extension = /\.([^.]+)$/.exec(file.name.toLowerCase())?.[1] ?? '';
  // This has to come before the family is looked at, which would make a film of an .ogg file that
  // is reported as video/ogg.
  if (type === 'video/ogg' && extension === 'ogg') return 'audio';
  const [family] = type.split('/');
  if (family === 'audio' || family === 'video' || family === 'image') return family;
  const kinds = Object.keys(EXTENSIONS) as MediaKind[];
  return kinds.find((kind) => EXTENSIONS[kind].split(' ').includes(extension));
}

/**
 * The kind and its limit come only with attachment_too_large, whose text needs them.
 */
type MediaFault = { code: string; kind?: MediaKind; limitBytes?: number };

/** The first reason why these files can't go with one message. */
export function validateMediaBatch(
  files: readonly { kind?: string | undefined; sizeBytes?: number | undefined }[],
): MediaFault | undefined {
  // The count is checked before any file is looked at, so too many files hide every other fault.
  // After that the files are taken in order, and an empty batch passes.
  if (files.length > MAX_MESSAGE_ATTACHMENTS) return { code: 'media_attachments_too_many' };
  let total = 0;
  for (const { kind, sizeBytes = 0 } of files) {
    if (!isMediaKind(kind)) return { code: 'attachment_unsupported_kind' };
    // A missing size was set to 0 above, so it is refused here just like an empty file, a fraction
    // or NaN.
    if (!Number.isSafeInteger(sizeBytes) || sizeBytes <= 0) return { code: 'attachment_invalid_metadata' };
    const limitBytes = MEDIA_SIZE_LIMITS[kind];
    if (sizeBytes > limitBytes) return { code: 'attachment_too_large', kind, limitBytes };
    total += sizeBytes;
    // Files can each be within their limit and still fail together: three videos of 25 MiB reach
    // 75 at the third. A total of exactly 60 MiB passes.
    if (total > MAX_TOTAL_ATTACHMENT_BYTES) return { code: 'media_attachments_total_too_large' };
  }
  return undefined;
}

/** A file in the composer, on its way to becoming an attachment. */
export type ComposerAttachment = {
  localId: string;
  file: File;
  kind?: string | undefined;
  status: 'queued' | 'uploading' | 'processing' | 'done' | 'failed';
  /** Of the upload, 0 to 100. */
  progress: number;
  /** What the media service calls the file, once it has it. */
  observerAttachmentId?: string | undefined;
  observerStatus?: string | undefined;
  observerSizeBytes?: number | undefined;
  error?: string | undefined;
};

/**
 * The size that the media service reported wins over that of the local file, which counts only
 * until then.
 */
export const validateComposerItems = (items: readonly ComposerAttachment[]) =>
  validateMediaBatch(
    items.map((item) => ({ kind: item.kind, sizeBytes: item.observerSizeBytes ?? item.file.size })),
  );

/** Whether the composer's files can be sent. */
export function composerSnapshot(items: readonly ComposerAttachment[]) {
  // The check covers all items, those still uploading or failed included. A broken batch rule
  // therefore sets hasFailed even when no single upload has failed.
  const validationError = validateComposerItems(items);
  return {
    hasPending: items.some(
      ({ status }) => status === 'queued' || status === 'uploading' || status === 'processing',
    ),
    hasFailed: validationError !== undefined || items.some(({ status }) => status === 'failed'),
    readyItems: items.filter(({ status }) => status === 'done'),
    validationError,
  };
}

const unsupported = ['This attachment type cannot be sent in chat.', '聊天暂不支持此附件类型。'] as const;

/**
 * The 60 MiB and the 5 are written out in these texts, so they have to change together with the
 * constants above.
 */
const ERROR_TEXTS: Readonly<Record<string, readonly [english: string, chinese: string]>> = {
  media_attachments_total_too_large: [
    'Attachments exceed 60 MiB in total. Remove a file before sending.',
    '附件合计超过 60 MiB，请删除部分文件后发送。',
  ],
  media_attachments_too_many: [
    'You can send up to 5 attachments per message.',
    '每条消息最多发送 5 个附件。',
  ],
  attachment_not_ready: [
    'An attachment is not ready. Wait or retry the attachment.',
    '附件尚未就绪，请等待或重试附件。',
  ],
  attachment_invalid_metadata: [
    'Attachment information is invalid. Remove it and upload the file again.',
    '附件信息无效，请删除后重新上传。',
  ],
  attachment_unsupported_kind: unsupported,
  unsupported_media_type: unsupported,
  file_type_mismatch: ['This file is not a picture.', '此文件不是图片。'],
  empty_file: ['This file is empty.', '此文件为空。'],
  attachment_service_unavailable: [
    'Attachment validation is unavailable. Your draft is kept; try again later.',
    '暂时无法校验附件，草稿已保留，请稍后重试。',
  ],
  attachment_not_owned: [
    'This attachment cannot be used in this chat. Upload it here again.',
    '此附件不能用于当前聊天，请在此重新上传。',
  ],
  attachment_not_found: ['This attachment is unavailable. Upload it again.', '此附件已不可用，请重新上传。'],
  malware_detected: ['Security scan blocked this file.', '安全扫描拦截了该文件，无法上传。'],
  scanner_unavailable: [
    'Security scanner is temporarily unavailable. Please try again later.',
    '安全扫描服务暂不可用，请稍后重试。',
  ],
  active_content_rejected: [
    'Archive contains executable or unsafe paths and was blocked.',
    '压缩包内包含可执行文件或不安全路径，已被拦截。',
  ],
  archive_limits_exceeded: [
    'Archive exceeds file count or uncompressed size limits.',
    '压缩包文件数或解压后体积超出安全限制。',
  ],
  invalid_magic_bytes: ['File header does not match its extension.', '文件格式内容与扩展名不匹配。'],
  corrupted_file: ['File appears corrupted or unreadable.', '文件已损坏或无法读取。'],
};

/** The text of a media error; none for a code that has nothing to do with media. */
export function mediaErrorText(
  error: string | { code?: string | undefined; kind?: string | undefined },
  t: Text,
  kind?: string,
): string | undefined {
  // A kind that the error itself carries wins over the argument, which is all there is when the
  // error is a bare code.
  const { code = '', kind: ownKind = kind } = typeof error === 'string' ? { code: error } : error;
  // These two codes are missing from the table because their text depends on the kind: a video
  // gives "25 MiB", an unknown kind the text without a number.
  if (code === 'attachment_too_large' || code === 'file_too_large') {
    if (!isMediaKind(ownKind)) {
      return t(
        'Attachment too large. Please use a smaller file and try again.',
        '附件过大，请缩小文件后重试。',
      );
    }
    const limit = MEDIA_SIZE_LIMITS[ownKind] / MIB;
    return t(
      `This file exceeds the ${limit} MiB limit. Use a smaller file and try again.`,
      `文件超过 ${limit} MiB 上限，请缩小文件后重试。`,
    );
  }
  // Looking for own keys only keeps a code such as "constructor" from finding something inherited,
  // which couldn't be spread as texts.
  const texts = Object.hasOwn(ERROR_TEXTS, code) ? ERROR_TEXTS[code] : undefined;
  return texts && t(...texts);
}
