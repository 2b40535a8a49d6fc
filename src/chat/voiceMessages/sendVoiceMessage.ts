// Groups have no voice messages yet: nothing calls this.

import type { LocalVoiceMessage, VoiceStep } from './localVoiceMessage';

const MOST_LOOKS = 60;
const LOST = ['failed', 'rejected', 'deleted', 'expired'];

interface VoiceMessageRun {
  localId: string;
  /** What the media service calls a recording that was uploaded before. */
  attachmentIdArg?: string | undefined;
  phase: VoiceStep;
  /** The space that the recording was sent to; without it, the open one. */
  teamIdArg?: string | undefined;
  teamIdSelected: string | undefined;
  api: {
    uploadFile: (
      teamId: string | undefined,
      kind: 'audio',
    ) => Promise<{ attachment_id?: string; _teamId?: string } | undefined>;
    pollAttachment: (
      attachmentId: string,
      teamId: string | undefined,
    ) => Promise<{ status?: string } | undefined>;
    retryProcessing: (attachmentId: string, teamId: string | undefined) => Promise<unknown>;
    /** `localId` goes out as `clientMessageId`: a message that is sent again stays one message. */
    sendMsg: (message: {
      attachmentId: string;
      content: string;
      localId: string;
    }) => Promise<{ data?: unknown } | undefined>;
  };
  /** What the run does to its message in the list. Without such a message, nothing. */
  entryUpdates: {
    setBubbleAll: (fields: Partial<LocalVoiceMessage>) => void;
    setBubbleAttachmentId: (attachmentId: string) => void;
    setBubbleTeamId: (teamId: string | undefined) => void;
    releaseLock: () => void;
    removeBubble: () => void;
  };
  pollIntervalMs?: number;
}

/** Uploads a recording, waits until its speech has been read, and sends it. A failure is written into the message. */
export async function sendVoiceMessage(run: VoiceMessageRun) {
  const { localId, phase, api, entryUpdates, pollIntervalMs = 1000 } = run;
  const teamId = run.teamIdArg ?? run.teamIdSelected;

  const write = (_voiceStatus: LocalVoiceMessage['_voiceStatus'], fields: Partial<LocalVoiceMessage> = {}) =>
    entryUpdates.setBubbleAll({ _voiceStatus, ...fields });
  const fail = (_voicePhase: LocalVoiceMessage['_voicePhase'], _voiceError: string) =>
    write('failed', { _voicePhase, _voiceError });

  async function upload() {
    write('uploading', { _voicePhase: 'none' });
    entryUpdates.setBubbleTeamId(teamId);
    try {
      const answer = await api.uploadFile(teamId, 'audio');
      if (!answer?.attachment_id) return fail('none', 'Upload failed — no attachment_id');
      entryUpdates.setBubbleAttachmentId(answer.attachment_id);
      entryUpdates.setBubbleTeamId(answer._teamId ?? teamId);
      write('transcribing', { _voicePhase: 'uploaded' });
      return answer.attachment_id;
    } catch {
      return fail('none', 'Upload failed');
    }
  }

  async function isProcessed(attachmentId: string) {
    let hasTriedAgain = false;
    for (let looks = 0; looks < MOST_LOOKS; looks += 1) {
      // A look that fails only means to look again.
      const status = (await api.pollAttachment(attachmentId, teamId).catch(() => undefined))?.status ?? '';
      if (status === 'ready') {
        write('sending');
        return true;
      }
      if (status === 'quota_paused') return fail('retry-processing', status);
      if (LOST.includes(status)) return fail('failed', `Attachment ${status}`);
      if (status !== 'processing_failed') write('transcribing', { _voicePhase: 'uploaded' });
      else if (!hasTriedAgain) {
        hasTriedAgain = true;
        write('transcribing', {
          _voicePhase: 'retry-processing',
          _voiceError: 'Processing failed — retrying',
        });
        await api.retryProcessing(attachmentId, teamId).catch(() => {});
      }
      await new Promise((resolve) => setTimeout(resolve, pollIntervalMs));
    }
    return fail('failed', 'Processing timeout');
  }

  async function send(attachmentId: string) {
    try {
      const answer = await api.sendMsg({ attachmentId, content: '', localId });
      if (!answer?.data) return fail('ready', 'Send failed — no message');
      write('sent', { _voicePhase: 'done' });
      entryUpdates.removeBubble();
    } catch {
      fail('ready', 'Send failed');
    }
  }

  // A recording that the service gave up goes to it again as a new one.
  const attachmentId = phase === 'upload' ? await upload() : run.attachmentIdArg;
  if (attachmentId && (phase === 'send-only' || (await isProcessed(attachmentId)))) await send(attachmentId);
  entryUpdates.releaseLock();
}
