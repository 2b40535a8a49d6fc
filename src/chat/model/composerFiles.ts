import {
  type ComposerAttachment,
  MAX_MESSAGE_ATTACHMENTS,
  MEDIA_SIZE_LIMITS,
  mediaKindOf,
  validateComposerItems,
} from './media';
import type { MediaKind } from './records';

/** How many more files the composer takes; those that failed keep their place. */
export const roomFor = (queue: readonly ComposerAttachment[]) =>
  Math.max(0, MAX_MESSAGE_ATTACHMENTS - queue.length);

/** Files as they stand in the composer. One that can't go with the message has failed from the start. */
export function composerItems(
  files: readonly File[],
  queue: readonly ComposerAttachment[],
  requiredKind?: MediaKind,
): ComposerAttachment[] {
  const counted = queue.filter(({ status }) => status !== 'failed');
  return files.map((file) => {
    const localId = `local-${Date.now()}-${Math.random().toString(36).slice(2, 10)}`;
    const item = { localId, file, progress: 0, ...checked(file, requiredKind) };
    const error = item.error ?? validateComposerItems([...counted, { ...item, status: 'queued' }])?.code;
    if (error) return { ...item, status: 'failed', error };
    const queued: ComposerAttachment = { ...item, status: 'queued' };
    counted.push(queued);
    return queued;
  });
}

/** The kind of a file, and what is wrong with the file by itself. */
function checked(
  file: File,
  requiredKind: MediaKind | undefined,
): { kind?: MediaKind | undefined; error?: string } {
  const kind = mediaKindOf(file);
  if (file.size === 0) return { kind: requiredKind, error: 'empty_file' };
  if (!kind) return { error: 'unsupported_media_type' };
  if (requiredKind && kind !== requiredKind) return { kind: requiredKind, error: 'file_type_mismatch' };
  return file.size > MEDIA_SIZE_LIMITS[kind] ? { kind, error: 'file_too_large' } : { kind };
}

const FINAL_FAILURES = [
  'failed',
  'processing_failed',
  'rejected',
  'deleted',
  'expired',
  'quota_paused',
] as const;

/** What a state of the media service makes of a file in the composer. */
export function composerStatus(status: string): Pick<ComposerAttachment, 'status' | 'error'> {
  if (status === 'ready') return { status: 'done', error: undefined };
  const failure = FINAL_FAILURES.find((final) => final === status);
  return failure ? { status: 'failed', error: failure } : { status: 'processing', error: undefined };
}
