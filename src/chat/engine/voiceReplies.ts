import { createPoller } from '../../core/realtime/poller';
import { pendingVoiceReplyIds } from '../model/messages';
import type { Engine } from './engine';
import { readBatch } from './reads';

/** What one reading covers: an older reply could be asked for and never found. */
const NEWEST = 200;

/** Follows voice replies that are being made, in case the socket doesn't say when they are ready. */
export function followVoiceReplies(engine: Engine): () => void {
  const pending = () => pendingVoiceReplyIds(engine.store.getState().messages.slice(-NEWEST));

  async function read() {
    const waiting = new Set(pending());
    const messages = await readBatch(engine, { limit: NEWEST });
    for (const { id, senderType, voiceReply } of messages) {
      const attachmentId = voiceReply?.state === 'ready' && voiceReply.audioAttachmentId;
      if (attachmentId && senderType === 'agent' && waiting.has(id)) {
        engine.sounds.playOnArrival(attachmentId);
      }
    }
    engine.dispatch({ type: 'voice-replies-read', messages });
  }

  const poller = createPoller(() =>
    read().catch((error) => {
      if (!engine.signal.aborted) {
        console.warn('[voice reply] pending reconciliation failed (will retry):', error.message);
      }
    }),
  );
  const update = () => (pending().length ? poller.start() : poller.stop());
  const stop = engine.store.subscribe((state, before) => {
    if (state.messages !== before.messages) update();
  });
  return () => {
    stop();
    poller.dispose();
  };
}
