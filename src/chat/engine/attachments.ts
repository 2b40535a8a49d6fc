import { createStore } from 'zustand/vanilla';
import { composerItems, composerStatus, roomFor } from '../model/composerFiles';
import { mapIfChanged } from '../model/lists';
import { type ComposerAttachment, mediaKindOf } from '../model/media';
import type { MediaAttachment, MediaKind } from '../model/records';
import { type Engine, sleep } from './engine';
import { mediaErrorCode } from './media';

const POLL_INTERVAL_MS = 1000;
const MAX_POLLS = 60;

/**
 * The files that go with the next message: uploaded as soon as they are added, and followed until the media service
 * has worked through them. They stand in the composer's store; work on a file ends when the file leaves it.
 */
export function createAttachments({ media, composer }: Pick<Engine, 'media' | 'composer'>) {
  /** `tooMany`: the last files that were added didn't all fit. */
  const notice = createStore(() => ({ tooMany: false }));
  const jobs = new Map<string, AbortController>();

  composer.store.subscribe(({ attachments }, before) => {
    if (attachments === before.attachments) return;
    const listed = new Set(attachments.map(({ localId }) => localId));
    for (const [localId, job] of jobs) {
      if (listed.has(localId)) continue;
      job.abort();
      jobs.delete(localId);
    }
    if (!attachments.length) notice.setState({ tooMany: false });
  });

  const change = (localId: string, patch: Partial<ComposerAttachment>) =>
    composer.changeAttachments((items) =>
      mapIfChanged(items, (item) => (item.localId === localId ? { ...item, ...patch } : item)),
    );

  /** Does one thing for a file; an earlier one that still goes on ends. */
  async function work(localId: string, task: (signal: AbortSignal) => Promise<void>) {
    jobs.get(localId)?.abort();
    const job = new AbortController();
    jobs.set(localId, job);
    try {
      await task(job.signal);
    } catch (error) {
      if (!job.signal.aborted) change(localId, { status: 'failed', error: mediaErrorCode(error) });
    }
  }

  const upload = ({ localId, file, kind }: ComposerAttachment) =>
    work(localId, async (signal) => {
      change(localId, { status: 'uploading', progress: 0, error: undefined });
      const onPercent = (progress: number) => signal.aborted || change(localId, { progress });
      const stored = await media.uploadMedia(file, { kind, onPercent, signal });
      signal.throwIfAborted();
      if (!stored?.status) {
        change(localId, { status: 'failed', error: 'invalid_upload_response' });
        return;
      }
      const isReady = stored.status === 'ready';
      const reported = { observerAttachmentId: stored.attachmentId, ...reportOf(stored) };
      change(localId, { progress: 100, status: isReady ? 'done' : 'processing', ...reported });
      if (!isReady) await follow(localId, stored.attachmentId, signal);
    });

  async function follow(localId: string, attachmentId: string, signal: AbortSignal) {
    // By the clock, a device that slept would have run out of patience when it wakes.
    for (let polls = 0; polls < MAX_POLLS; polls += 1) {
      await sleep(POLL_INTERVAL_MS, signal);
      const record = await media.getMediaStatus(attachmentId, signal).catch(() => undefined);
      signal.throwIfAborted();
      if (!record?.status) continue;
      const outcome = composerStatus(record.status);
      change(localId, { ...reportOf(record), ...outcome });
      if (outcome.status !== 'processing') return;
    }
    change(localId, { status: 'failed', error: 'poll_timeout' });
  }

  const itemOf = (localId: string) =>
    composer.store.getState().attachments.find((item) => item.localId === localId);

  /** Nobody needs these files at the media service any more. What it keeps all the same is its own business. */
  function clearAway(files: readonly ComposerAttachment[]) {
    for (const { observerAttachmentId: attachmentId } of files)
      if (attachmentId) media.deleteMedia(attachmentId).catch(() => {});
  }

  /** Adds files of any kind, or only of one. */
  function add(files: readonly File[], requiredKind?: MediaKind) {
    if (!files.length) return;
    const queue = composer.store.getState().attachments;
    const room = roomFor(queue);
    notice.setState({ tooMany: files.length > room });
    const items = composerItems(files.slice(0, room), queue, requiredKind);
    composer.changeAttachments((listed) => [...listed, ...items]);
    for (const item of items) if (item.status === 'queued') void upload(item);
  }

  return {
    notice,
    add,

    /** Takes the files of a paste; false when there are none for the chat, and the paste is an ordinary one. */
    paste(clipboard: Pick<DataTransfer, 'files'>): boolean {
      const files = [...clipboard.files].filter((file) => ![undefined, 'audio'].includes(mediaKindOf(file)));
      add(files);
      return files.length > 0;
    },

    retry(localId: string) {
      const item = itemOf(localId);
      const attachmentId = item?.observerAttachmentId;
      if (!item) return;
      if (!attachmentId || item.observerStatus !== 'quota_paused') {
        void upload(item);
        return;
      }
      void work(localId, async (signal) => {
        change(localId, { status: 'processing', error: undefined });
        try {
          await media.retryMedia(attachmentId);
        } catch {
          signal.throwIfAborted();
          change(localId, { status: 'failed', error: 'retry_failed' });
          return;
        }
        await follow(localId, attachmentId, signal);
      });
    },

    remove(localId: string) {
      // The file of a message that came back may belong to one that has arrived: it stays with the service.
      const item = itemOf(localId);
      composer.removeFile(localId);
      if (item) clearAway([item]);
    },

    clearAway,
  };
}

/** What the service says of a file counts more than what the file says of itself. */
const reportOf = ({ status, sizeBytes, kind }: MediaAttachment) => ({
  observerStatus: status,
  ...(sizeBytes !== undefined && { observerSizeBytes: sizeBytes }),
  ...(kind && { kind }),
});
