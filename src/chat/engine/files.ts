import { statusOf } from '../../core/api/errors';
import type { Media } from './media';

/** What the kept files of a conversation may take of the memory. */
const KEPT_BYTES = 64 * 1024 * 1024;

/** Pictures, sounds and videos are never pages: one that comes in their place is somebody's error message. */
function refusePages(file: Blob) {
  if (file.type.startsWith('text/html')) throw new Error('A page came in place of the file.');
  return file;
}

/**
 * The files that a conversation shows. Each is downloaded once, however often its message is scrolled away and back;
 * where the room ends, those that were wanted longest ago are forgotten.
 */
export function createFiles(media: Media, signal: AbortSignal, room = KEPT_BYTES) {
  /** The one wanted last stands last. */
  const kept = new Map<string, { file: Promise<Blob>; size: number }>();

  function keep(key: string, load: () => Promise<Blob>): Promise<Blob> {
    const known = kept.get(key);
    if (known) {
      kept.delete(key);
      kept.set(key, known);
      return known.file;
    }
    const entry = { file: load().then(refusePages), size: 0 };
    kept.set(key, entry);
    entry.file.then(
      (file) => {
        entry.size = file.size;
        makeRoom();
      },
      // An expired file stays that way; any other failure may pass.
      (error) => statusOf(error) === 410 || kept.delete(key),
    );
    return entry.file;
  }

  function makeRoom() {
    let taken = [...kept.values()].reduce((sum, { size }) => sum + size, 0);
    for (const [key, { size }] of kept) {
      if (taken <= room) return;
      if (size && kept.delete(key)) taken -= size;
    }
  }

  return {
    attachment: (attachmentId: string) =>
      keep(attachmentId, () => media.fetchMediaContent(attachmentId, signal)),
    /** The single file of an older message. */
    legacy: (address: string, messageId: string) =>
      keep(`${messageId} ${address}`, () => media.loadLegacyAttachment(address, messageId, signal)),
  };
}
