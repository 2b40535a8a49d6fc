/** A voice message on its way from this device. */
export type LocalVoiceMessage = {
  localId: string;
  _voiceStatus: 'uploading' | 'transcribing' | 'sending' | 'sent' | 'failed';
  /** How far it came: where another try goes on. */
  _voicePhase: 'none' | 'uploaded' | 'retry-processing' | 'ready' | 'failed' | 'done';
  /** Why the last try failed, for whoever looks into it. */
  _voiceError?: string;
  _voiceAttachmentId?: string;
  _voiceTeamId?: string;
  _voiceFile: Blob;
  _voicePreviewUrl: string;
  /** In seconds. */
  _voiceDuration?: number;
  _voiceLang?: 'en' | 'zh';
  senderName?: string;
  user?: { username?: string; avatar?: string };
  sender?: { avatar?: string };
};

/** What a run does first. */
export type VoiceStep = 'upload' | 'retry-processing' | 'send-only';

/** Where the next try of a failed message begins, and what the message says from then on. */
export function resumePoint({ _voicePhase: phase, _voiceAttachmentId: attachmentId }: LocalVoiceMessage) {
  const begin = (
    step: VoiceStep,
    _voiceStatus: LocalVoiceMessage['_voiceStatus'],
    _voicePhase: LocalVoiceMessage['_voicePhase'],
  ) => ({ step, entry: { _voiceStatus, _voicePhase, _voiceError: '' } });
  if (attachmentId && phase === 'ready') return begin('send-only', 'sending', phase);
  if (attachmentId && phase === 'retry-processing') return begin(phase, 'transcribing', phase);
  return begin('upload', 'uploading', 'none');
}
