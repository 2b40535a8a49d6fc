import type { Text } from '../../core/session/texts';
import type { MediaAttachment, TeamMessage } from './records';

const VOICE_REPLY_TEXTS = {
  composing: ['Agent is composing a reply…', 'Agent 正在组织语言…'],
  showText: ['Show text', '转文字'],
  hideText: ['Hide text', '收起文字'],
  ttsFailed: ['Voice generation failed. Showing text instead.', '语音生成失败，已显示文字'],
  unplayed: ['Unplayed', '未播放'],
  sidebarPending: ['[Voice reply pending]', '[语音回复准备中]'],
} as const satisfies Record<string, readonly [english: string, chinese: string]>;

export function voiceReplyText(key: keyof typeof VOICE_REPLY_TEXTS, t: Text): string {
  const [english, chinese] = VOICE_REPLY_TEXTS[key];
  return t(english, chinese);
}

/** What the server writes as a message's text while its voice reply is being made. */
export const VOICE_REPLY_PENDING_MARKER = '__voice_reply_pending__';

export const voiceReplyPreview = (content: string, t: Text) =>
  content === VOICE_REPLY_PENDING_MARKER ? voiceReplyText('sidebarPending', t) : content;

/** The sound that plays by itself when it arrives live: that of an agent only. */
export const liveAudioOf = (
  senderType: TeamMessage['senderType'],
  attachments: readonly MediaAttachment[] = [],
) => (senderType === 'agent' ? attachments.find(({ kind }) => kind === 'audio')?.attachmentId : undefined);

export const hasVoiceDuration = (seconds: unknown): seconds is number =>
  typeof seconds === 'number' && Number.isFinite(seconds) && seconds > 0;

/** How wide a voice bubble is, as a share between its ends: short replies differ more than long ones. */
const SHARE_POINTS: readonly (readonly [seconds: number, share: number])[] = [
  [0, 0],
  [5, 0.18],
  [15, 0.5],
  [30, 0.72],
  [60, 1],
];

export function voiceBubbleShare(seconds: unknown): number {
  if (!hasVoiceDuration(seconds)) return 0.09;
  const next = SHARE_POINTS.findIndex(([until]) => until >= seconds);
  const [from, to] = [SHARE_POINTS[next - 1], SHARE_POINTS[next]];
  if (!from || !to) return 1;
  return from[1] + ((to[1] - from[1]) * (seconds - from[0])) / (to[0] - from[0]);
}

const VOICE_BUBBLE_MIN_PX = 130;
const VOICE_BUBBLE_MAX_PX = 440;

export const voiceBubbleWidth = (seconds: unknown) =>
  Math.round(VOICE_BUBBLE_MIN_PX + (VOICE_BUBBLE_MAX_PX - VOICE_BUBBLE_MIN_PX) * voiceBubbleShare(seconds));

const clock = (seconds: number) => `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, '0')}`;

/** A length, rounded up: what has a sound never reads 0:00. */
export const formatVoiceDuration = (seconds: unknown) =>
  hasVoiceDuration(seconds) ? clock(Math.ceil(seconds)) : '--:--';

/** A position, rounded down. */
export const formatPlaybackTime = (seconds: number, fallback = '--:--') =>
  Number.isFinite(seconds) && seconds >= 0 ? clock(Math.floor(seconds)) : fallback;

/**
 * Where the browser remembers that a user has heard a voice reply; none while a part is unknown. The prefix stays as it
 * is: browsers hold marks under it.
 */
export function voicePlayedKey(reply: {
  userId: string;
  teamId: string;
  messageId: string;
  attachmentId: string;
}): string | undefined {
  const parts = [reply.userId, reply.teamId, reply.messageId, reply.attachmentId];
  return parts.every(Boolean) ? ['b9-41:voice-played', ...parts].join(':') : undefined;
}
